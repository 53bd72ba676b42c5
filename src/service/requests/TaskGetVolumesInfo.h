// TaskGetVolumesInfo.h
// Lists the computer's volumes for a client, which fetches the result from the task when that is done.
#pragma once

#include "service/tasks/Task.h"
#include "storage/volumes/VolumeRecord.h"

class CryptoObjectManager;
class ShownVolumes;
struct VolumeInfo;

class TaskGetVolumesInfo final : public Task {
public:
    explicit TaskGetVolumesInfo(const CryptoObjectManager& disks) : Task(1), m_disks(disks) {}

    CpInterface* cp_interface() override { return &m_result; }

private:
    class CpInterfaceGetVolumesInfo final : public CpInterface {
    public:
        explicit CpInterfaceGetVolumesInfo(const TaskGetVolumesInfo& task) : m_task(task) {}
        void make_reply(const CPMTaskReq& request, Session& session) override;

    private:
        const TaskGetVolumesInfo& m_task;
    };

    void run() override;
    // False for one to leave out.
    bool describe(const VolumeRecord& record, VolumeInfo& volume, ShownVolumes& shown) const;

    const CryptoObjectManager& m_disks;
    CpInterfaceGetVolumesInfo m_result{*this};
    std::vector<VolumeRecord> m_volumes; // written by the run, read after its end
};
