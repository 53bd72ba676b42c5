#include "common/users/UserThread.h"

#include "common/users/UserToken.h"

#include <process.h>
#include <stdexcept>
#include <windows.h>

void UserThread::start(std::function<void()> work)
{
    ScopedHandle token;
    if (open_thread_token(token) != Error::Success)
        throw std::runtime_error("OpenThreadToken() failed");
    m_work = std::move(work);
    m_thread = ScopedHandle(reinterpret_cast<HANDLE>(
        _beginthreadex(nullptr, 0, &UserThread::routine, this, CREATE_SUSPENDED, nullptr)));
    if (!m_thread)
        throw std::runtime_error("CreateThread() failed");
    HANDLE thread = m_thread.get();
    const bool is_user = !token || SetThreadToken(&thread, token.get());
    if (!is_user)
        m_work = nullptr; // it can only end by itself
    ResumeThread(thread);
    if (is_user)
        return;
    join();
    throw std::runtime_error("SetThreadToken() failed");
}

unsigned __stdcall UserThread::routine(void* thread)
{
    if (const auto& work = static_cast<UserThread*>(thread)->m_work)
        work();
    return 0;
}

bool UserThread::ends_within(uint32_t milliseconds) const
{
    return WaitForSingleObject(m_thread.get(), milliseconds) != WAIT_TIMEOUT;
}

void UserThread::join()
{
    if (m_thread)
        WaitForSingleObject(m_thread.get(), INFINITE);
    m_thread.close();
}
