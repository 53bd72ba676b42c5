// ContainerPluginManager.h
// Everything that windows ask the service about containers. Each request answers Success, or the code of
// the failure with a text for the user; only then is `text` written. What a request is to fill stays as it
// was when it fails, lists excepted: they hold what came before the failure.
#pragma once

#include "client/objects/ObjectManager.h"
#include "plugins/container/requests/CreateContainerInfo.h"

#include <initializer_list>

class KeyContainerCertList;
class KeyContainerPassword;
struct CodeText;

class ContainerPluginManager final : public ObjectManager {
public:
    using CreateContainerInfo = ::CreateContainerInfo;

    // The program's only one. Threads may share it.
    static ContainerPluginManager* instance();

    // Languages are numbers of QLocale. A file need not be in the service's list.
    ErrorCode getCryptoContainerInfo(uint16_t language, const QString& path, ObjectFullInfo& info, QString& text);
    ErrorCode getCryptoContainerInfo(uint16_t language, uint32_t id, ObjectFullInfo& info, QString& text, bool flag = false);
    ErrorCode getContainerList(uint16_t language, QList<ObjectFullInfo>& list, QString& text, bool flag = false);
    ErrorCode getContainerCertList(const QString& path, QList<ObjectCertInfo>& list, QString& text);
    ErrorCode getContainerCertList(uint32_t id, QList<ObjectCertInfo>& list, QString& text);

    ErrorCode addContainer(char letter, const QString& path, uint32_t& id, bool auto_mount, QString& text);
    ErrorCode editContainer(uint32_t id, const QString& path, QString& text); // tells where its file is now
    ErrorCode removeContainerFromList(uint32_t id, QString& text);
    ErrorCode setContainerAutoMount(uint32_t id, bool auto_mount, QString& text);
    ErrorCode setContainerUserScripts(uint32_t id, const ObjectFullInfo::UserScripts& scripts, QString& text);

    // These start a task of the service, which getStateProgress and getTaskState follow.
    ErrorCode createContainer(const CreateContainerInfo& info, uint32_t& id, QString& text);
    ErrorCode mountWithServerCert(uint32_t id, char letter, QString& text, bool flag = false);
    ErrorCode mountByKeyMaterial(uint32_t id, char letter, const KeyMaterial& key, QString& text, bool flag = false);
    ErrorCode unmountContainer(uint32_t id, bool force, QString& text, bool flag = false);
    ErrorCode removeContainerFromDisk(uint32_t id, QString& text);
    ErrorCode removeAndDestroyContainer(uint32_t id, uint16_t algorithm, QString& text);

    // `certificates` get access, and of the present ones only `kept` do not lose it. An empty password takes
    // the password protection away. NothingAvailable when the service cannot open the key: the program then
    // protects it anew itself, with the two requests below.
    ErrorCode changeProtection(uint32_t id, const CertList& certificates, const std::list<CertID>& kept, bool change_password,
                               const QString& password, QString& text);
    ErrorCode getContainerKeyContainers(uint32_t id, KeyContainerCertList& certificates, KeyContainerPassword& password,
                                        QString& text, bool flag = false);
    ErrorCode setContainerKeyContainers(uint32_t id, const KeyContainerCertList& certificates,
                                        const KeyContainerPassword& password, QString& text);

private:
    ContainerPluginManager() = default;
    ~ContainerPluginManager() = default;

    using CodeTexts = std::initializer_list<CodeText>;
    ErrorCode order(const CPMessage& request, CodeTexts texts, QString& text, bool flag = false);
    ErrorCode startTask(TaskKind kind, const CPMessage& request, CodeTexts texts, QString& text, bool flag = false);
    ErrorCode describe(const CPMessage& request, CodeTexts texts, ObjectFullInfo& info, QString& text, bool flag);
    ErrorCode listCertificates(const CPMessage& request, CodeTexts texts, QList<ObjectCertInfo>& list, QString& text);

    void getTaskErrorText(uint16_t code, QString& text) override;
};
