#include "protocol/pipe/CPServerPipe.h"

#include "common/files/SystemOwnership.h"
#include "common/system/SecurityDescriptor.h"

#include <algorithm>
#include <stdexcept>
#include <windows.h>

namespace {

// The administrators own it, by which clients know it. They and the system's own account may do everything, every user
// may read and write: 0x12019B is what GR and GW mean without FILE_CREATE_PIPE_INSTANCE, with which anybody could serve
// the pipe and be sent others' passwords. Clients that open it with GENERIC_WRITE do not need that right.
constexpr wchar_t access[] = L"O:BAD:(A;OICI;0x12019B;;;WD)(A;OICI;0x12019B;;;AU)(A;OICI;0x12019B;;;BU)"
                             L"(A;OICI;GA;;;BA)(A;OICI;GA;;;SY)";

ScopedHandle new_event(bool manual_reset, const char* name)
{
    ScopedHandle event(CreateEventW(nullptr, manual_reset, FALSE, nullptr));
    if (!event)
        throw std::runtime_error(std::string("CPServerPipe::CPServerPipe: Error CreateEvent: ") + name + ".");
    return event;
}

// Waiting for a client on one instance of the pipe. The system writes into the operation until it
// has ended, so an unfinished one is taken back first.
class PendingConnect {
public:
    // `event` is signalled when the waiting has ended.
    PendingConnect(HANDLE instance, HANDLE event) : m_instance(instance)
    {
        m_operation.hEvent = event;
        m_result = ConnectNamedPipe(instance, &m_operation) ? ERROR_PIPE_CONNECTED : GetLastError();
        if (!pending())
            SetEvent(event);
    }

    ~PendingConnect()
    {
        CancelIoEx(m_instance, &m_operation);
        finish();
    }

    // Whether there is a client: it may have come before the waiting began, and have left again.
    bool finish()
    {
        DWORD size;
        if (pending())
            m_result = GetOverlappedResult(m_instance, &m_operation, &size, TRUE) ? ERROR_PIPE_CONNECTED : GetLastError();
        return m_result == ERROR_PIPE_CONNECTED;
    }

private:
    bool pending() const { return m_result == ERROR_IO_PENDING; }

    HANDLE m_instance;
    OVERLAPPED m_operation{};
    DWORD m_result;
};

}

CPServerPipe::CPServerPipe(size_t max_connections)
    : m_stop_event(new_event(true, "m_stopEvent")), m_disconnect_event(new_event(false, "m_disconnectEvent")),
      m_connect_event(new_event(true, "m_connectEvent"))
{
    for (size_t i = 0; i < max_connections; ++i) {
        m_connections.push_back(std::make_unique<CPServerConnectionPipe>(
            [this](CPServerConnectionPipe& connection) { on_connection_closed(connection); }));
        m_free.push_back(m_connections.back().get());
    }
}

CPServerPipe::~CPServerPipe()
{
    release_disconnected();
}

void CPServerPipe::init(const std::wstring& name, ConnectCallback on_connect, ReleaseCallback on_release,
                        std::function<void()> on_name_taken)
{
    m_path = LR"(\\.\pipe\)" + name;
    m_on_connect = std::move(on_connect);
    m_on_release = std::move(on_release);
    m_on_name_taken = std::move(on_name_taken);
}

ErrorCode CPServerPipe::run()
{
    ScopedHandle waiting = create_first_instance();
    if (!waiting && is_stopped())
        return Error::Success;
    Arrival arrival = Arrival::Nobody;
    while (waiting && (arrival = wait_for_client(waiting)) != Arrival::Stop) {
        // The next instance exists before this one can go away: clients always find the pipe.
        ScopedHandle next = create_instance();
        if (arrival == Arrival::Client)
            hand_over(std::move(waiting));
        waiting = std::move(next);
    }
    if (arrival != Arrival::Stop)
        return Error::Failure;

    waiting.close();
    for (const auto& connection : m_connections)
        connection->close_handle();
    // One client's request may wait for a disk that never answers: all the others' work is ended meanwhile.
    constexpr uint64_t patience_ms = 5000;
    const uint64_t end = GetTickCount64() + patience_ms;
    for (uint64_t now; has_active_connections() && (now = GetTickCount64()) < end;)
        if (WaitForSingleObject(m_disconnect_event.get(), DWORD(end - now)) == WAIT_OBJECT_0)
            release_disconnected();
    return Error::Success;
}

