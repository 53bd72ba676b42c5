#include "service/objects/tasks/ObjectTask.h"

bool CryptoObject::ObjectTask::may_run(ErrorCode otherwise)
{
    const MutexLock lock(m_object->m_lock);
    if (m_object->m_state == m_during)
        return true;
    progress().fail(otherwise);
    return false;
}

CryptoObjectState CryptoObject::ObjectTask::leave_object_in(CryptoObjectState state)
{
    const MutexLock lock(m_object->m_lock);
    const bool has_lost_volume = !m_object->m_volume && m_object->m_kind != CryptoObjectKind::SystemDisk;
    if (state == CryptoObjectState_Opened && has_lost_volume)
        state = CryptoObjectState_Closed;
    m_object->set_state(state);
    return state;
}

void CryptoObject::ObjectTask::abandon(ErrorCode error)
{
    {
        const MutexLock lock(m_object->m_lock);
        if (m_object->m_state != m_during)
            return;
        leave_object_in(m_before);
    }
    tell(finished(), error);
}

void CryptoObject::ObjectTask::tell(Finished finished, ErrorCode result)
{
    if (finished && m_object->m_observer)
        (m_object->m_observer->*finished)(m_object->id(), result);
}
