// TaskManager.h
// The one task of a client's session, kept after its end until the next one replaces it, and the
// answers to requests about it. Used on the session's thread only.
#pragma once

#include "service/Session.h"
#include "service/tasks/Task.h"

class TaskManager final : public Resource {
public:
    ~TaskManager() override { cancel_task(); }

    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override;

    bool can_start_task() const { return !m_task || m_task->stages().state() != TaskProgressState::Running; }
    void start_task(std::shared_ptr<Task> task); // does nothing while another one runs
    void cancel_task();

private:
    void on_progress(const CPMTaskProgressReq& request, Session& session);
    void on_cancel(const CPMTaskCancelReq& request, Session& session);
    void on_task(const CPMTaskReq& request, Session& session);

    std::shared_ptr<Task> m_task;
};
