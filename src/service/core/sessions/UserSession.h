// UserSession.h
// One client of the control pipe. A thread of its own reads a request, lets it be handled and only
// then reads the next one. The client has to say hello before anything else; that binds the session
// to the client's Windows user, who must be logged on to this computer. After the user's logoff it takes
// another hello.
#pragma once

#include "common/users/UserToken.h"
#include "protocol/pipe/CPServerConnectionPipe.h"
#include "service/core/sessions/ControlProtocolInterface.h"
#include "service/tasks/TaskManager.h"
#include "service/users/UserContext.h"

#include <atomic>
#include <thread>

class UserSession final : public Session {
public:
    // Raises an exception when there is no thread for it.
    UserSession(CPServerConnectionPipe& connection, const CPMessageDispatcher<Session>& service,
                const UserManager& users, ObjectsUpdater& updater);
    ~UserSession() override; // ends the connection and waits for the request that is being handled

    const CPServerConnectionPipe& connection() const { return m_connection; }
    bool is_stranger() const { return m_is_stranger; } // until its hello
    void send_away();

    const UserIdentity& user_identity() const override { return m_context->identity(); }
    const UserToken& user_token() const override { return m_token; }
    const SecurityPolicy& security_policy() const override { return *m_policy; }
    void send(const CPMessage& message) override;
    ErrorCode send_packet(const NetPacket& packet) override;
    bool can_start_task() const override { return m_tasks.can_start_task(); }
    void start_task(std::shared_ptr<Task> task) override { m_tasks.start_task(std::move(task)); }

private:
    void serve();
    void handle_request();
    bool is_bound() const { return m_context && !m_context->is_logged_off(); }
    // Both answer the client themselves, unless they fail.
    ErrorCode on_hello();
    ErrorCode dispatch();
    ErrorCode identify();

    CPServerConnectionPipe& m_connection;
    const CPMessageDispatcher<Session>& m_service;
    const UserManager& m_users;

    UserToken m_token;
    std::shared_ptr<UserContext> m_context; // null until the hello
    std::shared_ptr<const void> m_place;    // among the user's clients
    std::atomic<bool> m_is_stranger = true;
    std::shared_ptr<const SecurityPolicy> m_policy; // as it was when the current request came
    NetPacket m_request;
    NetPacket m_reply;
    bool m_answered = false; // m_request
    bool m_ended = false;

    TaskManager m_tasks;
    ControlProtocolInterface m_control;
    CPMessageDispatcher<Session> m_own;
    std::thread m_thread; // uses everything above
};
