#include "service/tasks/TaskProgress.h"

void TaskProgress::start(int64_t total)
{
    const std::lock_guard lock(m_lock);
    // A cancel that came between two stages holds for the next one.
    if (m_values.state == TaskProgressState::Cancelled)
        return;
    m_values = {TaskProgressState::Running, total, 0, Error::Success};
}

void TaskProgress::set_position(int64_t position)
{
    const std::lock_guard lock(m_lock);
    m_values.position = m_values.position >= m_values.total ? m_values.total : position;
}

void TaskProgress::complete()
{
    const std::lock_guard lock(m_lock);
    if (m_values.state == TaskProgressState::Cancelled)
        return; // it came too late for this stage, but not for the task
    m_values.position = m_values.total;
    end(TaskProgressState::Done, Error::Success);
}

void TaskProgress::cancel()
{
    const std::lock_guard lock(m_lock);
    end(TaskProgressState::Cancelled, Error::Cancelled);
}

void TaskProgress::overrule_cancel()
{
    const std::lock_guard lock(m_lock);
    if (m_values.state != TaskProgressState::Cancelled)
        return;
    m_values.state = TaskProgressState::Running;
    m_values.error = Error::Success;
}

void TaskProgress::fail(ErrorCode error)
{
    const std::lock_guard lock(m_lock);
    end(TaskProgressState::Failed, error);
}

void TaskProgress::end(TaskProgressState state, ErrorCode error)
{
    m_values.state = state;
    m_values.error = error;
    if (m_observer)
        m_observer->on_progress_changed(state);
}

TaskProgress::Values TaskProgress::values() const
{
    const std::lock_guard lock(m_lock);
    return m_values;
}

void TaskStageProgress::start()
{
    m_current_stage = 1;
    m_state = TaskProgressState::Running;
}

void TaskStageProgress::finish()
{
    m_current_stage = m_stage_count;
    m_state = TaskProgressState::Done;
}

bool TaskStageProgress::refuse_cancel()
{
    const std::lock_guard lock(m_cancel_lock);
    m_refuses_cancel = m_state != TaskProgressState::Cancelled;
    return m_refuses_cancel;
}

void TaskStageProgress::overrule_cancel()
{
    const std::lock_guard lock(m_cancel_lock);
    m_refuses_cancel = true;
    if (m_state == TaskProgressState::Cancelled)
        m_state = TaskProgressState::Running;
    m_progress.overrule_cancel();
}

void TaskStageProgress::cancel()
{
    const std::lock_guard lock(m_cancel_lock);
    if (m_refuses_cancel)
        return;
    m_state = TaskProgressState::Cancelled;
    m_progress.cancel();
}

void TaskStageProgress::fail(ErrorCode error)
{
    m_state = TaskProgressState::Failed;
    m_progress.fail(error);
}

void TaskStageProgress::on_progress_changed(TaskProgressState state)
{
    switch (state) {
    case TaskProgressState::Done:
        if (m_current_stage < m_stage_count)
            ++m_current_stage;
        break;
    case TaskProgressState::Cancelled:
    case TaskProgressState::Failed:
        m_state = state;
        break;
    default:
        break;
    }
}
