#include "plugins/disk/requests/DiskPluginManager.h"

#include "gui/passwords/ToPassword.h"
#include "plugins/disk/requests/DiskErrorTexts.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/SessionMessages.h"

namespace {

ObjectRequests requests_about_disks()
{
    using namespace MessageType;
    return {
        .list = {DiskListReq, DiskErrors::listing},
        .info = {DiskInfoReq, DiskErrors::info},
        .certificates = {DiskCertListReq, DiskErrors::certificates_of_object},
        .scripts = {DiskSetScriptsReq, DiskErrors::setting_scripts},
        .mount_with_server_cert = {DiskMountByComputerCertsReq, DiskErrors::mounting_by_service},
        .mount_by_key_material = {DiskMountByKeyMaterialReq, DiskErrors::mounting_by_key},
        .unmount = {DiskUnmountReq, DiskErrors::unmounting},
        .remove_from_list = {DiskRemoveFromListReq, DiskErrors::forgetting},
        .remove = {DiskRemoveReq, DiskErrors::removing},
        .remove_and_destroy = {DiskRemoveAndDestroyReq, DiskErrors::destroying},
        .change_protection = {DiskChangeProtectionReq, DiskErrors::changing_protection},
        .set_key_containers = {DiskSetKeyContainersReq, DiskErrors::setting_key_containers},
        .get_key_containers = {DiskKeyContainersReq, DiskErrors::getting_key_containers},
        .key_containers_reply = DiskKeyContainersResp,
        .create_task = DiskErrors::create_task,
        .open_task = DiskErrors::open_task,
        .close_task = DiskErrors::close_task,
        .remove_task = DiskErrors::remove_task,
    };
}

void describe_protection(const NewObjectInfo& info, NewKeyProtection& protection)
{
    protection.password = toPassword(info.password);
    protection.certificates = info.certificates;
    protection.key_bytes = info.random;
}

}

DiskPluginManager::DiskPluginManager() : ObjectManager(requests_about_disks()) {}

DiskPluginManager* DiskPluginManager::instance()
{
    static DiskPluginManager manager;
    return &manager;
}

ErrorCode DiskPluginManager::startGetVolumesTask(QString& text)
{
    return order(CPMVolumesReq(), DiskErrors::looking_for_volumes, text);
}

ErrorCode DiskPluginManager::getGetVolumesTaskResult(std::vector<VolumeInfo>& volumes, QString& text)
{
    CPMVolumesReply reply;
    const ErrorCode result = sendRequest(CPMTaskReq(CPMVolumesReq()), reply, DiskErrors::getting_volumes, text);
    if (result == Error::Success)
        volumes = reply.volumes;
    return result;
}

ErrorCode DiskPluginManager::getDiskInfoByDeviceName(uint16_t language, const QString& device, ObjectFullInfo& info, QString& text)
{
    return describe(CPMDiskInfoByDeviceNameReq(device.toStdWString(), language), DiskErrors::info, info, text);
}

ErrorCode DiskPluginManager::getDiskCertList(const QString& device, QList<ObjectCertInfo>& list, QString& text)
{
    return listCertificates(CPMDiskCertListByDeviceNameReq(device.toStdWString()), DiskErrors::certificates_of_device, list, text);
}

ErrorCode DiskPluginManager::addDisk(const QString& device, char letter, uint32_t& id, QString& text)
{
    CPMDiskIdReply reply;
    const ErrorCode result =
        sendRequest(CPMDiskAddReq(device.toStdWString(), uint8_t(letter)), reply, DiskErrors::adding, text);
    if (result == Error::Success)
        id = reply.object_id;
    return result;
}

ErrorCode DiskPluginManager::createDisk(const DiskCreateInfo& info, uint32_t& id, QString& text)
{
    CPMDiskCreateReq request;
    request.kind = uint8_t(info.objectType);
    request.device_name = info.volumeName.toStdWString();
    request.description = info.description.toStdWString();
    request.volume_label = info.label.toStdWString();
    request.algorithm_id = uint16_t(info.algorithm);
    request.letter = uint8_t(info.letter);
    request.create_mode = info.mode;
    describe_protection(info, request);

    m_creation_letter = info.letter;
    CPMDiskIdReply reply;
    const ErrorCode result = sendRequest(request, reply, DiskErrors::creating, text);
    if (result != Error::Success)
        return result;
    id = reply.object_id;
    m_task_kind = CreateTask;
    return Error::Success;
}

ErrorCode DiskPluginManager::createFlash(const FlashCreateInfo& info, QString& text)
{
    CPMFlashCreateReq request;
    request.device_name = info.volumeName.toStdWString();
    request.algorithm_id = uint16_t(info.algorithm);
    request.letter = uint8_t(info.letter);
    describe_protection(info, request);

    m_creation_letter = info.letter;
    return startTask(CreateTask, request, DiskErrors::creating_flash, text);
}

// A disk that others use is named by its letter.
void DiskPluginManager::getTaskErrorText(uint16_t code, QString& text)
{
    ObjectManager::getTaskErrorText(code, text);
    if (m_task_kind == CreateTask && code == Error::Busy) {
        const char letter = m_creation_letter;
        text = text.arg(letter ? QString(QLatin1Char(letter)) : QString());
    }
}
