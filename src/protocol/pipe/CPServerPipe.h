// CPServerPipe.h
// The service's end of the control pipe: accepts a limited number of clients at once, gives each a
// connection, and takes the connection back when its session has ended.
#pragma once

#include "protocol/pipe/CPServerConnectionPipe.h"

#include <memory>
#include <string>
#include <vector>

class CPServerPipe {
public:
    // Both are called on the thread that runs the server. The first answers false to refuse the client.
    // The second belongs to a connection whose reader has left; nothing of it may be used afterwards.
    using ConnectCallback = std::function<bool(CPServerConnectionPipe&)>;
    using ReleaseCallback = std::function<void(CPServerConnectionPipe&)>;

    explicit CPServerPipe(size_t max_connections);
    ~CPServerPipe(); // releases what was reported after `run`
    CPServerPipe(const CPServerPipe&) = delete;
    CPServerPipe& operator=(const CPServerPipe&) = delete;

    // `name` without the prefix of pipes. `on_name_taken` hears once when another user's program serves such a pipe.
    void init(const std::wstring& name, ConnectCallback on_connect, ReleaseCallback on_release,
              std::function<void()> on_name_taken = [] {});

    // Serves clients until `stop`, ends their connections and returns when all of them were reported, or after five seconds:
    // the readers of the rest have to leave before this object ends. Waits as long as the name is taken.
    // When no pipe can be made it answers Failure at once and leaves open connections to their sessions.
    ErrorCode run();

    // From any thread. One that comes before `run` ends it as soon as it starts.
    void stop();

private:
    enum class Arrival { Client, Nobody, Stop };

    ScopedHandle create_first_instance();
    ScopedHandle create_instance(uint32_t flags = 0) const;
    Arrival wait_for_client(const ScopedHandle& instance);
    void hand_over(ScopedHandle instance);
    void on_connection_closed(CPServerConnectionPipe& connection);
    void release_disconnected();
    bool is_stopped() const;
    bool has_active_connections() const { return m_free.size() < m_connections.size(); }

    Mutex m_lock; // guards m_disconnected
    std::vector<std::unique_ptr<CPServerConnectionPipe>> m_connections;
    std::vector<CPServerConnectionPipe*> m_free; // used from its end
    std::vector<CPServerConnectionPipe*> m_disconnected;
    ScopedHandle m_stop_event;
    ScopedHandle m_disconnect_event;
    ScopedHandle m_connect_event;
    std::wstring m_path;
    ConnectCallback m_on_connect;
    ReleaseCallback m_on_release;
    std::function<void()> m_on_name_taken;
};
