// SharedMutex.h
// One thread changes, or several read. For std::unique_lock and std::shared_lock; a thread takes it only once.
// It stands in for std::shared_mutex, which never gives its system handles back with this compiler.
#pragma once

class SharedMutex {
public:
    SharedMutex() = default;
    SharedMutex(const SharedMutex&) = delete;
    SharedMutex& operator=(const SharedMutex&) = delete;

    void lock();
    void unlock();
    void lock_shared();
    void unlock_shared();

private:
    void* m_lock = nullptr; // the system's SRWLOCK, which needs no end
};
