#include "service/objects/tasks/TaskUnmount.h"

#include "service/log/Logger.h"

void CryptoObject::TaskUnmount::run()
{
    if (!may_run())
        return;
    const bool is_cancelled = !stages().refuse_cancel();
    const ErrorCode result = is_cancelled ? ErrorCode(Error::Cancelled) : m_object->unmount_now(m_requester, m_force);
    if (is_cancelled)
        leave_object_in(CryptoObjectState_Opened);
    if (result != Error::Success) {
        progress().fail(result);
        Logger::instance().log_user(2501012, m_requester, L"Cryptodisk '%ls' mounting has been failed.",
                                    m_object->path().c_str());
    }
    tell(finished(), result);
}
