#include "plugins/container/requests/ContainerPluginManager.h"

#include "gui/passwords/ToPassword.h"
#include "plugins/container/requests/ContainerErrorTexts.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/requests/Pages.h"

namespace {

constexpr uint32_t containers_per_page = 16;

}

ContainerPluginManager* ContainerPluginManager::instance()
{
    static ContainerPluginManager manager;
    return &manager;
}

ErrorCode ContainerPluginManager::order(const CPMessage& request, CodeTexts texts, QString& text, bool flag)
{
    CPMSuccessReply reply;
    return sendRequest(request, reply, ManagerErrorExpounder(texts), text, flag);
}

ErrorCode ContainerPluginManager::startTask(TaskKind kind, const CPMessage& request, CodeTexts texts, QString& text, bool flag)
{
    const ErrorCode result = order(request, texts, text, flag);
    if (result == Error::Success)
        m_task_kind = kind;
    return result;
}

ErrorCode ContainerPluginManager::describe(const CPMessage& request, CodeTexts texts, ObjectFullInfo& info, QString& text,
                                           bool flag)
{
    CPMCryptoObjectInfoReply reply;
    const ErrorCode result = sendRequest(request, reply, ManagerErrorExpounder(texts), text, flag);
    if (result == Error::Success)
        convertObjectInfo(reply.info, info);
    return result;
}

ErrorCode ContainerPluginManager::listCertificates(const CPMessage& request, CodeTexts texts, QList<ObjectCertInfo>& list,
                                                   QString& text)
{
    list.clear();
    CPMCryptoObjectCertListReply reply;
    const ErrorCode result = sendRequest(request, reply, ManagerErrorExpounder(texts), text);
    if (result == Error::Success)
        toObjectCertInfoList(reply.entries, list);
    return result;
}

ErrorCode ContainerPluginManager::getCryptoContainerInfo(uint16_t language, const QString& path, ObjectFullInfo& info,
                                                         QString& text)
{
    return describe(CPMFileContainerInfoReq(path.toStdWString(), language), ContainerErrors::info_of_file, info, text, false);
}

ErrorCode ContainerPluginManager::getCryptoContainerInfo(uint16_t language, uint32_t id, ObjectFullInfo& info, QString& text,
                                                         bool flag)
{
    return describe(CPMContainerInfoReq(id, language), ContainerErrors::info_of_object, info, text, flag);
}

ErrorCode ContainerPluginManager::getContainerList(uint16_t language, QList<ObjectFullInfo>& list, QString& text, bool flag)
{
    list.clear();
    CPMContainerListReq request;
    request.language = language;
    const ManagerErrorExpounder expounder(ContainerErrors::listing);
    const auto ask = [&](const CPMessage& page_request, CPMessage& page) {
        return sendRequest(page_request, page, expounder, text, flag);
    };
    const auto take = [&list](const CPMCryptoObjectListReply& page) {
        for (const CPCryptoObjectInfo& item : page.items) {
            list.append(ObjectFullInfo());
            convertObjectInfo(item, list.back());
        }
        return page.items.size();
    };
    return read_pages<CPMCryptoObjectListReply>(request, containers_per_page, ask, take);
}

ErrorCode ContainerPluginManager::getContainerCertList(const QString& path, QList<ObjectCertInfo>& list, QString& text)
{
    const CPMFileContainerCertListReq request(path.toStdWString()); // the reply has no texts that need a language
    return listCertificates(request, ContainerErrors::certificates_of_file, list, text);
}

ErrorCode ContainerPluginManager::getContainerCertList(uint32_t id, QList<ObjectCertInfo>& list, QString& text)
{
    return listCertificates(CPMContainerCertListReq(id), ContainerErrors::certificates_of_object, list, text);
}

ErrorCode ContainerPluginManager::addContainer(char letter, const QString& path, uint32_t& id, bool auto_mount, QString& text)
{
    CPMContainerIdReply reply;
    const CPMContainerAddReq request(path.toStdWString(), auto_mount, uint8_t(letter));
    const ErrorCode result = sendRequest(request, reply, ManagerErrorExpounder(ContainerErrors::adding), text);
    if (result == Error::Success)
        id = reply.object_id;
    return result;
}

