#include "common/users/TerminalSession.h"

#include "common/users/UserIdentity.h"

#include <memory>
#include <new>
#include <windows.h>
#include <wtsapi32.h>

namespace {

struct WtsDeleter {
    void operator()(void* memory) const { WTSFreeMemory(memory); }
};
template <typename Type> using WtsMemory = std::unique_ptr<Type, WtsDeleter>;

WtsMemory<wchar_t> query(uint32_t id, WTS_INFO_CLASS what)
{
    wchar_t* answer = nullptr;
    DWORD size = 0;
    if (!WTSQuerySessionInformationW(WTS_CURRENT_SERVER_HANDLE, id, what, &answer, &size))
        answer = nullptr;
    return WtsMemory<wchar_t>(answer);
}

ErrorCode query_text(uint32_t id, WTS_INFO_CLASS what, std::wstring& text)
{
    const WtsMemory<wchar_t> answer = query(id, what);
    if (!answer)
        return Error::Failure;
    try {
        text = answer.get();
    } catch (const std::bad_alloc&) {
        return Error::OutOfMemory;
    }
    return Error::Success;
}

}

ErrorCode TerminalSession::query_user_token(ScopedHandle& token) const
{
    token.close();
    HANDLE handle = nullptr;
    if (!WTSQueryUserToken(m_id, &handle))
        return Error::Failure;
    token = ScopedHandle(handle);
    return Error::Success;
}

ErrorCode TerminalSession::exists() const
{
    return query(m_id, WTSConnectState) ? Error::Success : Error::Failure;
}

ErrorCode TerminalSession::user_name(std::wstring& name) const
{
    return query_text(m_id, WTSUserName, name);
}

ErrorCode TerminalSession::domain_name(std::wstring& name) const
{
    return query_text(m_id, WTSDomainName, name);
}

bool TerminalSession::belongs_to(const std::wstring& domain, const std::wstring& name) const
{
    UserIdentity user;
    return user_name(user.name) == Error::Success && domain_name(user.domain) == Error::Success
        && user == UserIdentity{name, domain, user.location_type};
}

ErrorCode SessionList::enumerate()
{
    free();
    WTS_SESSION_INFOW* entries = nullptr;
    DWORD count = 0;
    if (!WTSEnumerateSessionsW(WTS_CURRENT_SERVER_HANDLE, 0, 1, &entries, &count))
        return GetLastError() == RPC_S_INVALID_BINDING ? Error::NotFound : Error::Failure;
    const WtsMemory<WTS_SESSION_INFOW> owner(entries);
    for (DWORD i = 0; i < count; ++i)
        m_sessions.emplace_back(entries[i].SessionId);
    return Error::Success;
}

ErrorCode SessionList::session_id(size_t index, uint32_t& id) const
{
    if (index >= m_sessions.size())
        return Error::NotFound;
    id = m_sessions[index].id();
    return Error::Success;
}

ErrorCode SessionList::find_user_session(const std::wstring& domain, const std::wstring& name, uint32_t& id) const
{
    for (const TerminalSession& session : m_sessions) {
        if (session.belongs_to(domain, name)) {
            id = session.id();
            return Error::Success;
        }
    }
    return Error::NotFound;
}

ErrorCode active_console_session_id(uint32_t& id)
{
    const DWORD session = WTSGetActiveConsoleSessionId();
    if (session == UINT32_MAX)
        return Error::NotFound;
    id = session;
    return Error::Success;
}