ScopedHandle CPServerPipe::create_first_instance()
{
    constexpr DWORD pause_ms = 500;
    for (bool was_told = false;; was_told = true) {
        ScopedHandle instance = create_instance(FILE_FLAG_FIRST_PIPE_INSTANCE);
        if (!instance) {
            if (GetLastError() != ERROR_ACCESS_DENIED && GetLastError() != ERROR_PIPE_BUSY)
                return {};
            // Clients that still hold the pipe of a killed service keep its name, on which nobody else can serve.
            instance = create_instance();
        }
        if (instance && pipe_belongs_to_system(instance))
            return instance;
        instance.close();
        if (!was_told)
            m_on_name_taken();
        if (WaitForSingleObject(m_stop_event.get(), pause_ms) == WAIT_OBJECT_0)
            return {};
    }
}

void CPServerPipe::stop()
{
    SetEvent(m_stop_event.get());
}

bool CPServerPipe::is_stopped() const
{
    return WaitForSingleObject(m_stop_event.get(), 0) == WAIT_OBJECT_0;
}

ScopedHandle CPServerPipe::create_instance(uint32_t flags) const
{
    const LocalMemory<> descriptor = make_security_descriptor(access);
    if (!descriptor) // the pipe would get the system's usual access rights
        return {};
    SECURITY_ATTRIBUTES attributes{sizeof attributes, descriptor.get(), FALSE};
    constexpr DWORD mode = PIPE_TYPE_MESSAGE | PIPE_READMODE_BYTE | PIPE_WAIT | PIPE_REJECT_REMOTE_CLIENTS;
    constexpr DWORD default_timeout_ms = 5000;
    return ScopedHandle(CreateNamedPipeW(m_path.c_str(), PIPE_ACCESS_DUPLEX | FILE_FLAG_OVERLAPPED | flags, mode,
                                         PIPE_UNLIMITED_INSTANCES, 0, 0, default_timeout_ms, &attributes));
}

CPServerPipe::Arrival CPServerPipe::wait_for_client(const ScopedHandle& instance)
{
    // In this order: neither the stop nor freed connections wait for a stream of new clients to end.
    PendingConnect connect(instance.get(), m_connect_event.get());
    const HANDLE events[] = {m_stop_event.get(), m_disconnect_event.get(), m_connect_event.get()};
    for (;;) {
        switch (WaitForMultipleObjects(std::size(events), events, FALSE, INFINITE)) {
        case WAIT_OBJECT_0: return Arrival::Stop;
        case WAIT_OBJECT_0 + 1: release_disconnected(); break;
        case WAIT_OBJECT_0 + 2: return connect.finish() ? Arrival::Client : Arrival::Nobody;
        }
    }
}

void CPServerPipe::hand_over(ScopedHandle instance)
{
    if (m_free.empty())
        return; // closing the instance tells the client that all connections are in use
    CPServerConnectionPipe& connection = *m_free.back();
    connection.attach(std::move(instance));
    if (m_on_connect(connection))
        m_free.pop_back();
    else
        connection.detach();
}

void CPServerPipe::on_connection_closed(CPServerConnectionPipe& connection)
{
    const auto is_this = [&](const auto& other) { return &*other == &connection; };
    if (std::ranges::none_of(m_connections, is_this))
        throw std::logic_error("CPServerPipe::insert_in_disconnected_queue: Invalid connection ptr.");
    MutexLock lock(m_lock);
    if (std::ranges::none_of(m_disconnected, is_this))
        m_disconnected.push_back(&connection);
    SetEvent(m_disconnect_event.get()); // under the lock: without it the server may be gone by now
}

// Called without the lock, the owner may wait for a thread that is just reporting its own connection.
void CPServerPipe::release_disconnected()
{
    std::vector<CPServerConnectionPipe*> disconnected;
    {
        MutexLock lock(m_lock);
        disconnected.swap(m_disconnected);
    }
    for (auto connection = disconnected.rbegin(); connection != disconnected.rend(); ++connection) {
        m_on_release(**connection);
        m_free.push_back(*connection);
    }
}
