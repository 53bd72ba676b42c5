#include "common/threads/SharedMutex.h"

#include <windows.h>

static_assert(sizeof(SRWLOCK) == sizeof(void*));

namespace {

SRWLOCK* system_lock(void*& lock)
{
    return reinterpret_cast<SRWLOCK*>(&lock);
}

}

void SharedMutex::lock()
{
    AcquireSRWLockExclusive(system_lock(m_lock));
}

void SharedMutex::unlock()
{
    ReleaseSRWLockExclusive(system_lock(m_lock));
}

void SharedMutex::lock_shared()
{
    AcquireSRWLockShared(system_lock(m_lock));
}

void SharedMutex::unlock_shared()
{
    ReleaseSRWLockShared(system_lock(m_lock));
}
