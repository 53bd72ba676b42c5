#include "service/requests/ContainerInterface.h"

#include "common/settings/ProductInfo.h"
#include "common/text/TextFormat.h"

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
    dispatcher.add_handler_for<CPMContainerKeyContainersReq>(&Self::on_key_containers<CPMContainerKeyContainersResp>, *this);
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
    create<CPMContainerIdReply>(session, params);
}

void ContainerInterface::on_add(const CPMContainerAddReq& request, Session& session)
{
    CPMContainerIdReply reply;
    const ErrorCode result =
        m_objects.add(requester(session), CryptoObjectKind::Container, with_backslashes(request.path),
                      static_cast<char>(request.letter), request.auto_mount, reply.object_id);
    answer(session, result, reply);
}

void ContainerInterface::on_set_filename(const CPMContainerSetFilenameReq& request, Session& session)
{
    answer(session, m_objects.move(requester(session), request.object_id, with_backslashes(request.path)));
}

void ContainerInterface::on_set_auto_mount(const CPMContainerAutoMountReq& request, Session& session)
{
    answer(session, m_objects.set_auto_mount(requester(session), request.object_id, request.auto_mount));
}

void ContainerInterface::on_file_info(const CPMFileContainerInfoReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    CryptoObjectInfo info;
    if (m_objects.get_info_by_path(path, request.language, info) != Error::Success)
        return answer_stored_info(session, path, request.language);
    m_objects.hide_from(requester(session), info);
    answer(session, Error::Success, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ContainerInterface::on_file_cert_list(const CPMFileContainerCertListReq& request, Session& session)
{
    const std::wstring path = with_backslashes(request.path);
    CPMId listed;
    CryptoObjectInfo own;
    if (m_objects.find_id_by_path(path, listed.object_id) == Error::Success
        && m_objects.get_info(requester(session), listed.object_id, English, own) == Error::Success)
        return on_cert_list(listed, session);
    answer_stored_certs(session, path);
}

void ContainerInterface::on_letter_info(const CPMLetterDriveInfoReq& request, Session& session)
{
    CryptoObjectInfo info;
    const ErrorCode result = m_objects.get_info_by_letter(static_cast<char>(request.letter), English, info);
    m_objects.hide_from(requester(session), info);
    answer(session, result, CPMCryptoObjectInfoReply(to_object_info(info)));
}

void ContainerInterface::on_list_deprecated(const CPMContainerListReqDeprecated& request, Session& session)
{
    answer_list<CPMContainerListReplyDeprecated>(session, request.language, request, to_container_info);
}
