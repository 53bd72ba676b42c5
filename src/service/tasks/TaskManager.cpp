#include "service/tasks/TaskManager.h"

#include "protocol/messages/BaseMessages.h"

#include <algorithm>

void TaskManager::register_handlers(CPMessageDispatcher<Session>& dispatcher)
{
    dispatcher.add_handler(&TaskManager::on_progress, *this);
    dispatcher.add_handler(&TaskManager::on_cancel, *this);
    dispatcher.add_handler(&TaskManager::on_task, *this);
}

void TaskManager::start_task(std::shared_ptr<Task> task)
{
    if (!can_start_task())
        return;
    m_task = std::move(task);
    m_task->start();
}

void TaskManager::cancel_task()
{
    if (m_task)
        m_task->cancel();
    m_task.reset();
}

void TaskManager::on_progress(const CPMTaskProgressReq&, Session& session)
{
    if (!m_task)
        return session.send(CPMErrorReply(Error::NotFound));
    const TaskStageProgress& stages = m_task->stages();
    // Once it is told of a failure the client may go on with the object: what the work still has to put right
    // comes first.
    const TaskProgressState state = stages.state();
    if (state != TaskProgressState::Running)
        m_task->join();
    const TaskProgress::Values values = stages.progress().values();
    CPMTaskProgressReply reply;
    reply.state = static_cast<uint8_t>(state);
    reply.stage_count = stages.stage_count();
    reply.current_stage = stages.current_stage();
    reply.stage_total = values.total;
    reply.stage_position = std::min(values.position, values.total); // clients divide by the total
    reply.error = values.error;
    session.send(reply);
}

void TaskManager::on_cancel(const CPMTaskCancelReq&, Session& session)
{
    if (!m_task)
        return session.send(CPMErrorReply(Error::NotFound));
    m_task->cancel();
    session.send(CPMSuccessReply());
}

void TaskManager::on_task(const CPMTaskReq& request, Session& session)
{
    Task::CpInterface* result = m_task ? m_task->cp_interface() : nullptr;
    if (!result)
        return session.send(CPMErrorReply(Error::NotFound));
    result->make_reply(request, session);
}
