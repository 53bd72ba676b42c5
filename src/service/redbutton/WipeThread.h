// WipeThread.h
// Destroys a list of files, folders and partitions, one after another, with the rights of the thread
// that starts it. A target that cannot be wiped does not keep the others.
#pragma once

#include "common/users/UserIdentity.h"
#include "service/tasks/Task.h"
#include "storage/wiping/WipeAlgorithm.h"

#include <string>
#include <vector>

struct WipeTarget {
    enum Kind : uint32_t { File = 0, Partition = 1, Tree = 2 };

    std::wstring path;
    uint32_t kind = File;
};

// Made with make_task; letting go of a running one cuts the wipe short.
class WipeThread final : public Task {
public:
    WipeThread(const UserIdentity& user, WipeAlgorithmId algorithm, std::vector<WipeTarget> targets)
        : Task(1), m_user(user), m_algorithm(algorithm), m_targets(std::move(targets))
    {
    }

    bool is_running() const { return stages().state() == TaskProgressState::Running; }
    const UserIdentity& user() const { return m_user; }

private:
    void run() override;

    const UserIdentity m_user;
    const WipeAlgorithmId m_algorithm;
    const std::vector<WipeTarget> m_targets;
};
