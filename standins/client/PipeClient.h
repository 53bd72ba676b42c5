// PipeClient.h
// A client's end of a named pipe. Reads give up after the time that they are told.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "protocol/pipe/CPConnectionPipe.h"

#include <string>
#include <windows.h>

class PipeClient final : public CPConnectionPipe {
public:
    // Waits while the server is busy with another client. Without a server the client is not connected.
    explicit PipeClient(const std::wstring& name)
    {
        const std::wstring path = LR"(\\.\pipe\)" + name;
        do {
            m_pipe = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, OPEN_EXISTING,
                                              FILE_FLAG_OVERLAPPED, nullptr));
        } while (!m_pipe && GetLastError() == ERROR_PIPE_BUSY && WaitNamedPipeW(path.c_str(), 5000));
    }

    bool connected() const { return bool(m_pipe); }
    HANDLE handle() const { return m_pipe.get(); }
    void leave() { m_pipe.close(); }

    int32_t read(void* buffer, uint32_t count, int32_t timeout_ms) override
    {
        for (DWORD position = 0, size = 0; position < count; position += size) {
            if (!transfer(ReadFile, static_cast<uint8_t*>(buffer) + position, count - position, DWORD(timeout_ms), size))
                return -1;
        }
        return int32_t(count);
    }

    ErrorCode write(const void* buffer, uint32_t count) override
    {
        return write_within(buffer, count, INFINITE) ? Error::Success : Error::Failure;
    }

    bool write_within(const void* buffer, uint32_t count, DWORD timeout_ms)
    {
        DWORD size = 0;
        return transfer(WriteFile, buffer, count, timeout_ms, size);
    }

private:
    template <class Function, class Buffer>
    bool transfer(Function function, Buffer buffer, DWORD size, DWORD timeout_ms, DWORD& done)
    {
        OVERLAPPED operation{};
        operation.hEvent = m_event.get();
        if (function(m_pipe.get(), buffer, size, &done, &operation))
            return true;
        if (GetLastError() != ERROR_IO_PENDING)
            return false;
        if (WaitForSingleObject(m_event.get(), timeout_ms) != WAIT_OBJECT_0)
            CancelIoEx(m_pipe.get(), &operation);
        return GetOverlappedResult(m_pipe.get(), &operation, &done, TRUE);
    }

    ScopedHandle m_pipe;
    ScopedHandle m_event{CreateEventW(nullptr, TRUE, FALSE, nullptr)};
};
