// ShadowCopyManager.h
// Moves the shadow copies of devices that have gone to where central management collects them, on a thread of
// its own. Files that cannot be moved stay where they are.
#pragma once

#include "common/threads/Mutex.h"

#include <atomic>
#include <deque>
#include <string>

class ShadowCopyManager {
public:
    ShadowCopyManager(); // raises ErrorCodeException when it cannot work
    ~ShadowCopyManager(); // moves what waits, unless that takes too long
    ShadowCopyManager(const ShadowCopyManager&) = delete;
    ShadowCopyManager& operator=(const ShadowCopyManager&) = delete;

    // Folders keep their paths below the source when they are moved. Without a destination they stay.
    void set_source_root(const std::wstring& folder); // a full path without a "\" at its end
    void set_destination_root(const std::wstring& folder);

    // The shadow folder of a connection that has ended.
    void queue(const std::wstring& folder);

private:
    struct Roots {
        std::wstring source;
        std::wstring destination;
    };

    static unsigned __stdcall thread_proc(void* self);
    void move_waiting();
    bool take_next(std::wstring& folder, Roots& roots);
    void move(const std::wstring& folder, const Roots& roots);
    void move_folder(const std::wstring& folder, const std::wstring& target);

    Mutex m_lock; // guards the queue and the roots
    std::deque<std::wstring> m_queue;
    Roots m_roots;

    std::atomic<bool> m_running = true;
    std::atomic<bool> m_cancelled = false;
    ScopedHandle m_wake;
    ScopedHandle m_thread;
};
