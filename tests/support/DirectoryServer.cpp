#include "tests/support/DirectoryServer.h"

#include "picker/ldap/LDAPConnection.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

std::wstring simple_reader;

ULONG WINAPI bind_with_password(LDAP* connection, PWCHAR, PWCHAR, ULONG)
{
    return ldap_simple_bind_sW(connection, simple_reader.data(), const_cast<PWCHAR>(L"secret"));
}

ULONG WINAPI no_option(LDAP*, int, void* value)
{
    *static_cast<ULONG*>(value) = 0;
    return LDAP_SUCCESS;
}

DWORD WINAPI find_controller(LPCWSTR, LPCWSTR domain, GUID*, LPCWSTR, ULONG, PDOMAIN_CONTROLLER_INFOW* controller)
{
    const std::wstring name = domain ? domain : L"";
    const size_t size = sizeof(DOMAIN_CONTROLLER_INFOW) + (name.size() + 1) * sizeof(wchar_t);
    *controller = static_cast<PDOMAIN_CONTROLLER_INFOW>(HeapAlloc(GetProcessHeap(), HEAP_ZERO_MEMORY, size));
    (*controller)->DnsForestName = reinterpret_cast<PWSTR>(*controller + 1);
    name.copy((*controller)->DnsForestName, name.size());
    return ERROR_SUCCESS;
}

void set_own_domain(const std::wstring& name)
{
    RegSetKeyValueW(HKEY_LOCAL_MACHINE, L"System\\CurrentControlSet\\Services\\Tcpip\\Parameters", L"Domain", REG_SZ,
                    name.c_str(), DWORD((name.size() + 1) * sizeof(wchar_t)));
}

}

void DirectoryServer::SetUp()
{
    const char* port = std::getenv("DIRECTORY_PORT");
    if (!port)
        GTEST_SKIP() << "no directory server";
    host = L"localhost:" + std::wstring(port, port + strlen(port));
    root = L"dc=" + host;
    reader = simple_reader = L"cn=reader," + root;
    set_own_domain(host);
    ldap_domain_calls = {bind_with_password, no_option, find_controller};
    for (int tries = 0; tries < 600 && LDAPConnection().connect(host, reader, password) != Error::Success; ++tries)
        Sleep(50);
}

DirectoryServer::~DirectoryServer()
{
    ldap_domain_calls = {};
    set_own_domain({});
}

void DirectoryServer::signal(const char* name)
{
    const std::string order = std::string("Z:") + std::getenv("DIRECTORY_SIGNAL");
    std::ofstream(order + ".new") << name;
    std::filesystem::rename(order + ".new", order);
    while (std::filesystem::exists(order))
        Sleep(10);
}
