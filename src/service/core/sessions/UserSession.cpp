#include "service/core/sessions/UserSession.h"

#include "common/results/ErrorCodeException.h"
#include "common/users/Impersonation.h"
#include "protocol/messages/BaseMessages.h"
#include "service/users/UserManager.h"

UserSession::UserSession(CPServerConnectionPipe& connection, const CPMessageDispatcher<Session>& service,
                         const UserManager& users, ObjectsUpdater& updater)
    : m_connection(connection), m_service(service), m_users(users), m_control(m_context, users, updater)
{
    m_own.add_resource(m_tasks);
    m_own.add_resource(m_control);
    m_thread = std::thread(&UserSession::serve, this);
}

UserSession::~UserSession()
{
    m_connection.close_handle();
    m_thread.join();
}

void UserSession::send_away()
{
    m_is_stranger = false;
    m_connection.close_handle();
}

void UserSession::serve()
{
    while (!m_ended && m_connection.receive_packet(m_request, CPConnectionPipe::no_time_limit) == Error::Success)
        handle_request();
    // Here and not in the destructor: the pipe server, which calls that, serves the other clients meanwhile.
    m_tasks.cancel_task();
    m_control.release_updates();
    m_connection.close();
}

void UserSession::handle_request()
{
    m_answered = false;
    ErrorCode result;
    try {
        result = is_bound() ? dispatch() : on_hello();
    } catch (...) {
        result = error_code_of_current_exception();
    }
    // A second answer would be taken for that of the next request.
    if (result != Error::Success && !m_answered)
        send(CPMErrorReply(result));
    m_request.wipe(); // the client may stay for hours after it sent a password
}

ErrorCode UserSession::on_hello()
{
    CPMHelloReq hello;
    if (hello.read_packet(m_request) != Error::Success)
        return m_context ? Error::AccessDenied : Error::Success; // whoever begins with something else gets no answer
    ErrorCode result = hello.check_version();
    if (result == Error::Success)
        result = identify();
    if (result == Error::LimitReached) {
        m_ended = true; // without an answer, as when no connection is left
        return Error::Success;
    }
    if (result == Error::Success)
        send(CPMSuccessReply());
    return result;
}

ErrorCode UserSession::identify()
{
    if (m_connection.impersonate_client() != Error::Success)
        return Error::Failure;
    UserIdentity user;
    ErrorCode result = m_token.open_current();
    if (result == Error::Success)
        result = user.current();
    if (CPServerConnectionPipe::revert_to_self() != Error::Success) {
        m_ended = true; // nothing may be done for anybody on this thread any more
        return Error::Failure;
    }
    // Anybody can come by a token that tells who somebody is, but not one with which to act as that user.
    if (result == Error::Success)
        result = Impersonation(m_token).result();
    if (result != Error::Success)
        return result;
    const std::shared_ptr<UserContext> context = m_users.find_context(user);
    if (!context)
        return Error::Failure;
    m_place.reset(); // of an earlier hello
    m_place = context->take_client_place();
    if (!m_place)
        return Error::LimitReached;
    m_context = context;
    m_is_stranger = false;
    return Error::Success;
}

ErrorCode UserSession::dispatch()
{
    m_policy = m_context->security_policy();
    const ErrorCode result = m_service.dispatch(m_request, *this);
    return result == Error::NotFound ? m_own.dispatch(m_request, *this) : result;
}

void UserSession::send(const CPMessage& message)
{
    const ErrorCode result = message.write_packet(m_reply);
    if (result != Error::Success)
        CPMErrorReply(result).write_packet(m_reply); // the client waits for some answer
    send_packet(m_reply);
}

ErrorCode UserSession::send_packet(const NetPacket& packet)
{
    m_answered = true;
    return m_connection.send_packet(packet);
}
