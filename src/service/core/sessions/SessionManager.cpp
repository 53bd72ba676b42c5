#include "service/core/sessions/SessionManager.h"

#include "service/core/sessions/UserSession.h"

#include <algorithm>

SessionManager::SessionManager(const CPMessageDispatcher<Session>& service, const UserManager& users,
                               ObjectsUpdater& updater)
    : m_service(service), m_users(users), m_updater(updater)
{
}

SessionManager::~SessionManager()
{
    stop();
}

bool SessionManager::on_connect(CPServerConnectionPipe& connection)
{
    const MutexLock lock(m_lock);
    try {
        m_sessions.push_back(std::make_unique<UserSession>(connection, m_service, m_users, m_updater));
        limit_strangers();
        return true;
    } catch (const std::exception&) {
        return false;
    }
}

void SessionManager::on_disconnect(CPServerConnectionPipe& connection)
{
    const MutexLock lock(m_lock);
    std::erase_if(m_sessions, [&](const auto& session) { return &session->connection() == &connection; });
}

void SessionManager::limit_strangers()
{
    constexpr auto is_stranger = [](const auto& session) { return session->is_stranger(); };
    if (std::ranges::count_if(m_sessions, is_stranger) > MostStrangers)
        (*std::ranges::find_if(m_sessions, is_stranger))->send_away();
}

void SessionManager::stop()
{
    const MutexLock lock(m_lock);
    m_sessions.clear();
}
