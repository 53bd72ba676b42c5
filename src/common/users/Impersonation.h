// Impersonation.h
// Lets the calling thread act as a token's user for a scope, whoever it acted as before.
#pragma once

#include "common/users/UserToken.h"

class Impersonation {
public:
    explicit Impersonation(const UserToken& token)
    {
        m_before.save();
        m_result = token.impersonate();
    }
    ~Impersonation() { end(); }
    Impersonation(const Impersonation&) = delete;
    Impersonation& operator=(const Impersonation&) = delete;

    // NotConnected without a token: the thread then acts as the service.
    ErrorCode result() const { return m_result; }

    // A failure leaves the thread as somebody else than before: no work for a user may follow.
    ErrorCode end()
    {
        if (m_ended)
            return Error::Success;
        m_ended = true;
        if (m_result == Error::Success) {
            const ErrorCode reverted = UserToken::revert();
            if (reverted != Error::Success)
                return reverted;
        }
        return m_before.restore();
    }

private:
    SavedThreadToken m_before;
    ErrorCode m_result;
    bool m_ended = false;
};
