// Mutex.h
// The system's unnamed mutex. The thread that holds it may take it again and then lets go as often.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <cstdint>

class Mutex {
public:
    // With `initial_owner` the calling thread holds it from the start.
    explicit Mutex(bool initial_owner = false);

    // Both answer 0 when the mutex was taken, else -1. One whose owner thread ended counts as taken.
    int lock() const;
    int lock_timed(uint32_t milliseconds) const;

    // Raises std::runtime_error when the calling thread does not hold it.
    void unlock() const;

private:
    ScopedHandle m_handle;
};

// Holds a mutex for a scope. `unlock` and `relock` leave it free for the time of a call to the outside.
// Over a null mutex it does nothing.
class MutexLock {
public:
    explicit MutexLock(const Mutex* mutex);
    explicit MutexLock(const Mutex& mutex) : MutexLock(&mutex) {}
    ~MutexLock() noexcept(false);
    MutexLock(const MutexLock&) = delete;
    MutexLock& operator=(const MutexLock&) = delete;

    void unlock();
    void relock();

private:
    const Mutex* m_mutex;
    bool m_held = false;
    int m_exceptions; // being handled when the scope began
};
