#include "protocol/pipe/CPClientConnectionPipe.h"

#include "common/files/SystemOwnership.h"

#include <algorithm>
#include <stdexcept>
#include <windows.h>

namespace {

class Deadline {
public:
    explicit Deadline(int32_t timeout_ms)
        : m_endless(timeout_ms == CPConnectionPipe::no_time_limit), m_end(GetTickCount64() + timeout_ms)
    {
    }
    DWORD time_left() const
    {
        const ULONGLONG now = GetTickCount64();
        return m_endless ? INFINITE : DWORD(m_end - std::min(now, m_end));
    }

private:
    bool m_endless;
    ULONGLONG m_end;
};

}

CPClientConnectionPipe::CPClientConnectionPipe() : m_done(CreateEventW(nullptr, TRUE, FALSE, nullptr))
{
    if (!m_done)
        throw std::runtime_error("CPClientConnectionPipe: Error CreateEvent.");
}

ErrorCode CPClientConnectionPipe::open(const std::wstring& name, int32_t timeout_ms)
{
    const std::wstring path = LR"(\\.\pipe\)" + name;
    const Deadline deadline(timeout_ms);
    for (;;) {
        m_pipe = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, OPEN_EXISTING,
                                          FILE_FLAG_OVERLAPPED, nullptr));
        if (m_pipe) {
            // While the service is away any user can serve a pipe of its name, and would be sent passwords.
            if (pipe_belongs_to_system(m_pipe))
                return Error::Success;
            m_pipe.close();
            return Error::Failure;
        }
        const DWORD time_left = deadline.time_left(); // 0 would mean the server's own time
        if (GetLastError() != ERROR_PIPE_BUSY || time_left == 0 || !WaitNamedPipeW(path.c_str(), time_left))
            return Error::Failure;
    }
}

bool CPClientConnectionPipe::has_peer() const
{
    return PeekNamedPipe(m_pipe.get(), nullptr, 0, nullptr, nullptr, nullptr);
}

int32_t CPClientConnectionPipe::read(void* buffer, uint32_t count, int32_t timeout_ms)
{
    const Deadline deadline(timeout_ms);
    for (uint32_t position = 0, size = 0; position < count; position += size) {
        if (!transfer(ReadFile, static_cast<uint8_t*>(buffer) + position, count - position, deadline.time_left(), size))
            return -1;
    }
    return int32_t(count);
}

ErrorCode CPClientConnectionPipe::write(const void* buffer, uint32_t count, int32_t timeout_ms)
{
    if (!is_open())
        return Error::NotConnected;
    uint32_t size = 0;
    const bool written = transfer(WriteFile, buffer, count, Deadline(timeout_ms).time_left(), size);
    return written && size == count ? Error::Success : Error::InputOutput;
}

// Starts ReadFile or WriteFile and takes it back when its time is over.
template <class Function, class Buffer>
bool CPClientConnectionPipe::transfer(Function function, Buffer buffer, uint32_t size, uint32_t timeout_ms, uint32_t& done)
{
    OVERLAPPED operation{};
    operation.hEvent = m_done.get();
    DWORD count = 0;
    bool succeeded = function(m_pipe.get(), buffer, size, nullptr, &operation);
    if (!succeeded && GetLastError() != ERROR_IO_PENDING)
        return false;
    if (WaitForSingleObject(m_done.get(), timeout_ms) != WAIT_OBJECT_0)
        CancelIoEx(m_pipe.get(), &operation);
    succeeded = GetOverlappedResult(m_pipe.get(), &operation, &count, TRUE);
    done = count;
    return succeeded;
}
