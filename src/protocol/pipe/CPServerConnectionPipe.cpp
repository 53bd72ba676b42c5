#include "protocol/pipe/CPServerConnectionPipe.h"

#include <stdexcept>
#include <windows.h>

namespace {

ScopedHandle new_event()
{
    ScopedHandle event(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    if (!event)
        throw std::runtime_error("CPServerConnectionPipe: Error CreateEvent.");
    return event;
}

// Starts ReadFile or WriteFile and waits for its end.
template <class Function, class Buffer>
bool transfer(Function function, HANDLE instance, HANDLE event, Buffer buffer, DWORD size, DWORD& done)
{
    OVERLAPPED operation{};
    operation.hEvent = event;
    if (function(instance, buffer, size, &done, &operation))
        return true;
    return GetLastError() == ERROR_IO_PENDING && GetOverlappedResult(instance, &operation, &done, TRUE);
}

}

CPServerConnectionPipe::CPServerConnectionPipe(CloseCallback on_closed)
    : m_on_closed(std::move(on_closed)), m_read_event(new_event()), m_write_event(new_event())
{
}

int32_t CPServerConnectionPipe::read(void* buffer, uint32_t count, int32_t)
{
    // An empty message of the client arrives as a read of 0 bytes.
    for (DWORD position = 0, size = 0; position < count; position += size) {
        if (!transfer(ReadFile, m_instance.get(), m_read_event.get(),
                      static_cast<uint8_t*>(buffer) + position, count - position, size))
            return -1;
    }
    return int32_t(count);
}

ErrorCode CPServerConnectionPipe::write(const void* buffer, uint32_t count)
{
    DWORD size = 0;
    const bool written = transfer(WriteFile, m_instance.get(), m_write_event.get(), buffer, count, size);
    return written ? Error::Success : Error::Failure;
}

void CPServerConnectionPipe::attach(ScopedHandle instance)
{
    MutexLock lock(m_lock);
    m_instance = std::move(instance);
}

void CPServerConnectionPipe::detach()
{
    MutexLock lock(m_lock);
    m_instance.close();
}

void CPServerConnectionPipe::close_handle()
{
    MutexLock lock(m_lock);
    if (m_instance)
        DisconnectNamedPipe(m_instance.get());
}

void CPServerConnectionPipe::close()
{
    detach();
    m_on_closed(*this);
}

ErrorCode CPServerConnectionPipe::impersonate_client()
{
    return ImpersonateNamedPipeClient(m_instance.get()) ? Error::Success : Error::Failure;
}

ErrorCode CPServerConnectionPipe::revert_to_self()
{
    return RevertToSelf() ? Error::Success : Error::Failure;
}
