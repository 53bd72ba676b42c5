#include "common/system/Privileges.h"

#include "common/threads/ScopedHandle.h"

namespace {

ErrorCode adjust_privilege(const char* name, DWORD attributes)
{
    HANDLE opened = nullptr;
    if (!OpenProcessToken(GetCurrentProcess(), TOKEN_ADJUST_PRIVILEGES | TOKEN_QUERY, &opened))
        return Error::Failure;
    const ScopedHandle token(opened);
    TOKEN_PRIVILEGES privileges{};
    privileges.PrivilegeCount = 1;
    privileges.Privileges[0].Attributes = attributes;
    if (!LookupPrivilegeValueA(nullptr, name, &privileges.Privileges[0].Luid))
        return Error::Failure;
    return AdjustTokenPrivileges(token.get(), FALSE, &privileges, 0, nullptr, nullptr) ? Error::Success : Error::Failure;
}

}

ErrorCode enable_privilege(const char* name)
{
    return adjust_privilege(name, SE_PRIVILEGE_ENABLED);
}

ErrorCode remove_privilege(const char* name)
{
    return adjust_privilege(name, SE_PRIVILEGE_REMOVED);
}

ErrorCode reboot_computer(decltype(&ExitWindowsEx) exit_windows)
{
    constexpr DWORD reason = SHTDN_REASON_FLAG_PLANNED | SHTDN_REASON_MAJOR_OPERATINGSYSTEM | SHTDN_REASON_MINOR_UPGRADE;
    enable_privilege("SeShutdownPrivilege");
    return exit_windows(EWX_REBOOT | EWX_FORCE, reason) ? Error::Success : Error::Failure;
}
