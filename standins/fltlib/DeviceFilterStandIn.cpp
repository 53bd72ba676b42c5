#include "standins/fltlib/DeviceFilterStandIn.h"

#include "standins/fltlib/FilterPortStandIn.h"

#include <cstring>
#include <stdexcept>
#include <utility>

namespace {

constexpr DWORD patience_ms = 60000;
constexpr int64_t MoreBuffer = 1; // kind of the message that asks for room
constexpr size_t HeaderSize = 16, HeadSize = 24, FirstRoom = 28;

}

FilterMessageBody& FilterMessageBody::append(const void* bytes, size_t size)
{
    const size_t end = m_bytes.size();
    m_bytes.resize(end + size);
    if (size > 0)
        std::memcpy(&m_bytes[end], bytes, size);
    return *this;
}

DeviceFilterStandIn::DeviceFilterStandIn()
    : m_pipe(CreateNamedPipeW(LR"(\\.\pipe\MorvelinFltPort)", PIPE_ACCESS_DUPLEX | FILE_FLAG_OVERLAPPED | FILE_FLAG_FIRST_PIPE_INSTANCE,
                              PIPE_TYPE_MESSAGE | PIPE_READMODE_MESSAGE, 1, 65536, 65536, 0, nullptr))
{
    if (!m_pipe)
        throw std::runtime_error("There is a filter driver already.");
    m_thread = std::thread(&DeviceFilterStandIn::serve, this);
}

DeviceFilterStandIn::~DeviceFilterStandIn()
{
    SetEvent(m_stop.get());
    m_thread.join();
}

// Whether the operation came to a good end before the driver's.
bool DeviceFilterStandIn::transfer(BOOL started, OVERLAPPED& operation, DWORD& size)
{
    if (!started && GetLastError() != ERROR_IO_PENDING)
        return GetLastError() == ERROR_PIPE_CONNECTED;
    const HANDLE events[] = {operation.hEvent, m_stop.get()};
    if (WaitForMultipleObjects(2, events, FALSE, INFINITE) != WAIT_OBJECT_0)
        CancelIoEx(m_pipe.get(), &operation);
    return GetOverlappedResult(m_pipe.get(), &operation, &size, TRUE);
}

std::vector<uint8_t> DeviceFilterStandIn::read_message()
{
    const ScopedHandle done(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    OVERLAPPED operation{};
    operation.hEvent = done.get();
    std::vector<uint8_t> message(1024);
    DWORD size = 0;
    const BOOL started = ReadFile(m_pipe.get(), message.data(), DWORD(message.size()), nullptr, &operation);
    message.resize(transfer(started, operation, size) ? size : 0);
    return message;
}

void DeviceFilterStandIn::serve()
{
    const ScopedHandle done(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    while (WaitForSingleObject(m_stop.get(), 0) != WAIT_OBJECT_0) {
        OVERLAPPED operation{};
        operation.hEvent = done.get();
        DWORD size = 0;
        const BOOL started = ConnectNamedPipe(m_pipe.get(), &operation);
        const bool has_left = !started && GetLastError() == ERROR_NO_DATA; // what it sent is still there
        if (has_left || transfer(started, operation, size)) {
            m_room = FirstRoom;
            for (std::vector<uint8_t> message; !(message = read_message()).empty();) {
                uint32_t tag = 0;
                std::memcpy(&tag, message.data(), sizeof tag);
                const size_t start = sizeof tag + (tag == FilterReplyTag ? HeaderSize : 0);
                Words words((message.size() - start) / sizeof(uint32_t));
                std::memcpy(words.data(), message.data() + start, words.size() * sizeof(uint32_t));
                const MutexLock lock(m_lock);
                if (tag == FilterReplyTag) {
                    m_answer = std::move(words);
                    SetEvent(m_answered.get());
                } else {
                    m_commands.push_back(std::move(words));
                    SetEvent(m_commanded.get());
                }
            }
        }
        SetEvent(m_answered.get()); // nobody will answer any more
        DisconnectNamedPipe(m_pipe.get());
    }
}

DeviceFilterStandIn::Words DeviceFilterStandIn::ask_raw(const std::vector<uint8_t>& message)
{
    const MutexLock order(m_ask_lock);
    MutexLock lock(m_lock);
    m_answer.clear();
    ResetEvent(m_answered.get());
    lock.unlock();

    const ScopedHandle done(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    OVERLAPPED operation{};
    operation.hEvent = done.get();
    DWORD size = 0;
    if (!transfer(WriteFile(m_pipe.get(), message.data(), DWORD(message.size()), nullptr, &operation), operation, size))
        return {};
    WaitForSingleObject(m_answered.get(), patience_ms);
    lock.relock();
    return m_answer;
}

DeviceFilterStandIn::Words DeviceFilterStandIn::ask(int64_t kind, const FilterMessageBody& body)
{
    const MutexLock order(m_ask_lock);
    const size_t size = HeadSize + body.bytes().size();
    if (kind == MoreBuffer) {
        m_room = FirstRoom; // whatever it asks for
    } else if (size > m_room) {
        const uint32_t wanted = uint32_t(size - HeaderSize);
        if (ask(MoreBuffer, FilterMessageBody().number(wanted)) != Words{0})
            return {};
        m_room = size;
    }
    std::vector<uint8_t> message(HeadSize);
    const uint64_t id = m_next_id++;
    std::memcpy(&message[8], &id, sizeof id);
    std::memcpy(&message[HeaderSize], &kind, sizeof kind);
    message.insert(message.end(), body.bytes().begin(), body.bytes().end());
    return ask_raw(message);
}

std::vector<DeviceFilterStandIn::Words> DeviceFilterStandIn::take_commands(size_t count)
{
    MutexLock lock(m_lock);
    while (m_commands.size() < count) {
        lock.unlock();
        const bool came = WaitForSingleObject(m_commanded.get(), patience_ms) == WAIT_OBJECT_0;
        lock.relock();
        if (!came)
            break;
    }
    return std::exchange(m_commands, {});
}