ErrorCode ContainerPluginManager::editContainer(uint32_t id, const QString& path, QString& text)
{
    return order(CPMContainerSetFilenameReq(id, path.toStdWString()), ContainerErrors::editing, text);
}

ErrorCode ContainerPluginManager::removeContainerFromList(uint32_t id, QString& text)
{
    return order(CPMContainerRemoveFromListReq(id), ContainerErrors::forgetting, text);
}

ErrorCode ContainerPluginManager::setContainerAutoMount(uint32_t id, bool auto_mount, QString& text)
{
    return order(CPMContainerAutoMountReq(id, auto_mount), ContainerErrors::setting_auto_mount, text);
}

ErrorCode ContainerPluginManager::setContainerUserScripts(uint32_t id, const ObjectFullInfo::UserScripts& scripts, QString& text)
{
    const CPMContainerSetScriptsReq request(id, scripts.afterOpen.toStdWString(), scripts.beforeClose.toStdWString());
    return order(request, ContainerErrors::setting_scripts, text);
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
    const ErrorCode result = sendRequest(request, reply, ManagerErrorExpounder(ContainerErrors::creating), text);
    if (result != Error::Success)
        return result;
    id = reply.object_id;
    m_task_kind = CreateTask;
    return Error::Success;
}

ErrorCode ContainerPluginManager::mountWithServerCert(uint32_t id, char letter, QString& text, bool flag)
{
    const CPMContainerMountByComputerCertsReq request(id, uint8_t(letter));
    return startTask(OpenTask, request, ContainerErrors::mounting_by_service, text, flag);
}

ErrorCode ContainerPluginManager::mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& text, bool flag)
{
    const CPMContainerMountByKeyMaterialReq request(id, uint8_t(letter), key);
    return startTask(OpenTask, request, ContainerErrors::mounting_by_key, text, flag);
}

ErrorCode ContainerPluginManager::unmountContainer(uint32_t id, bool force, QString& text, bool flag)
{
    return startTask(CloseTask, CPMContainerUnmountReq(id, force), ContainerErrors::unmounting, text, flag);
}

ErrorCode ContainerPluginManager::removeContainerFromDisk(uint32_t id, QString& text)
{
    return startTask(RemoveTask, CPMContainerRemoveFromDiskReq(id), ContainerErrors::removing, text);
}

ErrorCode ContainerPluginManager::removeAndDestroyContainer(uint32_t id, uint16_t algorithm, QString& text)
{
    return startTask(RemoveTask, CPMContainerRemoveAndDestroyReq(id, algorithm), ContainerErrors::removing, text);
}

ErrorCode ContainerPluginManager::changeProtection(uint32_t id, const CertList& certificates, const std::list<CertID>& kept,
                                                   bool change_password, const QString& password, QString& text)
{
    const CPMContainerChangeProtectionReq request(id, change_password, toPassword(password), kept, certificates);
    return order(request, ContainerErrors::changing_protection, text);
}

ErrorCode ContainerPluginManager::getContainerKeyContainers(uint32_t id, KeyContainerCertList& certificates,
                                                            KeyContainerPassword& password, QString& text, bool flag)
{
    CPMContainerKeyContainersResp reply;
    const ManagerErrorExpounder expounder(ContainerErrors::getting_key_containers);
    const ErrorCode result = sendRequest(CPMContainerKeyContainersReq(id), reply, expounder, text, flag);
    if (result == Error::Success) {
        certificates = reply.certs;
        password = reply.password;
    }
    return result;
}

ErrorCode ContainerPluginManager::setContainerKeyContainers(uint32_t id, const KeyContainerCertList& certificates,
                                                            const KeyContainerPassword& password, QString& text)
{
    return order(CPMContainerSetKeyContainersReq(id, password, certificates), ContainerErrors::setting_key_containers, text);
}

void ContainerPluginManager::getTaskErrorText(uint16_t code, QString& text)
{
    switch (m_task_kind) {
    case OpenTask: text = errorText(ContainerErrors::open_task, code); break;
    case CloseTask: text = errorText(ContainerErrors::close_task, code); break;
    case RemoveTask: text = errorText(ContainerErrors::remove_task, code); break;
    default: text = errorText(ContainerErrors::create_task, code);
    }
}
