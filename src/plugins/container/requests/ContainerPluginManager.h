// ContainerPluginManager.h
// What windows ask the service about containers and not about disks, and what the requests that both share are
// called for containers.
#pragma once

#include "client/objects/ObjectManager.h"
#include "plugins/container/requests/CreateContainerInfo.h"

class ContainerPluginManager final : public ObjectManager {
public:
    using CreateContainerInfo = ::CreateContainerInfo;

    // The program's only one. Threads may share it.
    static ContainerPluginManager* instance();

    // Of a file that need not be in the service's list.
    ErrorCode getCryptoContainerInfo(uint16_t language, const QString& path, ObjectFullInfo& info, QString& text);
    ErrorCode getContainerCertList(const QString& path, QList<ObjectCertInfo>& list, QString& text);

    ErrorCode addContainer(char letter, const QString& path, uint32_t& id, bool auto_mount, QString& text);
    ErrorCode editContainer(uint32_t id, const QString& path, QString& text); // tells where its file is now
    ErrorCode setContainerAutoMount(uint32_t id, bool auto_mount, QString& text);

    ErrorCode createContainer(const CreateContainerInfo& info, uint32_t& id, QString& text); // a task of the service

private:
    ContainerPluginManager();
    ~ContainerPluginManager() = default;
};
