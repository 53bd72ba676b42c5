#include "service/tasks/Task.h"

#include "common/results/ErrorCodeException.h"
#include "common/users/UserToken.h"

#include <process.h>
#include <stdexcept>
#include <windows.h>

namespace {

bool still_runs(const ScopedHandle& thread)
{
    return WaitForSingleObject(thread.get(), 0) == WAIT_TIMEOUT;
}

}

void Task::start()
{
    m_begun = true;
    const char* const failure = start_thread();
    if (!failure)
        return;
    abandon(m_stages.progress().error()); // may take locks that come before the task's own
    throw std::runtime_error(failure);
}

const char* Task::start_thread()
{
    const MutexLock lock(m_lock);
    ScopedHandle token;
    if (open_thread_token(token) != Error::Success) {
        m_stages.cancel();
        return "OpenThreadToken() failed";
    }
    m_thread = ScopedHandle(reinterpret_cast<HANDLE>(
        _beginthreadex(nullptr, 0, &Task::thread_routine, this, CREATE_SUSPENDED, nullptr)));
    if (!m_thread) {
        m_stages.fail(Error::Failure);
        return "CreateThread() failed";
    }
    HANDLE thread = m_thread.get();
    if (token && !SetThreadToken(&thread, token.get())) {
        m_stages.cancel();
        m_has_token = false;
        ResumeThread(thread);
        WaitForSingleObject(thread, INFINITE);
        m_thread.close();
        return "SetThreadToken() failed";
    }
    m_stages.start();
    ResumeThread(thread);
    return nullptr;
}

unsigned __stdcall Task::thread_routine(void* task)
{
    static_cast<Task*>(task)->work();
    return 0;
}

void Task::work()
{
    if (!m_has_token)
        return;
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
    if (!m_thread)
        return;
    // What failed by itself keeps its error while the work is still putting things right.
    if (cancel && m_stages.state() != TaskProgressState::Failed && still_runs(m_thread))
        m_stages.cancel();
    WaitForSingleObject(m_thread.get(), INFINITE);
    m_thread.close();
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
