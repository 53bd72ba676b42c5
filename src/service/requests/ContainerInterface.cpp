#include "service/requests/ContainerInterface.h"

#include "common/settings/ProductInfo.h"
#include "common/text/TextFormat.h"
#include "common/users/Impersonation.h"
#include "service/objects/backends/CryptoContainerBackend.h"

namespace {

std::wstring with_backslashes(std::wstring path)
{
    to_backslashes(path);
    return path;
}

ContainerInfo to_container_info(const CryptoObjectInfo& info)
{
    ContainerInfo sent = describe<ContainerInfo>(info);
    sent.has_password = info.has_password;
    sent.has_certificates = info.has_certificates;
    sent.auto_mount = info.auto_mount;
    return sent;
}

// A container that is not in the list, read for one request with the rights of its client.
ErrorCode open_unlisted(const std::wstring& path, const Session& session, std::shared_ptr<CryptoObject>& object)
{
    object = make_container_object(CryptoObjectKind::Container, nullptr);
    return object->init(session.user_identity(), session.user_token(), 0, path, 0, false);
}

}

void ContainerInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&ContainerInterface::on_file_info, *this);
    dispatcher.add_handler(&ContainerInterface::on_file_cert_list, *this);
    dispatcher.add_handler(&ContainerInterface::on_create, *this);
    dispatcher.add_handler(&ContainerInterface::on_add, *this);
    dispatcher.add_handler(&ContainerInterface::on_set_scripts, *this);
    dispatcher.add_handler(&ContainerInterface::on_set_filename, *this);
    dispatcher.add_handler(&ContainerInterface::on_set_key_containers, *this);
    dispatcher.add_handler(&ContainerInterface::on_mount_by_computer_certs, *this);
    dispatcher.add_handler(&ContainerInterface::on_mount_by_key_material, *this);
    dispatcher.add_handler(&ContainerInterface::on_unmount, *this);
    dispatcher.add_handler(&ContainerInterface::on_unmount_all, *this);
    dispatcher.add_handler(&ContainerInterface::on_list_deprecated, *this);
    dispatcher.add_handler(&ContainerInterface::on_list, *this);
    dispatcher.add_handler(&ContainerInterface::on_all_users_list, *this);
    dispatcher.add_handler(&ContainerInterface::on_remove_from_list, *this);
    dispatcher.add_handler(&ContainerInterface::on_remove_from_disk, *this);
    dispatcher.add_handler(&ContainerInterface::on_remove_and_destroy, *this);
    dispatcher.add_handler(&ContainerInterface::on_info, *this);
    dispatcher.add_handler(&ContainerInterface::on_cert_list, *this);
    dispatcher.add_handler(&ContainerInterface::on_letter_info, *this);
    dispatcher.add_handler(&ContainerInterface::on_set_auto_mount, *this);
    dispatcher.add_handler(&ContainerInterface::on_key_containers, *this);
    dispatcher.add_handler(&ContainerInterface::on_change_protection, *this);
}

void ContainerInterface::on_create(const CPMContainerCreateReq& request, Session& session)
{
    if (!session.security_policy().permissions().test(Permissions::CreateContainers))
        return answer(session, Error::AccessDenied);
    CryptoObjectCreateParams params;
    params.kind = CryptoObjectKind::Container;
    params.path = with_backslashes(request.path);
    params.description = request.description;
    params.cipher_id = request.algorithm_id;
    params.key_length = request.cipher_param;
    params.password = request.password;
    params.certificates = request.certificates;
    params.size = request.data_size;
    params.method = CreationMethod::NewRandomVolume;
    params.drive_letter = static_cast<char>(request.letter);
    params.label = request.volume_label;
    params.auto_mount = request.auto_mount;
    params.key = request.key_bytes;

    CPMContainerIdReply reply;
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.create(session.user_identity(), session.user_token(), params, reply.object_id, task);
    answer_started(session, result, std::move(task), reply);
}

void ContainerInterface::on_add(const CPMContainerAddReq& request, Session& session)
{
    CPMContainerIdReply reply;
    const ErrorCode result =
        m_objects.add(session.user_identity(), session.user_token(), CryptoObjectKind::Container,
                      with_backslashes(request.path), static_cast<char>(request.letter), request.auto_mount,
                      reply.object_id);
    answer(session, result, reply);
}

void ContainerInterface::on_mount_by_computer_certs(const CPMContainerMountByComputerCertsReq& request,
                                                    Session& session)
{
    mount_by_computer_certs(session, request.object_id, static_cast<char>(request.letter));
}

