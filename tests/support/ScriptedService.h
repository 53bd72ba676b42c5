// ScriptedService.h
// The other end of the control pipe, for answers that the real service never gives. It serves one
// client after another: greets each and then does with its requests what the test says.
#pragma once

#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/CPServerPipe.h"

#include <thread>

class ScriptedService {
public:
    // Gets a request. Answers false to close the connection.
    using Script = std::function<bool(CPServerConnectionPipe&, const NetPacket& request)>;

    ScriptedService(const std::wstring& name, Script script) : m_script(std::move(script))
    {
        m_server.init(
            name,
            [this](CPServerConnectionPipe& connection) {
                m_session = std::thread([this, &connection] { serve(connection); });
                return true;
            },
            [this](CPServerConnectionPipe&) { m_session.join(); });
        m_thread = std::thread([this] { m_server.run(); });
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
    CPServerPipe m_server{1};
    std::thread m_session, m_thread;
};
