#include "common/threads/Mutex.h"

#include <cstdio>
#include <exception>
#include <stdexcept>
#include <windows.h>

namespace {

[[noreturn]] void fail(const char* format)
{
    char message[100];
    std::snprintf(message, sizeof message, format, GetLastError());
    throw std::runtime_error(message);
}

}

Mutex::Mutex(bool initial_owner) : m_handle(CreateMutexW(nullptr, initial_owner, nullptr))
{
    if (!m_handle)
        fail("Mutex::Mutex: CreateMutex error <%lu>.");
}

int Mutex::lock() const
{
    return lock_timed(INFINITE);
}

int Mutex::lock_timed(uint32_t milliseconds) const
{
    const DWORD result = WaitForSingleObject(m_handle.get(), milliseconds);
    return result == WAIT_OBJECT_0 || result == WAIT_ABANDONED ? 0 : -1;
}

void Mutex::unlock() const
{
    if (!ReleaseMutex(m_handle.get()))
        fail("Mutex::unlock: ReleaseMutex error <%lu>.");
}

MutexLock::MutexLock(const Mutex* mutex) : m_mutex(mutex), m_exceptions(std::uncaught_exceptions())
{
    relock();
}

MutexLock::~MutexLock() noexcept(false)
{
    try {
        unlock();
    } catch (...) {
        // While another exception unwinds the stack a second one would end the program.
        if (std::uncaught_exceptions() <= m_exceptions)
            throw;
    }
}

void MutexLock::unlock()
{
    if (!m_held)
        return;
    m_held = false;
    m_mutex->unlock();
}

void MutexLock::relock()
{
    if (!m_mutex || m_held)
        return;
    m_mutex->lock();
    m_held = true;
}
