// MinifilterPort.h
// The service's end of the filter driver's communication port. A thread of its own takes one message
// after another; the driver holds back what the message tells of until it is answered.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <functional>
#include <memory>
#include <span>
#include <thread>
#include <windows.h>

class MinifilterPort {
public:
    using MessageCallback = std::function<void(std::span<const uint8_t> message)>;

    static constexpr uint64_t LargestBuffer = 1u << 30; // bytes

    MinifilterPort() = default;
    ~MinifilterPort() { stop(); }
    MinifilterPort(const MinifilterPort&) = delete;
    MinifilterPort& operator=(const MinifilterPort&) = delete;

    // Failure without the filter manager's library, PortNotConnected without the driver.
    ErrorCode start(MessageCallback on_message);

    // Not from the callback, for whose end it waits. Safe to call again.
    void stop();

    // A command to the driver, from any thread. The system's result.
    HRESULT send(std::span<const uint8_t> command);

    // These two are for the callback.
    ErrorCode reply(std::span<const uint8_t> answer);
    ErrorCode set_buffer_size(uint64_t size); // from the next message on; a failure changes nothing

private:
    struct Calls {
        HRESULT(WINAPI* connect)(const wchar_t*, DWORD, const void*, WORD, SECURITY_ATTRIBUTES*, HANDLE*);
        HRESULT(WINAPI* send)(HANDLE, void*, DWORD, void*, DWORD, DWORD*);
        HRESULT(WINAPI* get)(HANDLE, void*, DWORD, OVERLAPPED*);
        HRESULT(WINAPI* reply)(HANDLE, void*, DWORD);
    };
    struct FreeLibraryLater {
        using pointer = HMODULE;
        void operator()(HMODULE library) const { FreeLibrary(library); }
    };

    ErrorCode load_library();
    ErrorCode connect();
    void read_messages();
    bool begin_read();
    bool finish_read(DWORD& size);

    std::unique_ptr<HMODULE, FreeLibraryLater> m_library;
    Calls m_calls{};
    MessageCallback m_on_message;

    Mutex m_port_lock; // held while a command is sent, and by the reader when it closes the port
    ScopedHandle m_port;
    ScopedHandle m_finished_reads; // a completion port; a packet without a read asks the reader to end

    std::unique_ptr<uint8_t[]> m_buffer;
    uint32_t m_buffer_size = 0;
    OVERLAPPED m_read{};
    std::thread m_reader; // uses everything above
};
