// SessionManager.h
// The sessions of the clients that are connected to the control pipe.
#pragma once

#include "common/threads/Mutex.h"
#include "service/Session.h"

#include <vector>

class CPServerConnectionPipe;
class ObjectsUpdater;
class UserManager;
class UserSession;

// The pipe server calls it until its own end, so it is destroyed after the pipe server.
class SessionManager {
public:
    // Requests go to the handlers of `service` first, then to the session's own.
    SessionManager(const CPMessageDispatcher<Session>& service, const UserManager& users, ObjectsUpdater& updater);
    ~SessionManager();
    SessionManager(const SessionManager&) = delete;
    SessionManager& operator=(const SessionManager&) = delete;

    // The two callbacks of the pipe server.
    bool on_connect(CPServerConnectionPipe& connection);
    void on_disconnect(CPServerConnectionPipe& connection);

    // Ends the sessions that are left when the pipe server could not go on, and waits for their
    // requests and tasks. Safe to call again.
    void stop();

private:
    // Clients greet at once, and only wait for an answer while somebody logs on. Of more than these the oldest leaves, or
    // those who never greet would take the others' connections.
    static constexpr int MostStrangers = 30;
    void limit_strangers();

    const CPMessageDispatcher<Session>& m_service;
    const UserManager& m_users;
    ObjectsUpdater& m_updater;
    Mutex m_lock; // guards m_sessions
    std::vector<std::unique_ptr<UserSession>> m_sessions;
};
