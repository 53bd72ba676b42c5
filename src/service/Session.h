// Session.h
// A client of the service as request handlers see it: whose requests they serve, how to answer,
// and the one task that a client may have running. Handlers run on the session's own thread,
// one after another, and only once a user is bound.
#pragma once

#include "protocol/dispatch/CPMessageDispatcher.h"

#include <memory>

class NetPacket;
class SecurityPolicy;
class ShownVolumes;
class Task;
class UserToken;
struct UserIdentity;

class Session {
public:
    virtual ~Session() = default;

    virtual const UserIdentity& user_identity() const = 0;
    virtual const UserToken& user_token() const = 0;
    virtual const SecurityPolicy& security_policy() const = 0;

    // Every request is answered with exactly one message.
    virtual void send(const CPMessage& message) = 0;
    virtual ErrorCode send_packet(const NetPacket& packet) = 0;

    // Ask first: a task that is given while another one runs is not started.
    virtual bool can_start_task() const = 0;
    virtual void start_task(std::shared_ptr<Task> task) = 0;

    std::shared_ptr<const ShownVolumes> shown_volumes; // last; null before the client has asked
};

using Resource = CPMessageDispatcher<Session>::Resource;
