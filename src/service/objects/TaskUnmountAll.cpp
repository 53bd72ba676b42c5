#include "service/objects/TaskUnmountAll.h"

void CryptoObjectManager::TaskUnmountAll::run()
{
    ErrorCode first_failure = Error::Success;
    const MutexLock lock(m_manager.m_lock);
    for (const ObjectPointer& object : m_manager.m_objects) {
        object->wait_while_updating();
        if (object->state() != CryptoObjectState_Opened)
            continue;
        const ErrorCode result = object->unmount_now(m_requester, m_force);
        if (result == Error::Success)
            m_manager.save();
        else if (first_failure == Error::Success)
            first_failure = result;
    }
    if (first_failure != Error::Success)
        progress().fail(first_failure);
}
