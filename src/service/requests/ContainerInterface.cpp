#include "service/requests/ContainerInterface.h"

#include "common/settings/ProductInfo.h"
#include "common/streams/File.h"
#include "common/text/TextFormat.h"
#include "common/users/Impersonation.h"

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

}

void ContainerInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    using Self = ContainerInterface;
    dispatcher.add_handler_for<CPMContainerMountByComputerCertsReq>(&Self::on_mount_by_computer_certs, *this);
    dispatcher.add_handler_for<CPMContainerMountByKeyMaterialReq>(&Self::on_mount_by_key_material, *this);
    dispatcher.add_handler_for<CPMContainerUnmountReq>(&Self::on_unmount, *this);
    dispatcher.add_handler_for<CPMContainerUnmountAllReq>(&Self::on_unmount_all, *this);
    dispatcher.add_handler_for<CPMContainerRemoveFromListReq>(&Self::on_remove_from_list, *this);
    dispatcher.add_handler_for<CPMContainerRemoveFromDiskReq>(&Self::on_remove, *this);
    dispatcher.add_handler_for<CPMContainerRemoveAndDestroyReq>(&Self::on_remove_and_destroy, *this);
    dispatcher.add_handler_for<CPMContainerSetScriptsReq>(&Self::on_set_scripts, *this);
    dispatcher.add_handler_for<CPMContainerSetKeyContainersReq>(&Self::on_set_key_containers, *this);
    dispatcher.add_handler_for<CPMContainerChangeProtectionReq>(&Self::on_change_protection, *this);
    dispatcher.add_handler_for<CPMContainerKeyContainersReq>(&Self::on_key_containers, *this);
    dispatcher.add_handler_for<CPMContainerInfoReq>(&Self::on_info, *this);
    dispatcher.add_handler_for<CPMContainerListReq>(&Self::on_list, *this);
    dispatcher.add_handler_for<CPMAllUsersContainerListReq>(&Self::on_all_users_list, *this);
    dispatcher.add_handler_for<CPMContainerCertListReq>(&Self::on_cert_list, *this);

    dispatcher.add_handler(&Self::on_create, *this);
    dispatcher.add_handler(&Self::on_add, *this);
    dispatcher.add_handler(&Self::on_set_filename, *this);
    dispatcher.add_handler(&Self::on_set_auto_mount, *this);
    dispatcher.add_handler(&Self::on_file_info, *this);
    dispatcher.add_handler(&Self::on_file_cert_list, *this);
    dispatcher.add_handler(&Self::on_letter_info, *this);
    dispatcher.add_handler(&Self::on_list_deprecated, *this);
}

void ContainerInterface::on_create(const CPMContainerCreateReq& request, Session& session)
{
    CryptoObjectCreateParams params = creation_params(request);
    params.kind = CryptoObjectKind::Container;
    params.path = with_backslashes(request.path);
    params.size = request.data_size;
    params.method = CreationMethod::NewRandomVolume;
    params.auto_mount = request.auto_mount;
    create<CPMContainerIdReply>(session, Permissions::CreateContainers, params);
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

void ContainerInterface::on_set_filename(const CPMContainerSetFilenameReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.move(session.user_identity(), session.user_token(), request.object_id, with_backslashes(request.path));
    answer(session, result);
}

void ContainerInterface::on_key_containers(const CPMId& request, Session& session)
{
    // Whoever shares an object may have come to it by another file that lay at its path for a while. Its key, and be it
    // protected, is for those who can read the real one.
    const Permissions& permissions = session.security_policy().permissions();
    if (permissions.test(Permissions::SeeAllObjects))
        return ObjectRequests::on_key_containers<CPMContainerKeyContainersResp>(request, session);
    CryptoObjectInfo listed;
    CPMContainerKeyContainersResp reply;
    std::shared_ptr<CryptoObject> file;
    ErrorCode result = m_objects.get_info(session.user_identity(), permissions, request.object_id, English, listed);
    if (result == Error::Success)
        result = read_storage(session, listed.path, file);
    if (result == Error::Success && !file->has_guid(listed.guid))
        result = Error::OtherObject;
    if (result == Error::Success)
        result = file->get_key_containers(&reply.password, &reply.certs);
    answer(session, result, reply);
}

void ContainerInterface::on_set_scripts(const ObjectScripts& request, Session& session)
{
    if (!may_write(session, request.object_id))
        return answer(session, Error::AccessDenied);
    ObjectRequests::on_set_scripts(request, session);
}

bool ContainerInterface::may_write(const Session& session, uint32_t id) const
{
    CryptoObjectInfo info;
    if (m_objects.get_info(session.user_identity(), session.security_policy().permissions(), id, English, info)
        != Error::Success)
        return true; // the request has its own answer
    const Impersonation client(session.user_token());
    // An open container is busy, and one on a drive that is away not found: neither says no.
    return !client.refused() && File().open(info.path, File::WriteOnly) != Error::AccessDenied;
}

void ContainerInterface::on_set_auto_mount(const CPMContainerAutoMountReq& request, Session& session)
{
    ErrorCode result = check_access(session, request.object_id);
    if (result == Error::Success)
        result = m_objects.set_auto_mount(request.object_id, request.auto_mount);
    answer(session, result);
}

// Whoever asks about a path or a letter may not know the object behind it.
CryptoObjectInfo ContainerInterface::as_seen_by(const Session& session, CryptoObjectInfo info) const
{
    if (check_access(session, info.id) != Error::Success) {
        info.guid = Guid();
        info.description = info.mount_script = info.unmount_script = L"";
    }
    return info;
}

void ContainerInterface::on_file_info(const CPMFileContainerInfoReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    CryptoObjectInfo info;
    if (m_objects.get_info_by_path(path, request.language, info) == Error::Success)
        return answer(session, Error::Success, CPMCryptoObjectInfoReply(to_object_info(as_seen_by(session, info))));
    answer_stored_info(session, path, request.language);
}

void ContainerInterface::on_file_cert_list(const CPMFileContainerCertListReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    CPMId listed;
    if (m_objects.find_id_by_path(path, listed.object_id) == Error::Success
        && check_access(session, listed.object_id) == Error::Success)
        return on_cert_list(listed, session);
    answer_stored_certs(session, path);
}

void ContainerInterface::on_letter_info(const CPMLetterDriveInfoReq& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info_by_letter(static_cast<char>(request.letter), English, info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(as_seen_by(session, info))));
}

void ContainerInterface::on_list_deprecated(const CPMContainerListReqDeprecated& request, Session& session)
{
    answer_list<CPMContainerListReplyDeprecated>(session, request.language, request, to_container_info);
}
