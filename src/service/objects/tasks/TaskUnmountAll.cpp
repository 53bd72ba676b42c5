#include "service/objects/tasks/TaskUnmountAll.h"

void CryptoObjectManager::TaskUnmountAll::run()
{
    const auto is_own = [this](const CryptoObject& object) { return object.people().has_user(m_requester); };
    const ErrorCode result = m_manager.unmount_mounted(m_requester, m_force, is_own);
    if (result != Error::Success)
        progress().fail(result);
}
