#include "service/tasks/Task.h"

#include "common/results/ErrorCodeException.h"

#include <process.h>
#include <stdexcept>
#include <windows.h>

namespace {

// Empty when the calling thread impersonates nobody.
ScopedHandle thread_token()
{
    HANDLE token = nullptr;
    if (!OpenThreadToken(GetCurrentThread(), TOKEN_ALL_ACCESS, TRUE, &token))
        return ScopedHandle();
    return ScopedHandle(token);
}

bool still_runs(const ScopedHandle& thread)
{
    return WaitForSingleObject(thread.get(), 0) == WAIT_TIMEOUT;
}

}

void Task::start()
{
    const MutexLock lock(m_lock);
    m_begun = true;
    const ScopedHandle token = thread_token();
    m_thread = ScopedHandle(reinterpret_cast<HANDLE>(
        _beginthreadex(nullptr, 0, &Task::thread_routine, this, CREATE_SUSPENDED, nullptr)));
    if (!m_thread) {
        m_stages.fail(Error::Failure);
        abandon(Error::Failure);
        throw std::runtime_error("CreateThread() failed");
    }
    HANDLE thread = m_thread.get();
    if (token && !SetThreadToken(&thread, token.get())) {
        m_stages.cancel();
        m_has_token = false;
        ResumeThread(thread);
        WaitForSingleObject(thread, INFINITE);
        m_thread.close();
        abandon(Error::Cancelled);
        throw std::runtime_error("SetThreadToken() failed");
    }
    m_stages.start();
    ResumeThread(thread);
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
    if (cancel && still_runs(m_thread))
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
