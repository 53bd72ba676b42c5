#include "common/users/Impersonation.h"

Impersonation::Impersonation(const UserToken& token)
{
    // Whoever cannot be set aside could not be put back either: the thread would end as the service.
    ScopedHandle before;
    if (open_thread_token(before) == Error::Success && (!before || m_before.save() == Error::Success))
        m_result = token.impersonate();
}

ErrorCode Impersonation::end()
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
