// CsrvTaskController.h
// Shows a wipe's progress as that of a task's stage, and stops the wipe when the task is cancelled.
#pragma once

#include "common/threads/TaskController.h"
#include "service/tasks/TaskProgress.h"

class CsrvTaskController final : public TaskController {
public:
    explicit CsrvTaskController(TaskProgress& progress) : m_progress(progress) {}

    bool is_cancelled() const override { return !m_progress.is_running(); }
    void begin_stage(uint64_t size, const std::wstring& name) override;
    void add_progress(uint64_t count) override;

    // Nobody is there to answer.
    void set_answer(int) override {}
    ErrorCode ask(const TaskQuestion&, int&) override { return Error::Failure; }

private:
    TaskProgress& m_progress;
    uint64_t m_done = 0;
};
