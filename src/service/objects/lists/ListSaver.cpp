#include "service/objects/lists/ListSaver.h"

#include <system_error>
#include <windows.h>

namespace {

constexpr DWORD Pause = 1000; // ms

}

ListSaver::ListSaver(std::function<ErrorCode()> write)
    : m_write(std::move(write)), m_stop(CreateEventW(nullptr, TRUE, FALSE, nullptr))
{
}

ErrorCode ListSaver::save()
{
    const MutexLock lock(m_lock);
    const ErrorCode result = m_write();
    if (result == Error::Success || m_is_trying)
        return result;
    try {
        m_tries = std::async(std::launch::async, [this] { try_again(); });
        m_is_trying = true;
    } catch (const std::system_error&) {
        // No thread: the next change saves everything.
    }
    return result;
}

void ListSaver::try_again()
{
    while (WaitForSingleObject(m_stop.get(), Pause) == WAIT_TIMEOUT) {
        const MutexLock lock(m_lock);
        try {
            m_is_trying = m_write() != Error::Success;
        } catch (const std::exception&) {
            // Short of memory, say.
        }
        if (!m_is_trying)
            return;
    }
}

void ListSaver::stop()
{
    SetEvent(m_stop.get());
    MutexLock lock(m_lock);
    const std::future<void> tries = std::move(m_tries);
    lock.unlock();
    if (tries.valid())
        tries.wait();
}
