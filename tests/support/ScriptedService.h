// ScriptedService.h
// The other end of the control pipe, for answers that the real service never gives. It does with the requests of
// its clients, the greeting included, what the test says. Clients may come as soon as it is made.
#pragma once

#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/CPServerPipe.h"

#include <map>
#include <thread>
#include <windows.h>

class ScriptedService {
public:
    // Gets a request. Answers false to close the connection.
    using Script = std::function<bool(CPServerConnectionPipe&, const NetPacket& request)>;

    ScriptedService(const std::wstring& name, Script script) : m_script(std::move(script))
    {
        m_server.init(
            name,
            [this](CPServerConnectionPipe& connection) {
                m_sessions[&connection] = std::thread([this, &connection] { serve(connection); });
                return true;
            },
            [this](CPServerConnectionPipe& connection) { m_sessions[&connection].join(); });
        m_thread = std::thread([this] { m_server.run(); });
        while (!WaitNamedPipeW((LR"(\\.\pipe\)" + name).c_str(), NMPWAIT_USE_DEFAULT_WAIT))
            Sleep(1);
    }
    ~ScriptedService()
    {
        m_server.stop();
        m_thread.join();
    }

    static bool send(CPServerConnectionPipe& connection, const CPMessage& message)
    {
        NetPacket packet;
        return message.write_packet(packet) == Error::Success && connection.send_packet(packet) == Error::Success;
    }
    static bool send(CPServerConnectionPipe& connection, const std::vector<uint8_t>& bytes)
    {
        return connection.write(bytes.data(), uint32_t(bytes.size())) == Error::Success;
    }

private:
    void serve(CPServerConnectionPipe& connection)
    {
        NetPacket packet;
        while (connection.receive_packet(packet, CPConnectionPipe::no_time_limit) == Error::Success
               && m_script(connection, packet))
            ;
        connection.close();
    }

    Script m_script;
    CPServerPipe m_server{5};
    std::map<CPServerConnectionPipe*, std::thread> m_sessions;
    std::thread m_thread;
};
