// WipeThread.h
// Destroys a list of files, folders and partitions, one after another, with the rights of the thread
// that starts it. A target that cannot be wiped does not keep the others, and what is in use for a moment gets its second
// chance when all others are through. Nobody is asked anything.
#pragma once

#include "common/users/UserThread.h"
#include "common/users/UserToken.h"
#include "storage/wiping/WipeAlgorithm.h"

#include <memory>
#include <string>
#include <vector>

struct WipeTarget {
    enum Kind : uint32_t { File = 0, Partition = 1, Tree = 2 };

    std::wstring path;
    uint32_t kind = File;
    std::shared_ptr<const UserToken> owner = nullptr; // with whose rights; the thread's own without
    std::wstring volume = {}; // a partition's \\?\Volume{...}\, since another drive can get the path that it had
    // Asked just before, for a path that somebody else may have lead elsewhere: the same one without links. Empty when it
    // must not be wiped.
    std::wstring (*without_links)(const std::wstring& path) = nullptr;
};

class WipeThread {
public:
    explicit WipeThread(std::vector<WipeTarget> targets) : m_targets(std::move(targets)) {}
    ~WipeThread() { m_controller.cancel(); } // cuts a running wipe short

    void start(); // once; raises std::runtime_error when the wipe could not begin
    bool is_running() const { return m_thread.is_running(); }

private:
    // Read-only files are destroyed like all others.
    class Unwatched final : public TaskController {
        void set_answer(int) override {}
        ErrorCode ask(const TaskQuestion& question, int& answer) override;
    };

    void run();
    bool wipe(const WipeTarget& target, const WipeAlgorithm& algorithm, bool is_patient); // false when it may be tried again

    const std::vector<WipeTarget> m_targets;
    Unwatched m_controller;
    UserThread m_thread; // the last: it uses the others
};
