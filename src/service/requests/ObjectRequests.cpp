#include "service/requests/ObjectRequests.h"

#include "common/settings/ProductInfo.h"
#include "common/users/Impersonation.h"
#include "crypto/certificates/CertStore.h"
#include "storage/volumes/VolumeLayout.h"

void ObjectRequests::on_mount_by_computer_certs(const ObjectAtLetter& request, Session& session)
{
    KeyContainerCertList certificates;
    ErrorCode result = check_both(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.get_key_containers(request.object_id, nullptr, &certificates);
    KeyMaterial key;
    if (result == Error::Success)
        result = m_objects.key_management().recover(certificates, key);
    std::shared_ptr<Task> task;
    if (result == Error::Success)
        result = m_objects.mount(session.user_identity(), session.user_token(), request.object_id,
                                 static_cast<char>(request.letter), key, task);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_mount_by_key_material(const MountWithKey& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_both(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.mount(session.user_identity(), session.user_token(), request.object_id,
                                 static_cast<char>(request.letter), request.key, task);
    if (result == Error::Success) // the update that it has waited for may have found a half converted disk
        result = check_first_opening(session, request.object_id);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_unmount(const ObjectUnmount& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_both(session, request.object_id);
    // Nobody else takes the drive from under the files that its user has open.
    const bool force = request.force
        && (session.user_token().is_administrator() || m_objects.is_opener(session.user_identity(), request.object_id));
    if (result == Error::Success)
        result = m_objects.unmount(session.user_identity(), request.object_id, force, task);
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
    answer(session, m_objects.remove_from_list(session.user_identity(), request.object_id));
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
    ErrorCode result = check_both(session, id);
    if (result == Error::Success)
        result = m_objects.remove(session.user_identity(), id, method, wipe_algorithm, task);
    if (result != Error::Success)
        return answer(session, result);
    // The task takes on who starts it.
    const Impersonation user(storage_rights(session));
    if (user.refused())
        return answer(session, Error::AccessDenied);
    answer_started(session, result, std::move(task));
}

void ObjectRequests::on_set_scripts(const ObjectScripts& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_scripts(session.user_identity(), request.object_id, request.mount_script,
                                       request.unmount_script);
    answer(session, result);
}

void ObjectRequests::on_set_key_containers(const NewKeyContainers& request, Session& session)
{
    ErrorCode result = check_protection_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_key_containers(storage_rights(session), request.object_id, request.password,
                                              request.certs);
    answer(session, result);
}

void ObjectRequests::on_change_protection(const ProtectionChange& request, Session& session)
{
    ErrorCode result = check_protection_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.change_protection(storage_rights(session), request.object_id, request.kept,
                                             request.certificates, request.change_password, request.password);
    answer(session, result);
}

void ObjectRequests::on_info(const ObjectInfoById& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info(session.user_identity(), session.security_policy().permissions(),
                                                request.object_id, request.language, info);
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
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.get_cert_list(request.object_id, certificates);
    if (result == Error::Success)
        result = m_objects.get_master_cert_list(request.object_id, master_certificates);
    if (result != Error::Success)
        return answer(session, result);
    answer_certs(session, certificates, master_certificates);
}

ErrorCode ObjectRequests::check_task_slot(const Session& session)
{
    return session.can_start_task() ? Error::Success : Error::Busy;
}

ErrorCode ObjectRequests::check_access(const Session& session, uint32_t id) const
{
    return m_objects.check_access(session.user_identity(), session.security_policy().permissions(), id);
}

ErrorCode ObjectRequests::check_both(const Session& session, uint32_t id) const
{
    const ErrorCode result = check_task_slot(session);
    return result == Error::Success ? check_access(session, id) : result;
}

bool ObjectRequests::may_overwrite(const Session& session, CryptoObjectKind kind, const std::wstring& device)
{
    bool is_removable = false;
    if (kind != CryptoObjectKind::SystemDisk)
        volume_is_removable(device, is_removable);
    return session.security_policy().permissions().test(Permissions::CreateDisks)
        && (is_removable || session.user_token().is_administrator());
}

ErrorCode ObjectRequests::check_first_opening(const Session& session, uint32_t id) const
{
    if (!m_objects.believes_any_key(id))
        return Error::Success;
    CryptoObjectInfo info;
    const ErrorCode result =
        m_objects.get_info(session.user_identity(), session.security_policy().permissions(), id, English, info);
    if (result != Error::Success)
        return result;
    return may_overwrite(session, info.kind, info.path) ? Error::Success : Error::AccessDenied;
}

ErrorCode ObjectRequests::check_protection_access(const Session& session, uint32_t id) const
{
    const Permissions& permissions = session.security_policy().permissions();
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info(session.user_identity(), permissions, id, English, info);
    if (result != Error::Success)
        return result;
    // Anybody can add a disk, and a record of junk would take the key from everybody.
    const bool may_change = info.kind == CryptoObjectKind::Container || m_objects.may_protect(session.user_identity(), id)
        || (session.user_token().is_administrator()
            && (info.kind == CryptoObjectKind::Disk || permissions.test(Permissions::CreateDisks)));
    return may_change ? Error::Success : Error::AccessDenied;
}

void ObjectRequests::answer_started(Session& session, ErrorCode result, std::shared_ptr<Task> task,
                                    const CPMessage& reply)
{
    if (result == Error::Success)
        session.start_task(std::move(task));
    task.reset(); // one that does not begin lets go of its object before the client can ask again
    answer(session, result, reply);
}

ErrorCode ObjectRequests::read_storage(const Session& session, const std::wstring& path,
                                       std::shared_ptr<CryptoObject>& object) const
{
    object = m_objects.make_unlisted(m_kind);
    if (!object)
        return Error::OutOfMemory;
    return object->init(session.user_identity(), session.user_token(), 0, path, 0, false);
}

void ObjectRequests::answer_stored_info(Session& session, const std::wstring& path, uint16_t language) const
{
    std::shared_ptr<CryptoObject> object;
    const ErrorCode result = read_storage(session, path, object);
    if (result != Error::Success)
        return answer(session, result);
    CryptoObjectInfo info;
    object->get_info(language, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ObjectRequests::answer_stored_certs(Session& session, const std::wstring& path) const
{
    std::shared_ptr<CryptoObject> object;
    const ErrorCode result = read_storage(session, path, object);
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
