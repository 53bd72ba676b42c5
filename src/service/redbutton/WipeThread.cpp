#include "service/redbutton/WipeThread.h"

#include "common/paths/DirectoryWalker.h"
#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/PartitionWiper.h"
#include "storage/wiping/TreeWiper.h"

namespace {

// Nobody watches, but a wipe can be cut short. Read-only files are destroyed like all others.
class Unwatched final : public TaskController {
public:
    explicit Unwatched(const TaskProgress& progress) : m_progress(progress) {}

    bool is_cancelled() const override { return !m_progress.is_running(); }
    void begin_stage(uint64_t, const std::wstring&) override {}
    void add_progress(uint64_t) override {}
    void set_answer(int) override {}
    ErrorCode ask(const TaskQuestion&, int& answer) override
    {
        answer = TaskQuestion::Delete;
        return Error::Success;
    }

private:
    const TaskProgress& m_progress;
};

class TreeWipeItemProc final : public DirectoryWalker::ItemProc {
public:
    TreeWipeItemProc(const TreeWiper& wiper, TaskController& controller) : m_wiper(wiper), m_controller(controller) {}

    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW&) override
    {
        return m_controller.is_cancelled() ? Error::Cancelled : m_wiper.wipe_item(path, &m_controller);
    }

private:
    const TreeWiper& m_wiper;
    TaskController& m_controller;
};

void wipe(const WipeTarget& target, const WipeAlgorithm& algorithm, TaskController& controller)
{
    switch (target.kind) {
    case WipeTarget::File:
        FileWipeBackend(target.path).make_writable();
        FileWiper(algorithm).wipe(target.path, &controller);
        break;
    case WipeTarget::Partition:
        PartitionWiper(algorithm).wipe(target.path, &controller);
        break;
    case WipeTarget::Tree: {
        const TreeWiper wiper(algorithm);
        TreeWipeItemProc wipe_item(wiper, controller);
        DirectoryWalker(nullptr, &wipe_item, DirectoryWalker::OnFailure::GoOn).walk(target.path);
        break;
    }
    }
}

}

void WipeThread::run()
{
    ErrorCode error = Error::Success;
    const auto algorithm = WipeAlgorithm::create(m_algorithm, error);
    if (!algorithm)
        return progress().fail(error);
    Unwatched controller(progress());
    for (const WipeTarget& target : m_targets) {
        if (controller.is_cancelled())
            return;
        wipe(target, *algorithm, controller);
    }
}
