#include "service/objects/tasks/TaskUnmountAll.h"

void CryptoObjectManager::TaskUnmountAll::run()
{
    const ErrorCode result = m_manager.unmount_mounted(m_requester, m_force, [](const CryptoObject&) { return true; });
    if (result != Error::Success)
        progress().fail(result);
}