void ContainerInterface::on_mount_by_key_material(const CPMContainerMountByKeyMaterialReq& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_both(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.mount(session.user_identity(), request.object_id, static_cast<char>(request.letter),
                                 request.key, task);
    answer_started(session, result, std::move(task));
}

void ContainerInterface::on_unmount(const CPMContainerUnmountReq& request, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_both(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.unmount(session.user_identity(), request.object_id, request.force, task);
    answer_started(session, result, std::move(task));
}

void ContainerInterface::on_unmount_all(const CPMContainerUnmountAllReq&, Session& session)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success)
        result = m_objects.unmount_all(session.user_identity(), false, task);
    answer_started(session, result, std::move(task));
}

void ContainerInterface::on_remove_from_list(const CPMContainerRemoveFromListReq& request, Session& session)
{
    answer(session, m_objects.remove_from_list(session.user_identity(), request.object_id));
}

void ContainerInterface::on_remove_from_disk(const CPMContainerRemoveFromDiskReq& request, Session& session)
{
    remove(session, request.object_id, RemovalMethod::Delete, 0);
}

void ContainerInterface::on_remove_and_destroy(const CPMContainerRemoveAndDestroyReq& request, Session& session)
{
    remove(session, request.object_id, RemovalMethod::Destroy, request.wipe_algorithm);
}

void ContainerInterface::remove(Session& session, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm)
{
    std::shared_ptr<Task> task;
    ErrorCode result = check_both(session, id);
    if (result == Error::Success)
        result = m_objects.remove(session.user_identity(), id, method, wipe_algorithm, task);
    if (result != Error::Success)
        return answer(session, result);
    // The task takes on who starts it: nobody has a file destroyed that only the service could delete.
    const Impersonation client(session.user_token());
    if (client.result() != Error::Success)
        return answer(session, client.result());
    answer_started(session, result, std::move(task));
}

void ContainerInterface::on_set_filename(const CPMContainerSetFilenameReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_location(request.object_id, request.path);
    answer(session, result);
}

void ContainerInterface::on_set_auto_mount(const CPMContainerAutoMountReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_auto_mount(request.object_id, request.auto_mount);
    answer(session, result);
}

void ContainerInterface::on_set_scripts(const CPMContainerSetScriptsReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_scripts(request.object_id, request.mount_script, request.unmount_script);
    answer(session, result);
}

void ContainerInterface::on_set_key_containers(const CPMContainerSetKeyContainersReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_key_containers(request.object_id, request.password, request.certs);
    answer(session, result);
}

void ContainerInterface::on_change_protection(const CPMContainerChangeProtectionReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.change_protection(request.object_id, request.kept, request.certificates,
                                             request.change_password, request.password);
    answer(session, result);
}

void ContainerInterface::on_info(const CPMContainerInfoReq& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info(session.user_identity(), session.security_policy().permissions(),
                                                request.object_id, request.language, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ContainerInterface::on_file_info(const CPMFileContainerInfoReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    CryptoObjectInfo info;
    ErrorCode result = m_objects.get_info_by_path(path, request.language, info);
    if (result != Error::Success) {
        std::shared_ptr<CryptoObject> object;
        result = open_unlisted(path, session, object);
        if (result == Error::Success)
            object->get_info(request.language, info);
    }
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ContainerInterface::on_letter_info(const CPMLetterDriveInfoReq& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info_by_letter(static_cast<char>(request.letter), English, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ContainerInterface::on_list(const CPMContainerListReq& request, Session& session)
{
    answer_list<CPMCryptoObjectListReply>(session, request.language, request, to_object_info);
}

void ContainerInterface::on_list_deprecated(const CPMContainerListReqDeprecated& request, Session& session)
{
    answer_list<CPMContainerListReplyDeprecated>(session, request.language, request, to_container_info);
}

void ContainerInterface::on_all_users_list(const CPMAllUsersContainerListReq& request, Session& session)
{
    answer_list<CPMCryptoObjectListReply>(session, English, request, to_object_info);
}

void ContainerInterface::on_cert_list(const CPMContainerCertListReq& request, Session& session)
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

void ContainerInterface::on_file_cert_list(const CPMFileContainerCertListReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    std::list<CertEntry> certificates;
    std::vector<CertEntry> master_certificates;
    if (m_objects.get_cert_list_by_path(path, certificates) == Error::Success
        && m_objects.get_master_cert_list_by_path(path, master_certificates) == Error::Success)
        return answer_certs(session, certificates, master_certificates);
    std::shared_ptr<CryptoObject> object;
    const ErrorCode result = open_unlisted(path, session, object);
    if (result != Error::Success)
        return answer(session, result);
    answer_certs(session, object->get_cert_list(), object->get_master_cert_list());
}

void ContainerInterface::on_key_containers(const CPMContainerKeyContainersReq& request, Session& session)
{
    CPMContainerKeyContainersResp reply;
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.get_key_containers(request.object_id, &reply.password, &reply.certs);
    answer(session, result, reply);
}
