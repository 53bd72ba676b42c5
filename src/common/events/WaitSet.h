// WaitSet.h
// The handles on which the events loop waits, each with what to do when it is signalled.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <functional>
#include <vector>

class WaitSet {
public:
    using Handle = ScopedHandle::Handle;
    using Callback = std::function<ErrorCode()>;

    static constexpr size_t MostHandles = 64; // of one wait of the system

    ErrorCode add(Handle handle, Callback callback); // PastEnd when the set is full
    ErrorCode remove(Handle handle);

    // Leaves the lock while it waits and holds it while it calls the one callback that is due.
    // The handle that was added first wins. Answers the callback's result.
    ErrorCode wait(MutexLock& lock) const;

private:
    std::vector<Handle> m_handles;
    std::vector<Callback> m_callbacks; // one for each handle
};
