// CPServerConnectionPipe.h
// The service's end of the connection to one client. The pipe server owns it and uses it again for
// the next client; in between it belongs to the session, whose thread reads from it.
#pragma once

#include "common/threads/Mutex.h"
#include "protocol/pipe/CPConnectionPipe.h"

#include <functional>

class CPServerConnectionPipe final : public CPConnectionPipe {
public:
    using CloseCallback = std::function<void(CPServerConnectionPipe&)>;

    explicit CPServerConnectionPipe(CloseCallback on_closed);

    // Waits without limit: for the data, the client's end or `close_handle`.
    int32_t read(void* buffer, uint32_t count, int32_t timeout_ms) override;
    ErrorCode write(const void* buffer, uint32_t count) override;

    void attach(ScopedHandle instance); // opened for overlapped operations
    void detach();

    // Ends the connection from any thread, so that the reader's thread fails and leaves.
    // The handle stays open until that thread is done with it.
    void close_handle();

    // The reader's last call: reports the connection to the server, which may delete the session and
    // serve the next client with this object before the call returns.
    void close();

    // The calling thread acts as the client's user until `revert_to_self`. Possible once something was read.
    ErrorCode impersonate_client();
    static ErrorCode revert_to_self();

private:
    CloseCallback m_on_closed;
    Mutex m_lock; // between closing the instance and ending the connection from another thread
    ScopedHandle m_instance;
    ScopedHandle m_read_event;
    ScopedHandle m_write_event;
};
