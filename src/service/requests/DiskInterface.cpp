#include "service/requests/DiskInterface.h"

#include "common/settings/ProductInfo.h"
#include "service/objects/CryptoObjectSystemDisk.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/objects/backends/CryptoSystemDiskBackend.h"
#include "service/requests/ShownVolumes.h"
#include "service/requests/TaskGetVolumesInfo.h"
#include "storage/volumes/MountPoints.h"

#include <algorithm>

namespace {

uint8_t percent_done(const CryptoObjectInfo& info)
{
    if (info.transform == Encrypted)
        return 100;
    if (info.transform == NotEncrypted || info.data_size < 100)
        return 0;
    return static_cast<uint8_t>(std::min<uint64_t>(info.converted / (info.data_size / 100), 100));
}

DiskInfo to_disk_info(const CryptoObjectInfo& info)
{
    DiskInfo sent = describe<DiskInfo>(info);
    sent.has_password = info.has_password;
    sent.has_certificates = info.has_certificates;
    sent.encrypted = info.transform == Encrypted;
    sent.percent_done = percent_done(info);
    return sent;
}

}

std::shared_ptr<CryptoObject> make_disk_object(CryptoObjectKind kind, CryptoObject::Observer* observer)
{
    switch (kind) {
    case CryptoObjectKind::Disk:
        return std::make_shared<CryptoObject>(kind, std::make_unique<CryptoDiskBackend>(), observer);
    case CryptoObjectKind::SystemDisk:
        return std::make_shared<CryptoObjectSystemDisk>(std::make_unique<CryptoSystemDiskBackend>(), observer);
    default:
        return nullptr;
    }
}

void DiskInterface::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    using Self = DiskInterface;
    dispatcher.add_handler_for<CPMDiskMountByComputerCertsReq>(&Self::on_mount_by_computer_certs, *this);
    dispatcher.add_handler_for<CPMDiskMountByKeyMaterialReq>(&Self::on_mount_by_key_material, *this);
    dispatcher.add_handler_for<CPMDiskUnmountReq>(&Self::on_unmount, *this);
    dispatcher.add_handler_for<CPMDiskUnmountAllReq>(&Self::on_unmount_all, *this);
    dispatcher.add_handler_for<CPMDiskRemoveFromListReq>(&Self::on_remove_from_list, *this);
    dispatcher.add_handler_for<CPMDiskRemoveReq>(&Self::on_remove, *this);
    dispatcher.add_handler_for<CPMDiskRemoveAndDestroyReq>(&Self::on_remove_and_destroy, *this);
    dispatcher.add_handler_for<CPMDiskSetScriptsReq>(&Self::on_set_scripts, *this);
    dispatcher.add_handler_for<CPMDiskSetKeyContainersReq>(&Self::on_set_key_containers, *this);
    dispatcher.add_handler_for<CPMDiskChangeProtectionReq>(&Self::on_change_protection, *this);
    dispatcher.add_handler_for<CPMDiskKeyContainersReq>(&Self::on_key_containers<CPMDiskKeyContainersResp>, *this);
    dispatcher.add_handler_for<CPMDiskInfoReq>(&Self::on_info, *this);
    dispatcher.add_handler_for<CPMDiskListReq>(&Self::on_list, *this);
    dispatcher.add_handler_for<CPMAllUsersDiskListReq>(&Self::on_all_users_list, *this);
    dispatcher.add_handler_for<CPMDiskCertListReq>(&Self::on_cert_list, *this);

    dispatcher.add_handler(&Self::on_disk_create, *this);
    dispatcher.add_handler(&Self::on_flash_create, *this);
    dispatcher.add_handler(&Self::on_disk_add, *this);
    dispatcher.add_handler(&Self::on_volumes, *this);
    dispatcher.add_handler(&Self::on_disk_info_by_device_name, *this);
    dispatcher.add_handler(&Self::on_disk_cert_list_by_device_name, *this);
    dispatcher.add_handler(&Self::on_object_info_by_guid, *this);
    dispatcher.add_handler(&Self::on_disk_list_deprecated, *this);
}

void DiskInterface::on_disk_create(const CPMDiskCreateReq& request, Session& session)
{
    CryptoObjectCreateParams params = creation_params(request);
    params.kind = static_cast<CryptoObjectKind>(request.kind);
    params.path = volume_device_name(request.device_name);
    params.method = static_cast<CreationMethod>(request.create_mode);
    params.auto_mount = params.kind == CryptoObjectKind::Disk;
    if (const ErrorCode result = check_choice(session, params.path); result != Error::Success)
        return answer(session, result);
    create<CPMDiskIdReply>(session, params);
}

void DiskInterface::on_flash_create(const CPMFlashCreateReq& request, Session& session)
{
    FlashCreateParams params;
    params.device = volume_device_name(request.device_name);
    params.cipher_id = request.algorithm_id;
    params.key_length = request.cipher_param;
    params.password = request.password;
    params.certificates = request.certificates;
    params.drive_letter = static_cast<char>(request.letter);
    params.key = request.key_bytes;
    std::shared_ptr<Task> task;
    ErrorCode result = check_task_slot(session);
    if (result == Error::Success && m_objects.has_object_at(params.device))
        result = Error::AlreadyExists;
    if (result == Error::Success)
        result = check_choice(session, params.device);
    if (result == Error::Success)
        result = m_flash_creator.create(requester(session), params, task);
    answer_started(session, result, std::move(task));
}

void DiskInterface::on_disk_add(const CPMDiskAddReq& request, Session& session)
{
    CPMDiskIdReply reply;
    const ErrorCode result =
        m_objects.add(requester(session), CryptoObjectKind::Disk, volume_device_name(request.device_name),
                      static_cast<char>(request.letter), true, reply.object_id);
    answer(session, result, reply);
}

ErrorCode DiskInterface::check_choice(const Session& session, const std::wstring& device)
{
    return !session.shown_volumes || session.shown_volumes->may_be_the_same(device) ? Error::Success : Error::NotFound;
}

void DiskInterface::on_volumes(const CPMVolumesReq&, Session& session)
{
    const ErrorCode result = check_task_slot(session);
    answer_started(session, result, result == Error::Success ? make_task<TaskGetVolumesInfo>(m_objects) : nullptr);
}

void DiskInterface::on_disk_info_by_device_name(const CPMDiskInfoByDeviceNameReq& request, Session& session)
{
    answer_stored_info(session, request.device_name, request.language);
}

void DiskInterface::on_disk_cert_list_by_device_name(const CPMDiskCertListByDeviceNameReq& request, Session& session)
{
    answer_stored_certs(session, request.device_name);
}

void DiskInterface::on_object_info_by_guid(const CPMObjectInfoByGuidReq& request, Session& session)
{
    ObjectInfoById by_id{0, request.language};
    const ErrorCode result = m_objects.find_id_by_guid(request.guid, by_id.object_id);
    if (result != Error::Success)
        return answer(session, result);
    on_info(by_id, session);
}

void DiskInterface::on_disk_list_deprecated(const CPMDiskListReqDeprecated& request, Session& session)
{
    answer_list<CPMDiskListReplyDeprecated>(session, request.language, request, to_disk_info);
}
