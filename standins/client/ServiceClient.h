// ServiceClient.h
// Talks to the running service as the GUI programs do: greets it, sends one request at a time and
// waits for the reply. For tests and the demonstration.
#pragma once

#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "standins/client/PipeClient.h"

#include <stdexcept>

// The service answered with an error.
class ServiceRefusal : public std::runtime_error {
public:
    explicit ServiceRefusal(ErrorCode code)
        : std::runtime_error("the service answered with error " + std::to_string(code)), m_code(code)
    {
    }
    ErrorCode code() const { return m_code; }

private:
    ErrorCode m_code;
};

class ServiceClient {
public:
    // The service may still be starting. Raises std::runtime_error when it does not come.
    explicit ServiceClient(int seconds_to_wait = 10);

    template <class Reply = CPMSuccessReply> Reply ask(const CPMessage& request)
    {
        NetPacket packet;
        exchange(request, packet);
        Reply reply;
        if (reply.read_packet(packet) != Error::Success)
            throw std::runtime_error("the service sent another reply than expected");
        return reply;
    }

    // Raises ServiceRefusal when the task that was started last has failed.
    void wait_for_task();

private:
    void exchange(const CPMessage& request, NetPacket& packet);

    std::unique_ptr<PipeClient> m_pipe;
};
