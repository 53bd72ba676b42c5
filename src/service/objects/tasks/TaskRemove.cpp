#include "service/objects/tasks/TaskRemove.h"

#include "service/log/Logger.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "service/objects/lists/WorkJournal.h"
#include "service/objects/protection/StoredProtection.h"
#include "service/tasks/CsrvTaskController.h"
#include "storage/volumes/DriveLetters.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/PartitionWiper.h"

namespace {

const char* removal_method_text(RemovalMethod method)
{
    switch (method) {
    case RemovalMethod::FromList: return "removed from user's list";
    case RemovalMethod::Delete: return "deleted";
    case RemovalMethod::Destroy: return "destroyed and deleted";
    }
    return "UNKNOWN";
}

}

void CryptoObject::TaskRemove::run()
{
    if (!may_run(Error::NotReady))
        return;
    if (m_method != RemovalMethod::Delete && m_method != RemovalMethod::Destroy) {
        progress().fail(Error::InvalidArgument);
        leave_object_in(CryptoObjectState_Closed);
        return;
    }
    { const MutexLock last_change = m_object->m_protection->hold(); }
    m_object->note_work(UnfinishedWork::Removing);
    ErrorCode result = m_object->find_at(m_object->path()); // never what took its place
    if (result == Error::Success)
        result = m_method == RemovalMethod::Delete ? remove_storage() : destroy();
    if (result != Error::Success) {
        progress().fail(result);
        WorkJournal::end(m_object->guid(), UnfinishedWork::Removing);
        // A destruction that was cut short has taken the key all the same.
        const bool is_whole = m_object->find_at(m_object->path()) == Error::Success;
        if (!is_whole && m_method == RemovalMethod::Destroy && m_object->kind() == CryptoObjectKind::Disk)
            show_again(m_object->path());
        leave_object_in(is_whole ? CryptoObjectState_Closed : CryptoObjectState_NoAccess);
        return tell(finished(), result);
    }
    if (m_object->kind() == CryptoObjectKind::Disk)
        show_again(m_object->path());
    stages().overrule_cancel(); // the wipe was through before it noticed
    progress().complete();
    const char letter = m_object->letter();
    Logger::instance().log_user(2401015, m_requester, L"Cryptodisk '%ls' %c: %hs.", m_object->path().c_str(),
                                letter ? letter : ' ', removal_method_text(m_method));
    leave_object_in(CryptoObjectState_Idle);
    tell(finished(), Error::Success); // whoever keeps the list ends the journal's entry with the list's
}

ErrorCode CryptoObject::TaskRemove::remove_storage()
{
    if (!stages().refuse_cancel())
        return Error::Cancelled;
    return m_object->m_backend->delete_own_storage(m_object->path(), m_object->wanted_header());
}

ErrorCode CryptoObject::TaskRemove::destroy()
{
    ErrorCode error = Error::Success;
    const auto algorithm = WipeAlgorithm::create(static_cast<WipeAlgorithmId>(m_wipe_algorithm), error);
    if (!algorithm)
        return error;
    CsrvTaskController controller(progress());
    switch (m_object->kind()) {
    case CryptoObjectKind::Container:
        return FileWiper(*algorithm, {}, [this](const ScopedHandle& file) { return check_container(file, m_object->guid()); })
            .wipe(m_object->path(), &controller);
    case CryptoObjectKind::Disk:
        return PartitionWiper(*algorithm).wipe(m_object->path(), &controller);
    default:
        return Error::Failure;
    }
}
