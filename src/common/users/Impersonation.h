// Impersonation.h
// Lets the calling thread act as a token's user for a scope, whoever it acted as before.
#pragma once

#include "common/users/UserToken.h"

class Impersonation {
public:
    explicit Impersonation(const UserToken& token);
    ~Impersonation() { end(); }
    Impersonation(const Impersonation&) = delete;
    Impersonation& operator=(const Impersonation&) = delete;

    // NotConnected without a token: the thread then acts as the service.
    ErrorCode result() const { return m_result; }

    // There is a user, but the thread could not become that user: no work for them may follow.
    bool refused() const { return m_result == Error::Failure; }

    // A failure leaves the thread as somebody else than before: no work for a user may follow.
    ErrorCode end();

private:
    SavedThreadToken m_before;
    ErrorCode m_result = Error::Failure;
    bool m_ended = false;
};
