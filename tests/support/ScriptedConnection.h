// ScriptedConnection.h
// A connection whose service answers what the test wrote down, in that order. Every message is packed
// and read as on the pipe.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/NetPacket.h"

#include <gtest/gtest.h>

#include <deque>

class ScriptedConnection final : public ConnectionInterface {
public:
    bool connected = true;

    void answer(const CPMessage& reply) { m_answers.push_back({{}, bytes_of(reply)}); }
    void refuse(ErrorCode code) { m_answers.push_back({{Error::ErrorReply, code}, {}}); }
    void fail(ErrorCode result) { m_answers.push_back({{result}, {}}); }

    // The requests so far, whole payloads.
    const std::vector<std::vector<uint8_t>>& requests() const { return m_requests; }

    static std::vector<uint8_t> bytes_of(const CPMessage& message)
    {
        NetPacket packet;
        EXPECT_EQ(message.write_packet(packet), Error::Success);
        return {packet.data(), packet.data() + packet.length()};
    }

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        m_requests.push_back(bytes_of(request));
        if (m_answers.empty()) {
            ADD_FAILURE() << "one request too many, of type " << request.type();
            return {Error::InputOutput};
        }
        Answer answer = std::move(m_answers.front());
        m_answers.pop_front();
        if (answer.outcome.result != Error::Success)
            return answer.outcome;
        const NetPacket packet(answer.payload.data(), answer.payload.size());
        EXPECT_EQ(reply.read_packet(packet), Error::Success);
        return {};
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return connected; }

private:
    struct Answer {
        RequestOutcome outcome;
        std::vector<uint8_t> payload;
    };
    std::deque<Answer> m_answers;
    std::vector<std::vector<uint8_t>> m_requests;
};
