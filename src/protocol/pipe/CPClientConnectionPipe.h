// CPClientConnectionPipe.h
// A client's end of the control pipe. One thread at a time may use it.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "protocol/pipe/CPConnectionPipe.h"

#include <string>

class CPClientConnectionPipe : public CPConnectionPipe {
public:
    CPClientConnectionPipe();

    // `name` without the prefix of pipes. Waits while the server is busy with other clients;
    // Failure when there is no server, when another user serves the pipe, or when the time is over.
    ErrorCode open(const std::wstring& name, int32_t timeout_ms);
    void close() { m_pipe.close(); }
    bool is_open() const { return bool(m_pipe); }
    bool has_peer() const; // false once the server has closed its end
    ScopedHandle::Handle handle() const { return m_pipe.get(); }

    int32_t read(void* buffer, uint32_t count, int32_t timeout_ms) override;

    // NotConnected before `open`. Gives a server that does not read 30 seconds.
    ErrorCode write(const void* buffer, uint32_t count) override { return write(buffer, count, 30000); }
    ErrorCode write(const void* buffer, uint32_t count, int32_t timeout_ms);

private:
    template <class Function, class Buffer>
    bool transfer(Function function, Buffer buffer, uint32_t size, uint32_t timeout_ms, uint32_t& done);

    ScopedHandle m_pipe;
    ScopedHandle m_done; // event of the running operation
};
