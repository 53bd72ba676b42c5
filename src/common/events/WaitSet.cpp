#include "common/events/WaitSet.h"

#include <algorithm>
#include <windows.h>

static_assert(WaitSet::MostHandles == MAXIMUM_WAIT_OBJECTS);

ErrorCode WaitSet::add(Handle handle, Callback callback)
{
    if (m_handles.size() == MostHandles)
        return Error::PastEnd;
    m_handles.push_back(handle);
    m_callbacks.push_back(std::move(callback));
    return Error::Success;
}

ErrorCode WaitSet::remove(Handle handle)
{
    const auto found = std::find(m_handles.begin(), m_handles.end(), handle);
    if (found == m_handles.end())
        return Error::Failure;
    m_callbacks.erase(m_callbacks.begin() + (found - m_handles.begin()));
    m_handles.erase(found);
    return Error::Success;
}

ErrorCode WaitSet::wait(MutexLock& lock) const
{
    if (m_handles.empty())
        return Error::Failure;
    lock.unlock();
    const DWORD result = WaitForMultipleObjects(static_cast<DWORD>(m_handles.size()), m_handles.data(), FALSE, INFINITE);
    lock.relock();
    if (result == WAIT_FAILED)
        return Error::Failure;
    const size_t index = result - WAIT_OBJECT_0;
    return index < m_callbacks.size() ? m_callbacks[index]() : Error::Success;
}
