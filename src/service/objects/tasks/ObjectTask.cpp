#include "service/objects/tasks/ObjectTask.h"

bool CryptoObject::ObjectTask::may_run(ErrorCode otherwise)
{
    const MutexLock lock(m_object->m_lock);
    if (m_object->m_state == m_during)
        return true;
    progress().fail(otherwise);
    return false;
}

void CryptoObject::ObjectTask::leave_object_in(CryptoObjectState state)
{
    const MutexLock lock(m_object->m_lock);
    m_object->set_state(state);
}

void CryptoObject::ObjectTask::abandon(ErrorCode error)
{
    {
        const MutexLock lock(m_object->m_lock);
        if (m_object->m_state != m_during)
            return;
        m_object->set_state(m_before);
    }
    tell(finished(), error);
}

void CryptoObject::ObjectTask::tell(Finished finished, ErrorCode result)
{
    if (finished && m_object->m_observer)
        (m_object->m_observer->*finished)(m_object->id(), result);
}
