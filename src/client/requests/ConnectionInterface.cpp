#include "client/requests/ConnectionInterface.h"

TaskClaim ConnectionInterface::claimTask(const QString& message_for_others, QString& message)
{
    const std::lock_guard lock(m_claim_lock);
    if (const TaskClaim present = m_claim.lock()) {
        message = *present;
        return nullptr;
    }
    const auto claim = std::make_shared<const QString>(message_for_others);
    m_claim = claim;
    return claim;
}
