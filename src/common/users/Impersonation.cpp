#include "common/users/Impersonation.h"

#include <windows.h>

Impersonation::Impersonation(const UserToken& token)
{
    // Whoever cannot be set aside could not be put back either: the thread would end as the service.
    if (m_before.save() == Error::Success || GetLastError() == ERROR_NO_TOKEN)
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
