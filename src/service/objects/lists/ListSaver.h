// ListSaver.h
// Saves a list at once, and one that could not be saved again every second until it can.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <functional>
#include <future>

class ListSaver {
public:
    // The lock guards the list: `write` is always called with it.
    ListSaver(const Mutex& lock, std::function<ErrorCode()> write);
    ~ListSaver() { stop(); }
    ListSaver(const ListSaver&) = delete;
    ListSaver& operator=(const ListSaver&) = delete;

    ErrorCode save(); // with the lock held
    void stop();      // without it: from now on nothing is saved a second time

private:
    void try_again();

    const Mutex& m_lock;
    const std::function<ErrorCode()> m_write;
    const ScopedHandle m_stop; // event
    std::future<void> m_tries; // with the lock, like the flag
    bool m_is_trying = false;
};
