#include "service/tasks/Task.h"

#include "common/results/ErrorCodeException.h"

#include <stdexcept>

void Task::start()
{
    m_begun = true;
    try {
        const MutexLock lock(m_lock);
        m_stages.start();
        m_thread.start([this] { work(); });
    } catch (const std::runtime_error&) {
        m_stages.cancel();
        abandon(Error::Cancelled); // may take locks that come before the task's own
        throw;
    }
}

void Task::work()
{
    try {
        run();
    } catch (...) {
        const ErrorCode error = error_code_of_current_exception();
        m_stages.fail(error);
        abandon(error);
    }
    if (m_stages.state() == TaskProgressState::Running)
        m_stages.finish();
}

void Task::wait_for_thread(bool cancel)
{
    const MutexLock lock(m_lock);
    // What failed by itself keeps its error while the work is still putting things right.
    if (cancel && m_stages.state() != TaskProgressState::Failed && m_thread.is_running())
        m_stages.cancel();
    m_thread.join();
}

void Task::join()
{
    wait_for_thread(false);
}

void Task::cancel()
{
    wait_for_thread(true);
}

void Task::end()
{
    cancel();
    if (!m_begun)
        abandon(Error::Cancelled);
}
