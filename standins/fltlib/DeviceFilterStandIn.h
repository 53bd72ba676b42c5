// DeviceFilterStandIn.h
// Plays the file filter driver at its communication port. One service at a time may connect, again and again.
#pragma once

#include "common/threads/Mutex.h"

#include <string_view>
#include <thread>
#include <vector>
#include <windows.h>

// The body of a message, field by field.
class FilterMessageBody {
public:
    template <class Number> FilterMessageBody& number(Number value) { return append(&value, sizeof value); }
    FilterMessageBody& data(const void* bytes, size_t size) { return number(uint32_t(size)).append(bytes, size); }
    FilterMessageBody& text(std::wstring_view text) { return data(text.data(), text.size() * sizeof(wchar_t)); }

    const std::vector<uint8_t>& bytes() const { return m_bytes; }

private:
    FilterMessageBody& append(const void* bytes, size_t size);

    std::vector<uint8_t> m_bytes;
};

class DeviceFilterStandIn {
public:
    using Words = std::vector<uint32_t>;

    DeviceFilterStandIn(); // raises std::runtime_error when there is another one
    ~DeviceFilterStandIn();
    DeviceFilterStandIn(const DeviceFilterStandIn&) = delete;
    DeviceFilterStandIn& operator=(const DeviceFilterStandIn&) = delete;

    // The answer without its header: a status, for a new volume the policy too. Empty when none came.
    // Any thread may ask; the service is told first when a message needs more room than the last one.
    Words ask(int64_t kind, const FilterMessageBody& body);
    Words ask_raw(const std::vector<uint8_t>& message); // the header names the message

    // The commands that came since the last call, once there are `count`.
    std::vector<Words> take_commands(size_t count);

    // Ends the connection as when the driver is unloaded.
    void disconnect() { DisconnectNamedPipe(m_pipe.get()); }

private:
    void serve();
    bool transfer(BOOL started, OVERLAPPED& operation, DWORD& size);
    std::vector<uint8_t> read_message();

    Mutex m_ask_lock; // one message at a time
    uint64_t m_next_id = 1;
    size_t m_room = 0; // that the service has for a message

    Mutex m_lock; // guards what the service sent
    Words m_answer;
    std::vector<Words> m_commands;
    ScopedHandle m_answered{CreateEventW(nullptr, FALSE, FALSE, nullptr)};
    ScopedHandle m_commanded{CreateEventW(nullptr, FALSE, FALSE, nullptr)};

    ScopedHandle m_stop{CreateEventW(nullptr, TRUE, FALSE, nullptr)};
    ScopedHandle m_pipe;
    std::thread m_thread;
};
