#include "common/network/IPAddr.h"
#include "common/system/ComputerNames.h"
#include "common/system/Privileges.h"
#include "common/system/Registry.h"
#include "common/system/StaysAwake.h"
#include "common/system/WindowsVersion.h"
#include "common/values/FileTime.h"

#include <gtest/gtest.h>
#include <winsock2.h>

namespace {

constexpr const wchar_t* TestKey = L"Software\\VeltronaTest";

UINT restart_flags = 0;
DWORD restart_reason = 0;

BOOL WINAPI note_restart(UINT flags, DWORD reason)
{
    restart_flags = flags;
    restart_reason = reason;
    return TRUE;
}

// -1 for a privilege that the process does not hold.
int privilege_state(const wchar_t* name)
{
    HANDLE token = nullptr;
    OpenProcessToken(GetCurrentProcess(), TOKEN_QUERY, &token);
    std::vector<uint64_t> buffer(1000);
    DWORD size = 0;
    GetTokenInformation(token, TokenPrivileges, buffer.data(), 8000, &size);
    CloseHandle(token);
    LUID wanted{};
    LookupPrivilegeValueW(nullptr, name, &wanted);
    const auto held = reinterpret_cast<const TOKEN_PRIVILEGES*>(buffer.data());
    for (DWORD i = 0; i < held->PrivilegeCount; ++i) {
        if (held->Privileges[i].Luid.LowPart == wanted.LowPart)
            return (held->Privileges[i].Attributes & SE_PRIVILEGE_ENABLED) != 0;
    }
    return -1;
}

}

TEST(Registry, KeepsValuesOfAKey)
{
    ASSERT_EQ(set_registry_dword(std::wstring(TestKey) + L"\\inner", L"number", 0x01020304), Error::Success);
    Registry registry;
    ASSERT_EQ(registry.open(Registry::LocalMachine, TestKey, Registry::ForWriting), Error::Success);
    EXPECT_EQ(registry.set_string(L"text", L"G\u0416"), Error::Success);
    EXPECT_EQ(registry.set_string(L"gone", L""), Error::Success);
    EXPECT_EQ(registry.delete_value(L"gone"), Error::Success);
    EXPECT_EQ(registry.delete_value(L"gone"), Error::Success);

    ASSERT_EQ(registry.open(Registry::LocalMachine, TestKey, Registry::ForReading), Error::Success);
    std::wstring text;
    std::vector<uint8_t> bytes;
    EXPECT_EQ(registry.query_string(L"text", text), Error::Success);
    EXPECT_EQ(text, L"G\u0416");
    EXPECT_EQ(registry.query_string(L"gone", text), Error::Failure);
    EXPECT_EQ(registry.enum_subkey(0, text), Error::Success);
    EXPECT_EQ(text, L"inner");
    EXPECT_EQ(registry.enum_subkey(1, text), Error::NotFound);
    ASSERT_EQ(registry.open(Registry::LocalMachine, std::wstring(TestKey) + L"\\inner", Registry::ForReading), Error::Success);
    EXPECT_EQ(registry.query_bytes(L"number", bytes), Error::Success);
    EXPECT_EQ(bytes, (std::vector<uint8_t>{4, 3, 2, 1}));

    EXPECT_EQ(registry.open(Registry::Root(3), TestKey, Registry::ForReading), Error::NotFound);
    EXPECT_EQ(registry.set_string(L"text", L""), Error::NotConnected);
    RegDeleteTreeW(HKEY_LOCAL_MACHINE, TestKey);
    EXPECT_EQ(registry.open(Registry::LocalMachine, TestKey, Registry::ForReading), Error::NotFound);
}

