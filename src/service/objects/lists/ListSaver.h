// ListSaver.h
// Saves a list at once, and one that could not be saved again every second until it can.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <functional>
#include <future>

class ListSaver {
public:
    // `write` takes the list as it is then, so whoever waited for another one's save has saved that one's changes too.
    explicit ListSaver(std::function<ErrorCode()> write);
    ~ListSaver() { stop(); }
    ListSaver(const ListSaver&) = delete;
    ListSaver& operator=(const ListSaver&) = delete;

    // Neither with the list's own lock held.
    ErrorCode save();
    void stop(); // from now on nothing is saved a second time

private:
    void try_again();

    const std::function<ErrorCode()> m_write;
    const ScopedHandle m_stop; // event
    Mutex m_lock; // held while the list is written, and guards what follows
    std::future<void> m_tries;
    bool m_is_trying = false;
};
