#include "common/users/UserToken.h"

#include "common/users/TerminalSession.h"

#include <algorithm>
#include <memory>
#include <stdexcept>
#include <vector>
#include <windows.h>
#include <userenv.h>

namespace {

struct EnvironmentDeleter {
    void operator()(void* block) const { DestroyEnvironmentBlock(block); }
};
using Environment = std::unique_ptr<void, EnvironmentDeleter>;

// Of an administrator, whose programs run like those of other users until then.
bool waits_for_confirmation(HANDLE token)
{
    TOKEN_ELEVATION_TYPE elevation = TokenElevationTypeDefault;
    DWORD size = 0;
    return GetTokenInformation(token, TokenElevationType, &elevation, sizeof elevation, &size)
        && elevation == TokenElevationTypeLimited;
}

Environment environment_of(HANDLE token)
{
    void* block = nullptr;
    return Environment(CreateEnvironmentBlock(&block, token, FALSE) ? block : nullptr);
}

}

ErrorCode open_thread_token(ScopedHandle& token)
{
    token.close();
    HANDLE opened = nullptr;
    // As the process itself: the impersonated user may not be allowed to open the token.
    if (!OpenThreadToken(GetCurrentThread(), TOKEN_ALL_ACCESS, TRUE, &opened))
        return GetLastError() == ERROR_NO_TOKEN ? Error::Success : Error::Failure;
    token = ScopedHandle(opened);
    return Error::Success;
}

UserToken::UserToken(const UserToken& other)
{
    HANDLE copy = nullptr;
    if (!other || !DuplicateTokenEx(other.handle(), MAXIMUM_ALLOWED, nullptr, SecurityImpersonation, TokenPrimary, &copy))
        throw std::runtime_error("UserToken::operator=() failed");
    m_token = ScopedHandle(copy);
}

UserToken& UserToken::operator=(const UserToken& other)
{
    if (this != &other) {
        close();
        *this = UserToken(other);
    }
    return *this;
}

ErrorCode UserToken::open_session(uint32_t session_id)
{
    return TerminalSession(session_id).query_user_token(m_token);
}

ErrorCode UserToken::open_current()
{
    const ErrorCode result = open_thread_token(m_token);
    if (result != Error::Success || m_token)
        return result;
    HANDLE token = nullptr;
    if (!OpenProcessToken(GetCurrentProcess(), TOKEN_ALL_ACCESS, &token))
        return Error::Failure;
    m_token = ScopedHandle(token);
    return Error::Success;
}

ErrorCode UserToken::impersonate() const
{
    if (!m_token)
        return Error::NotConnected;
    HANDLE duplicate = nullptr;
    if (!DuplicateToken(handle(), SecurityImpersonation, &duplicate))
        return Error::Failure;
    const ScopedHandle owner(duplicate);
    return SetThreadToken(nullptr, duplicate) ? Error::Success : Error::Failure;
}

ErrorCode UserToken::revert()
{
    return RevertToSelf() ? Error::Success : Error::Failure;
}

ErrorCode UserToken::create_process(const std::wstring& command_line) const
{
    ScopedHandle process;
    return create_process(nullptr, command_line, 0, process);
}

ErrorCode UserToken::create_process(const wchar_t* program, const std::wstring& command_line, uint32_t flags,
                                    ScopedHandle& process) const
{
    if (!m_token)
        return Error::NotConnected;
    const Environment environment = environment_of(handle());
    if (!environment)
        return Error::Failure;

    // The token of an impersonated client cannot start a process; a primary copy of it can.
    HANDLE primary = nullptr;
    if (!DuplicateTokenEx(handle(), MAXIMUM_ALLOWED, nullptr, SecurityImpersonation, TokenPrimary, &primary))
        return Error::Failure;
    const ScopedHandle owner(primary);

    std::wstring arguments = command_line; // the system writes into it
    STARTUPINFOW startup = {};
    startup.cb = sizeof startup;
    wchar_t desktop[] = L"winsta0\\default"; // else it would run unseen, as the service does
    startup.lpDesktop = desktop;
    PROCESS_INFORMATION started = {};
    if (!CreateProcessAsUserW(primary, program, arguments.data(), nullptr, nullptr, FALSE,
                              flags | CREATE_UNICODE_ENVIRONMENT, environment.get(), nullptr, &startup, &started))
        return Error::Failure;
    CloseHandle(started.hThread);
    process = ScopedHandle(started.hProcess);
    return Error::Success;
}

bool UserToken::is_administrator() const
{
    DWORD size = 0;
    GetTokenInformation(handle(), TokenGroups, nullptr, 0, &size);
    std::vector<uint64_t> answer(size / sizeof(uint64_t) + 1); // aligned
    if (!GetTokenInformation(handle(), TokenGroups, answer.data(), size, &size))
        return false;
    const bool is_unconfirmed = waits_for_confirmation(handle());
    const auto groups = reinterpret_cast<const TOKEN_GROUPS*>(answer.data());
    return std::any_of(groups->Groups, groups->Groups + groups->GroupCount, [&](const SID_AND_ATTRIBUTES& group) {
        const bool counts = group.Attributes & SE_GROUP_ENABLED || is_unconfirmed;
        return counts && IsWellKnownSid(group.Sid, WinBuiltinAdministratorsSid);
    });
}

UserToken UserToken::confirmed() const
{
    TOKEN_LINKED_TOKEN linked{};
    DWORD size = 0;
    if (!waits_for_confirmation(handle()) || !GetTokenInformation(handle(), TokenLinkedToken, &linked, sizeof linked, &size))
        return *this;
    UserToken full;
    full.m_token = ScopedHandle(linked.LinkedToken);
    return full;
}

ErrorCode SavedThreadToken::save()
{
    if (m_token)
        return Error::Success;
    ScopedHandle saved;
    if (open_thread_token(saved) != Error::Success || !saved || !RevertToSelf())
        return Error::Failure;
    m_token = std::move(saved);
    return Error::Success;
}

ErrorCode SavedThreadToken::restore()
{
    if (!m_token)
        return Error::Success;
    if (!SetThreadToken(nullptr, m_token.get()))
        return Error::Failure;
    m_token.close();
    return Error::Success;
}
