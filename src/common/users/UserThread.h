// UserThread.h
// A thread that acts as whoever the starting thread impersonates. One thread at a time may call its functions.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <functional>

class UserThread {
public:
    UserThread() = default;
    ~UserThread() { join(); }
    UserThread(const UserThread&) = delete;
    UserThread& operator=(const UserThread&) = delete;

    // Raises std::runtime_error when the work could not begin. The work itself must raise nothing.
    void start(std::function<void()> work);
    bool is_started() const { return static_cast<bool>(m_thread); } // and not joined yet
    bool is_running() const { return m_thread && !ends_within(0); }
    bool ends_within(uint32_t milliseconds) const; // of a thread that was started
    void join();

private:
    static unsigned __stdcall routine(void* thread);

    std::function<void()> m_work;
    ScopedHandle m_thread;
};
