#include "common/events/EventsEngine.h"
#include "common/events/SockLib.h"

#include <gtest/gtest.h>

#include <functional>

namespace {

const SockLib& lib() { return SockLib::instance(); }

class Socket {
public:
    explicit Socket(int type) : m_socket(lib().socket(AF_INET, type, 0)) {}
    ~Socket() { lib().closesocket(m_socket); }
    Socket(const Socket&) = delete;
    Socket& operator=(const Socket&) = delete;
    operator SOCKET() const { return m_socket; }

    sockaddr_in bind_to_loopback() const
    {
        sockaddr_in address = {};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(lib().bind(m_socket, reinterpret_cast<sockaddr*>(&address), sizeof address), Error::Success);
        int length = sizeof address;
        lib().getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &length);
        return address;
    }

private:
    SOCKET m_socket;
};

struct Listener : SocketEventHandler {
    void on_socket_event(int directions) override
    {
        calls.push_back(directions);
        if (action)
            action();
    }
    std::vector<int> calls;
    std::function<void()> action;
};

// Runs until what is awaited has happened, and a few ticks more for what must not happen.
void run_until(EventsEngineSys& engine, const std::function<bool()>& happened)
{
    struct Clock {
        EventsEngineSys& engine;
        const std::function<bool()>& happened;
        int ticks_to_wait = 500;
        int ticks_after = 3;
    } clock{engine, happened};
    EngineEvent* event = engine.add_event([](void* context, uint32_t*) {
        Clock& clock = *static_cast<Clock*>(context);
        if (clock.happened() ? --clock.ticks_after == 0 : --clock.ticks_to_wait == 0)
            clock.engine.stop();
    }, &clock);
    engine.set_event_state(event, 0xFFFF, 0xFFFF);
    EXPECT_EQ(engine.run(), Error::Success);
}

}

TEST(SocketEvents, ReadFiresOncePerEnable)
{
    Socket receiver(SOCK_DGRAM), sender(SOCK_DGRAM);
    const sockaddr_in address = receiver.bind_to_loopback();
    EventsEngineSys engine(20, 2);
    Listener listener;
    std::unique_ptr<SocketEvent> event;
    ASSERT_EQ(engine.create_socket_event(receiver, &listener, event), Error::Success);
    ASSERT_EQ(event->enable(SocketEvent::Read), Error::Success);
    listener.action = [&] {
        char buffer[10];
        EXPECT_EQ(lib().recv(receiver, buffer, sizeof buffer, 0), 3);
        if (listener.calls.size() == 1) {
            EXPECT_EQ(event->enable(SocketEvent::Read), Error::Success);
        }
    };
    for (int i = 0; i < 3; ++i)
        lib().sendto(sender, "abc", 3, 0, reinterpret_cast<const sockaddr*>(&address), sizeof address);
    run_until(engine, [&] { return listener.calls.size() >= 2; });
    EXPECT_EQ(listener.calls, (std::vector<int>{SocketEvent::Read, SocketEvent::Read}));
    engine.delete_socket_event(std::move(event));
}

TEST(SocketEvents, TellsAConnectionItsEndOnce)
{
    Socket server(SOCK_STREAM);
    const sockaddr_in address = server.bind_to_loopback();
    ASSERT_EQ(lib().listen(server, 1), Error::Success);
    Socket client(SOCK_STREAM);
    SockErrorInfo info;
    ASSERT_EQ(lib().connect(client, reinterpret_cast<const sockaddr*>(&address), sizeof address, info), Error::Success);
    SOCKET accepted = INVALID_SOCKET;
    ASSERT_EQ(lib().accept(server, nullptr, nullptr, accepted), Error::Success);

    EventsEngineSys engine(20, 2);
    std::vector<uint32_t> fired;
    EngineEvent* event = engine.add_socket_event([](void* context, uint32_t* code) {
        static_cast<std::vector<uint32_t>*>(context)->push_back(*code);
    }, &fired, client);
    ASSERT_EQ(engine.set_event_state(event, EventState::Close, 0xFFFF), Error::Success);
    lib().closesocket(accepted);
    run_until(engine, [&] { return !fired.empty(); });
    EXPECT_EQ(fired, std::vector<uint32_t>{EventState::Close});
    EXPECT_EQ(event->state, 0);
}

