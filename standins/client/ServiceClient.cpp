#include "standins/client/ServiceClient.h"

namespace {

constexpr int32_t ReplyTime = 60000; // ms

}

ServiceClient::ServiceClient(int seconds_to_wait)
{
    for (int tries = seconds_to_wait * 10; tries > 0; --tries, Sleep(100)) {
        m_pipe = std::make_unique<PipeClient>(L"tovex");
        if (!m_pipe->is_open())
            continue;
        ask(CPMHelloReq());
        return;
    }
    throw std::runtime_error("the service does not answer");
}

void ServiceClient::exchange(const CPMessage& request, NetPacket& packet)
{
    if (request.write_packet(packet) != Error::Success || m_pipe->send_packet(packet) != Error::Success)
        throw std::runtime_error("the request could not be sent");
    packet.clear();
    if (m_pipe->receive_packet(packet, ReplyTime) != Error::Success)
        throw std::runtime_error("the service has closed the connection");
    CPMErrorReply error;
    if (error.read_packet(packet) == Error::Success)
        throw ServiceRefusal(error.result);
}

void ServiceClient::wait_for_task()
{
    for (;;) {
        const auto progress = ask<CPMTaskProgressReply>(CPMTaskProgressReq());
        if (progress.state == TaskProgressInfo::Done)
            return;
        if (progress.state != TaskProgressInfo::Running)
            throw ServiceRefusal(progress.error);
        Sleep(50);
    }
}
