#include "plugins/container/requests/ContainerPluginManager.h"

#include "gui/passwords/ToPassword.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"

namespace {

ObjectRequests requests_about_containers()
{
    using namespace MessageType;
    return {
        .list = {ContainerListReq, ContainerErrors::listing},
        .info = {ContainerInfoReq, ContainerErrors::info_of_object},
        .certificates = {ContainerCertListReq, ContainerErrors::certificates_of_object},
        .scripts = {ContainerSetScriptsReq, ContainerErrors::setting_scripts},
        .mount_with_server_cert = {ContainerMountByComputerCertsReq, ContainerErrors::mounting_by_service},
        .mount_by_key_material = {ContainerMountByKeyMaterialReq, ContainerErrors::mounting_by_key},
        .unmount = {ContainerUnmountReq, ContainerErrors::unmounting},
        .remove_from_list = {ContainerRemoveFromListReq, ContainerErrors::forgetting},
        .remove = {ContainerRemoveFromDiskReq, ContainerErrors::removing},
        .remove_and_destroy = {ContainerRemoveAndDestroyReq, ContainerErrors::removing},
        .change_protection = {ContainerChangeProtectionReq, ContainerErrors::changing_protection},
        .set_key_containers = {ContainerSetKeyContainersReq, ContainerErrors::setting_key_containers},
        .get_key_containers = {ContainerKeyContainersReq, ContainerErrors::getting_key_containers},
        .key_containers_reply = ContainerKeyContainersResp,
        .create_task = ContainerErrors::create_task,
        .open_task = ContainerErrors::open_task,
        .close_task = ContainerErrors::close_task,
        .remove_task = ContainerErrors::remove_task,
    };
}

}

ContainerPluginManager::ContainerPluginManager() : ObjectManager(requests_about_containers()) {}

ContainerPluginManager* ContainerPluginManager::instance()
{
    static ContainerPluginManager manager;
    return &manager;
}

ErrorCode ContainerPluginManager::getCryptoContainerInfo(uint16_t language, const QString& path, ObjectFullInfo& info,
                                                         QString& text)
{
    return describe(CPMFileContainerInfoReq(path.toStdWString(), language), ContainerErrors::info_of_file, info, text);
}

ErrorCode ContainerPluginManager::getContainerCertList(const QString& path, QList<ObjectCertInfo>& list, QString& text)
{
    const CPMFileContainerCertListReq request(path.toStdWString()); // the reply has no texts that need a language
    return listCertificates(request, ContainerErrors::certificates_of_file, list, text);
}

ErrorCode ContainerPluginManager::addContainer(char letter, const QString& path, uint32_t& id, bool auto_mount, QString& text)
{
    CPMContainerIdReply reply;
    const CPMContainerAddReq request(path.toStdWString(), auto_mount, uint8_t(letter));
    const ErrorCode result = sendRequest(request, reply, ContainerErrors::adding, text);
    if (result == Error::Success)
        id = reply.object_id;
    return result;
}

ErrorCode ContainerPluginManager::editContainer(uint32_t id, const QString& path, QString& text)
{
    return order(CPMContainerSetFilenameReq(id, path.toStdWString()), ContainerErrors::editing, text);
}

ErrorCode ContainerPluginManager::setContainerAutoMount(uint32_t id, bool auto_mount, QString& text)
{
    return order(CPMContainerAutoMountReq(id, auto_mount), ContainerErrors::setting_auto_mount, text);
}

ErrorCode ContainerPluginManager::createContainer(const CreateContainerInfo& info, uint32_t& id, QString& text)
{
    CPMContainerCreateReq request;
    request.path = info.path.toStdWString();
    request.volume_label = info.label.toStdWString();
    request.description = info.description.toStdWString();
    request.algorithm_id = uint16_t(info.algorithm);
    request.data_size = info.size;
    request.letter = uint8_t(info.letter);
    request.auto_mount = info.autoMount;
    request.password = toPassword(info.password);
    request.certificates = info.certificates;
    request.key_bytes = info.random;

    CPMContainerIdReply reply;
    const ErrorCode result = sendRequest(request, reply, ContainerErrors::creating, text);
    if (result != Error::Success)
        return result;
    id = reply.object_id;
    m_task_kind = CreateTask;
    return Error::Success;
}