TEST(SocketEvents, SpreadOverTheSections)
{
    EventsEngineSys engine(100, 4);
    Socket sockets[4] = {Socket(SOCK_DGRAM), Socket(SOCK_DGRAM), Socket(SOCK_DGRAM), Socket(SOCK_DGRAM)};
    EngineEvent* events[4];
    for (int i = 0; i < 4; ++i) {
        events[i] = engine.add_socket_event([](void*, uint32_t*) {}, nullptr, sockets[i]);
        ASSERT_EQ(engine.set_event_state(events[i], EventState::Read, 0xFFFF), Error::Success);
    }
    const auto sizes = [&] {
        std::vector<size_t> result;
        for (const auto& section : engine.sockets().sections())
            result.push_back(section->size());
        return result;
    };
    EXPECT_EQ(sizes(), (std::vector<size_t>{2, 1, 1}));
    engine.set_event_state(events[1], 0, 0xFFFF);
    EXPECT_EQ(sizes(), (std::vector<size_t>{2, 0, 1}));

    EngineEvent* broken = engine.add_socket_event([](void*, uint32_t*) {}, nullptr, INVALID_SOCKET);
    EXPECT_EQ(engine.set_event_state(broken, EventState::Read, 0xFFFF), Error::Failure);
    EXPECT_EQ(sizes(), (std::vector<size_t>{2, 0, 1}));
}

TEST(SockLib, TellsWhyAConnectionFailed)
{
    sockaddr_in address;
    {
        Socket server(SOCK_STREAM); // its port is free again, and nobody listens there
        address = server.bind_to_loopback();
    }
    Socket client(SOCK_STREAM);
    u_long not_waiting = 1;
    ASSERT_EQ(lib().ioctl(client, FIONBIO, not_waiting), Error::Success);
    SockErrorInfo info;
    EXPECT_EQ(lib().connect(client, reinterpret_cast<sockaddr*>(&address), sizeof address, info), Error::Busy);
    fd_set failed;
    FD_ZERO(&failed);
    FD_SET(client, &failed);
    timeval limit = {10, 0};
    ASSERT_EQ(select(0, nullptr, nullptr, &failed, &limit), 1);
    EXPECT_EQ(lib().connect_result(client, info), Error::Network);
    EXPECT_EQ(info.reason, SockErrorInfo::Refused);
    EXPECT_EQ(info.source, 4u);
    EXPECT_EQ(info.error, 10061u);
}

TEST(SockLib, MapsTheSystemsErrors)
{
    SOCKET socket = INVALID_SOCKET;
    EXPECT_EQ(lib().create_socket(12345, SOCK_STREAM, 0, socket), Error::InvalidArgument);
    EXPECT_EQ(lib().listen(INVALID_SOCKET, 1), Error::InvalidArgument);
    SockErrorInfo info;
    EXPECT_EQ(SockLib::map_connect_error(WSAETIMEDOUT, info), Error::TimeOut);
    EXPECT_EQ(info.reason, 0u);
    EXPECT_EQ(SockLib::map_connect_error(WSAEHOSTUNREACH, info), Error::Network);
    EXPECT_EQ(info.reason, SockErrorInfo::Unreachable);
    EXPECT_EQ(SockLib::map_addrinfo_error(0), Error::Success);
    EXPECT_EQ(SockLib::map_addrinfo_error(WSAHOST_NOT_FOUND), Error::NotFound);
    EXPECT_EQ(SockLib::map_addrinfo_error(1), Error::Failure);
}
