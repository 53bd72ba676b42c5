#include "service/requests/ObjectRequests.h"

#include "common/settings/ProductInfo.h"
#include "common/users/Impersonation.h"
#include "crypto/certificates/CertStore.h"
#include "service/objects/rights/ObjectRights.h"

Requester ObjectRequests::requester(const Session& session)
{
    return {session.user_identity(), session.user_token(), session.security_policy().permissions()};
}

ErrorCode ObjectRequests::check_task_slot(const Session& session)
{
    return session.can_start_task() ? Error::Success : Error::Busy;
}

void ObjectRequests::on_mount_by_computer_certs(const ObjectAtLetter& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.mount_by_computer_certs(requester(session), request.object_id, static_cast<char>(request.letter), task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_mount_by_key_material(const MountWithKey& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.mount(requester(session), request.object_id, static_cast<char>(request.letter), request.key, task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_unmount(const ObjectUnmount& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.unmount(requester(session), request.object_id, request.force, task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_unmount_all(const EmptyBody&, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.unmount_all(session.user_identity(), false, task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_remove_from_list(const CPMId& request, Session& session)
{
    answer(session, m_objects.remove_from_list(requester(session), request.object_id));
}

void ObjectRequests::on_remove(const CPMId& request, Session& session)
{
    remove(session, request.object_id, RemovalMethod::Delete, 0);
}

void ObjectRequests::on_remove_and_destroy(const ObjectDestruction& request, Session& session)
{
    remove(session, request.object_id, RemovalMethod::Destroy, request.wipe_algorithm);
}

void ObjectRequests::remove(Session& session, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.remove(requester(session), id, method, wipe_algorithm, task);
    if (result != Error::Success)
        return answer(session, result);
    // The task takes on who starts it.
    const Impersonation user(ObjectRights::writer(m_kind, requester(session)));
    if (user.refused())
        return answer(session, Error::AccessDenied);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_set_scripts(const ObjectScripts& request, Session& session)
{
    answer(session, m_objects.set_scripts(requester(session), request.object_id, request.mount_script, request.unmount_script));
}

void ObjectRequests::on_set_key_containers(const NewKeyContainers& request, Session& session)
{
    answer(session, m_objects.set_key_containers(requester(session), request.object_id, request.password, request.certs));
}

void ObjectRequests::on_change_protection(const ProtectionChange& request, Session& session)
{
    answer(session, m_objects.change_protection(requester(session), request.object_id, request.kept, request.certificates,
                                                request.change_password, request.password));
}

void ObjectRequests::on_info(const ObjectInfoById& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info(requester(session), request.object_id, request.language, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ObjectRequests::on_list(const TranslatedItemsReq& request, Session& session)
{
    answer_list<CPMCryptoObjectListReply>(session, request.language, request, to_object_info);
}

void ObjectRequests::on_all_users_list(const CPMItemsReq& request, Session& session)
{
    answer_list<CPMCryptoObjectListReply>(session, English, request, to_object_info);
}

void ObjectRequests::on_cert_list(const CPMId& request, Session& session)
{
    std::list<CertEntry> certificates;
    std::vector<CertEntry> master_certificates;
    ErrorCode result = m_objects.get_cert_list(requester(session), request.object_id, certificates);
    if (result == Error::Success)
        result = m_objects.get_master_cert_list(requester(session), request.object_id, master_certificates);
    if (result != Error::Success)
        return answer(session, result);
    answer_certs(session, certificates, master_certificates);
}

void ObjectRequests::answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                                    const CPMessage& reply)
{
    if (result == Error::Success)
        session.start_task(std::move(task));
    task.reset(); // one that does not begin lets go of its object before the client can ask again
    answer(session, result, reply);
}

void ObjectRequests::answer_stored_info(Session& session, const std::wstring& path, uint16_t language) const
{
    std::shared_ptr<CryptoObject> object;
    const ErrorCode result = m_objects.read_storage(requester(session), m_kind, path, object);
    if (result != Error::Success)
        return answer(session, result);
    CryptoObjectInfo info;
    object->get_info(language, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ObjectRequests::answer_stored_certs(Session& session, const std::wstring& path) const
{
    std::shared_ptr<CryptoObject> object;
    const ErrorCode result = m_objects.read_storage(requester(session), m_kind, path, object);
    if (result != Error::Success)
        return answer(session, result);
    answer_certs(session, object->get_cert_list(), object->get_master_cert_list());
}

void ObjectRequests::answer_certs(Session& session, const std::list<CertEntry>& certificates,
                                  const std::vector<CertEntry>& master_certificates)
{
    CPMCryptoObjectCertListReply reply;
    reply.master_entries.assign(master_certificates.begin(), master_certificates.end());
    for (const CertEntry& entry : certificates)
        reply.entries.push_back({key_at_hand(LocalMachineStore, entry.id) == KeyAtHand::Opens, OldCertEntry(entry)});
    session.send(reply);
}

CPCryptoObjectInfo ObjectRequests::to_object_info(const CryptoObjectInfo& info)
{
    CPCryptoObjectInfo sent = describe<CPCryptoObjectInfo>(info);
    sent.kind = static_cast<uint16_t>(info.kind);
    sent.cipher_mode = static_cast<uint16_t>(info.cipher_mode);
    sent.protection = (info.has_password ? CPCryptoObjectInfo::ByPassword : 0)
        | (info.has_certificates ? CPCryptoObjectInfo::ByCertificates : 0);
    sent.data_state = static_cast<uint16_t>(info.transform);
    sent.data_done = info.converted;
    sent.auto_mount = info.auto_mount;
    return sent;
}
