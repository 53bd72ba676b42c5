#include "tests/picker/DirectoryServer.h"

#include "crypto/certificates/CertBlob.h"
#include "picker/ldap/LDAPConnection.h"

#include <cstdlib>
#include <filesystem>
#include <fstream>

namespace {

std::wstring simple_reader;
std::wstring unreadable;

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

// The store "ldap://host/DN?userCertificate" or, in the own domain, "ldap://DN?userCertificate".
BOOL WINAPI open_ldap_store(LPCSTR, DWORD, HCRYPTPROV, DWORD, const void* name, HCERTSTORE store, PCERT_STORE_PROV_INFO)
{
    std::wstring location = static_cast<const wchar_t*>(name);
    location = location.substr(7, location.rfind(L'?') - 7);
    if (!unreadable.empty() && location.find(unreadable) != std::wstring::npos) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    const size_t slash = location.find(L'/');
    LDAPConnection connection;
    const ErrorCode connected = slash == std::wstring::npos ? connection.connectToOwnDomain()
                                                            : connection.connect(location.substr(0, slash));
    std::vector<LDAPEntry> entries;
    const LDAPRequest request(LDAPRequest::BaseObject, L"(objectClass=*)", {L"userCertificate"});
    if (connected != Error::Success || connection.pagedSearch(location.substr(slash + 1), request, entries) != Error::Success
        || entries.empty()) {
        SetLastError(ERROR_ACCESS_DENIED);
        return FALSE;
    }
    for (const std::string& value : entries.front().attribute(L"userCertificate").values)
        CertAddEncodedCertificateToStore(store, X509_ASN_ENCODING, reinterpret_cast<const BYTE*>(value.data()),
                                         DWORD(value.size()), CERT_STORE_ADD_ALWAYS, nullptr);
    return TRUE;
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
    static CRYPT_OID_FUNC_ENTRY store_provider{LPCSTR(CERT_STORE_PROV_LDAP_W), reinterpret_cast<void*>(open_ldap_store)};
    CryptInstallOIDFunctionAddress(nullptr, 0, CRYPT_OID_OPEN_STORE_PROV_FUNC, 1, &store_provider,
                                   CRYPT_INSTALL_OID_FUNC_BEFORE_FLAG);
    for (int tries = 0; tries < 600 && LDAPConnection().connect(host, reader, password) != Error::Success; ++tries)
        Sleep(50);
}

DirectoryServer::~DirectoryServer()
{
    unreadable.clear();
    ldap_domain_calls = {};
    set_own_domain({});
}

void DirectoryServer::refuse_certificates_of(const std::wstring& name)
{
    unreadable = name;
}

void DirectoryServer::signal(const char* name)
{
    const std::string order = std::string("Z:") + std::getenv("DIRECTORY_SIGNAL");
    std::ofstream(order + ".new") << name;
    std::filesystem::rename(order + ".new", order);
    while (std::filesystem::exists(order))
        Sleep(10);
}
