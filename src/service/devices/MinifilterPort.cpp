#include "service/devices/MinifilterPort.h"

#include "service/devices/FilterMessages.h"

#include <algorithm>
#include <system_error>

namespace {

// Enough for the message that asks for more.
constexpr uint32_t SmallestBuffer = InputMinifilterMessage::HeadSize + sizeof(uint32_t);

template <class Function> bool find_function(HMODULE library, const char* name, Function& function)
{
    function = reinterpret_cast<Function>(reinterpret_cast<void*>(GetProcAddress(library, name)));
    return function != nullptr;
}

}

ErrorCode MinifilterPort::start(MessageCallback on_message)
{
    m_on_message = std::move(on_message);
    ErrorCode result = load_library();
    if (result == Error::Success)
        result = connect();
    if (result != Error::Success)
        stop();
    return result;
}

ErrorCode MinifilterPort::load_library()
{
    m_library.reset(LoadLibraryW(L"fltLib.dll"));
    const HMODULE library = m_library.get();
    const bool is_complete = library && find_function(library, "FilterConnectCommunicationPort", m_calls.connect)
        && find_function(library, "FilterSendMessage", m_calls.send)
        && find_function(library, "FilterGetMessage", m_calls.get)
        && find_function(library, "FilterReplyMessage", m_calls.reply);
    return is_complete ? Error::Success : Error::Failure;
}

ErrorCode MinifilterPort::connect()
{
    HANDLE port = nullptr;
    if (FAILED(m_calls.connect(L"\\MorvelinFltPort", 0, nullptr, 0, nullptr, &port)))
        return Error::PortNotConnected;
    m_port = ScopedHandle(port);
    m_finished_reads = ScopedHandle(CreateIoCompletionPort(port, nullptr, 0, 1));
    if (!m_finished_reads || set_buffer_size(SmallestBuffer) != Error::Success)
        return Error::OutOfMemory;
    try {
        m_reader = std::thread(&MinifilterPort::read_messages, this);
        return Error::Success;
    } catch (const std::system_error&) {
        return Error::OutOfMemory;
    }
}

void MinifilterPort::stop()
{
    if (m_reader.joinable()) {
        PostQueuedCompletionStatus(m_finished_reads.get(), 0, 0, nullptr);
        m_reader.join();
    }
    m_port.close();
    m_finished_reads.close();
    m_on_message = nullptr;
    m_library.reset();
}

void MinifilterPort::read_messages()
{
    DWORD size = 0;
    while (begin_read() && finish_read(size))
        m_on_message({m_buffer.get(), size});

    // A driver whose messages nobody takes would hold up the users' work with their drives.
    const MutexLock lock(m_port_lock);
    m_port.close();
}

bool MinifilterPort::begin_read()
{
    m_read = {};
    const HRESULT result = m_calls.get(m_port.get(), m_buffer.get(), m_buffer_size, &m_read);
    return SUCCEEDED(result) || HRESULT_CODE(result) == ERROR_IO_PENDING;
}

bool MinifilterPort::finish_read(DWORD& size)
{
    ULONG_PTR key = 0;
    OVERLAPPED* read = nullptr;
    const bool succeeded = GetQueuedCompletionStatus(m_finished_reads.get(), &size, &key, &read, INFINITE);
    if (read)
        return succeeded;
    // The buffer belongs to the system until the read has come back.
    CancelIoEx(m_port.get(), &m_read);
    GetQueuedCompletionStatus(m_finished_reads.get(), &size, &key, &read, INFINITE);
    return false;
}

HRESULT MinifilterPort::send(std::span<const uint8_t> command)
{
    const MutexLock lock(m_port_lock);
    if (!m_port)
        return HRESULT_FROM_WIN32(ERROR_INVALID_HANDLE);
    DWORD answered = 0;
    return m_calls.send(m_port.get(), const_cast<uint8_t*>(command.data()), DWORD(command.size()), nullptr, 0, &answered);
}

ErrorCode MinifilterPort::reply(std::span<const uint8_t> answer)
{
    const HRESULT result = m_calls.reply(m_port.get(), const_cast<uint8_t*>(answer.data()), DWORD(answer.size()));
    return SUCCEEDED(result) ? Error::Success : Error::ReplyNotSent;
}

ErrorCode MinifilterPort::set_buffer_size(uint64_t size)
{
    if (size > LargestBuffer)
        return Error::OutOfMemory;
    // Not cleared: memory that no message fills costs nothing.
    const uint32_t wanted = std::max(uint32_t(size), SmallestBuffer);
    std::unique_ptr<uint8_t[]> buffer(new (std::nothrow) uint8_t[wanted]);
    if (!buffer)
        return Error::OutOfMemory;
    m_buffer = std::move(buffer);
    m_buffer_size = wanted;
    return Error::Success;
}
