#include "service/objects/tasks/TaskUpdate.h"

#include "common/paths/Paths.h"

void CryptoObject::TaskUpdate::run()
{
    CryptoObjectState state = before();
    for (bool is_over = false; !is_over;) {
        const std::shared_ptr<const UserToken> token = m_object->people().served_token();
        state = before() == CryptoObjectState_Opened ? check_mounted() : check_closed();
        const MutexLock lock(m_object->m_lock);
        is_over = state != CryptoObjectState_NoAccess || token == m_object->people().served_token(); // another user may reach it
        if (is_over)
            leave_object_in(state);
    }
    if (before() == CryptoObjectState_Opened && state == CryptoObjectState_NoAccess)
        m_object->run_unmount_script(); // its drive is gone already: nobody waits for it
    progress().complete();
}

CryptoObjectState CryptoObject::TaskUpdate::check_closed()
{
    // The server may be anybody's, and is not shown the computer's own account. Its user's logon looks again.
    if (m_object->kind() == CryptoObjectKind::Container && m_object->works_as_service() && is_on_server(m_object->path()))
        return CryptoObjectState_NoAccess;
    if (m_object->open_storage(m_object->path()) == Error::Success)
        return CryptoObjectState_Closed;
    std::wstring path; // a stick often comes back under another name
    return m_object->m_backend->find_again(m_object->guid(), path) == Error::Success
            && m_object->open_storage(path) == Error::Success
        ? CryptoObjectState_Closed
        : CryptoObjectState_NoAccess;
}

CryptoObjectState CryptoObject::TaskUpdate::check_mounted()
{
    // A file server, say, may refuse the service what it gave the user who is not logged on yet.
    const bool present = m_object->m_backend->is_present(m_object->path()) == Error::Success
        || (m_object->kind() == CryptoObjectKind::Container && m_object->works_as_service());
    if (present) {
        m_object->refresh_label(m_object->letter());
        const ErrorCode result = m_object->refresh_conversion();
        // A driver that is busy, or refuses to be opened, says nothing about the volume:
        // files may be open on it, so ask again the next time.
        if (result == Error::Success || result == Error::Busy || result == Error::Failure)
            return CryptoObjectState_Opened;
    }
    m_object->detach(UserIdentity::of_service(), true);
    return CryptoObjectState_NoAccess;
}