TEST(Privileges, AreEnabledAndRemoved)
{
    EXPECT_EQ(enable_privilege("SeNoSuchPrivilege"), Error::Failure);
    EXPECT_EQ(enable_privilege("SeBackupPrivilege"), Error::Success);
    EXPECT_EQ(privilege_state(L"SeBackupPrivilege"), 1);
    EXPECT_EQ(remove_privilege("SeBackupPrivilege"), Error::Success);
    EXPECT_EQ(privilege_state(L"SeBackupPrivilege"), -1);
    EXPECT_EQ(enable_privilege("SeBackupPrivilege"), Error::Success); // no longer held

    EXPECT_EQ(reboot_computer(note_restart), Error::Success);
    EXPECT_EQ(restart_flags, UINT(EWX_REBOOT | EWX_FORCE));
    EXPECT_EQ(restart_reason, 0x80020003u);
    EXPECT_EQ(privilege_state(L"SeShutdownPrivilege"), 1);
}

TEST(System, TellsItsVersionAndNames)
{
    const uint16_t version = os_version_class();
    EXPECT_LE(version, 7);
    EXPECT_EQ(check_windows_8() == Error::Success, version == 4);
    std::wstring name;
    EXPECT_EQ(computer_dns_name(name), Error::Success);
    EXPECT_FALSE(name.empty());
    std::string domain = "kept";
    EXPECT_EQ(computer_dns_domain(domain) == Error::Success, domain != "kept" && !domain.empty());
}

TEST(FileTime, ShowsTheLocalTime)
{
    SYSTEMTIME local{2014, 5, 0, 6, 7, 8, 9, 0};
    FILETIME local_time, time;
    SystemTimeToFileTime(&local, &local_time);
    LocalFileTimeToFileTime(&local_time, &time);
    EXPECT_EQ(filetime_to_local_text(time), "06.05.2014 07:08:09");
    EXPECT_EQ(filetime_to_local_text(filetime_value(time)), "06.05.2014 07:08:09");
    EXPECT_EQ(filetime_to_local_text(uint64_t{1} << 63), "");
}

TEST(SockIPAddr, ReadsAddressesWithAndWithoutPort)
{
    const char* cases[][2] = {
        {"10.0.0.1:514", "10.0.0.1:514"}, {"10.0.0.1", "10.0.0.1:7"}, {"10.0.0.1:", "10.0.0.1:0"},
        {"10.0.0.1:0x202", "10.0.0.1:514"}, {"", "0.0.0.0:7"}, {":514", "0.0.0.0:514"},
        {"255.255.255.255:65535", "255.255.255.255:65535"}, {"0xffffffff", "255.255.255.255:7"},
    };
    for (const auto& [text, expected] : cases) {
        SockIPAddr address;
        address.set_port(7);
        EXPECT_EQ(address.parse(text), 0) << text;
        EXPECT_EQ(address.to_string(), expected);
    }
    for (const char* wrong : {"10.0.0.1:65536", "10.0.0.1:51x", "300.1.1.1", "host", "010.000.000.0001"})
        EXPECT_FALSE(is_valid_sock_ip_addr(wrong)) << wrong;
    EXPECT_THROW(IPAddr("x"), std::invalid_argument);

    sockaddr_in system{};
    SockIPAddr("1.2.3.4:258").to_sockaddr(system);
    EXPECT_EQ(system.sin_family, AF_INET);
    EXPECT_EQ(system.sin_addr.s_addr, 0x04030201u);
    EXPECT_EQ(system.sin_port, 0x0201);
}

TEST(StaysAwake, EndsWithTheOutermostOne)
{
    const auto state_now = [] { return SetThreadExecutionState(ES_SYSTEM_REQUIRED) & (ES_CONTINUOUS | ES_SYSTEM_REQUIRED); };
    SetThreadExecutionState(ES_CONTINUOUS);
    {
        const StaysAwake outer;
        { const StaysAwake inner; }
        EXPECT_EQ(state_now(), ES_CONTINUOUS | ES_SYSTEM_REQUIRED);
    }
    EXPECT_EQ(state_now(), ES_CONTINUOUS);
}
