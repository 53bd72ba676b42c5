#include "service/tasks/CsrvTaskController.h"

void CsrvTaskController::begin_stage(uint64_t size, const std::wstring& name)
{
    TaskController::begin_stage(size, name);
    m_done = 0;
    m_progress.start(static_cast<int64_t>(size));
}

void CsrvTaskController::add_progress(uint64_t count)
{
    TaskController::add_progress(count);
    m_done += count;
    m_progress.set_position(static_cast<int64_t>(m_done));
}
