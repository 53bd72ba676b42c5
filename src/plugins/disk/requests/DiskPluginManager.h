// DiskPluginManager.h
// What windows ask the service about disks and not about containers, and what the requests that both share are
// called for disks.
#pragma once

#include "client/objects/ObjectManager.h"
#include "plugins/disk/requests/DiskCreateInfo.h"

class DiskPluginManager final : public ObjectManager {
public:
    using DiskCreateInfo = ::DiskCreateInfo;
    using FlashCreateInfo = ::FlashCreateInfo;

    // The program's only one. Threads may share it.
    static DiskPluginManager* instance();

    // The service looks for all volumes of the computer, which is a task; then it can tell them.
    ErrorCode startGetVolumesTask(QString& text);
    ErrorCode getGetVolumesTaskResult(std::vector<VolumeInfo>& volumes, QString& text);

    // Of a disk that need not be in the service's list.
    ErrorCode getDiskInfoByDeviceName(uint16_t language, const QString& device, ObjectFullInfo& info, QString& text);
    ErrorCode getDiskCertList(const QString& device, QList<ObjectCertInfo>& list, QString& text);

    ErrorCode addDisk(const QString& device, char letter, uint32_t& id, QString& text);

    // Tasks of the service.
    ErrorCode createDisk(const DiskCreateInfo& info, uint32_t& id, QString& text);
    ErrorCode createFlash(const FlashCreateInfo& info, QString& text);

private:
    DiskPluginManager();
    ~DiskPluginManager() = default;

    void getTaskErrorText(uint16_t code, QString& text) override;

    std::atomic<char> m_creation_letter = 0; // of the disk that was ordered last; 0 for none
};
