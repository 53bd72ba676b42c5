#include "service/objects/tasks/TaskUnmount.h"

#include "service/log/Logger.h"

void CryptoObject::TaskUnmount::run()
{
    if (!may_run())
        return;
    const ErrorCode result = stages().refuse_cancel() ? m_object->unmount_now(m_requester, m_force) : Error::Cancelled;
    if (result != Error::Success) {
        progress().fail(result);
        Logger::instance().log_user(2501012, m_requester, L"Cryptodisk '%ls' mounting has been failed.",
                                    m_object->path().c_str());
        leave_object_in(CryptoObjectState_Opened);
    }
    tell(finished(), result);
}
