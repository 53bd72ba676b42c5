// ScriptedConnection.h
// A connection whose service answers what the test wrote down. An answer waits for the request that it belongs to, so a
// window may ask other things as well: those get an empty reply. Every message is packed and read as on the pipe.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/pipe/NetPacket.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <deque>
#include <functional>
#include <set>

class ScriptedConnection final : public ConnectionInterface {
public:
    bool connected = true;
    std::function<void(CPType request)> before_answer;

    // To the next request that expects such a reply.
    void answer(const CPMessage& reply) { m_answers.push_back({MessageType::None, reply.type(), {}, bytes_of(reply)}); }

    // To the next request of the type, or to the very next one when the test sends the requests itself.
    void refuse(ErrorCode code, CPType request = MessageType::None) { add({Error::ErrorReply, code}, request); }
    void fail(ErrorCode result, CPType request = MessageType::None) { add(RequestOutcome{result}, request); }

    // The requests so far, whole payloads.
    const std::vector<std::vector<uint8_t>>& requests() const { return m_requests; }
    size_t count(CPType type) const
    {
        return size_t(std::count_if(m_requests.begin(), m_requests.end(), [type](const auto& bytes) { return type_of(bytes) == type; }));
    }
    template <class Request> Request last() const // the last one of its type
    {
        Request request;
        const auto bytes = std::find_if(m_requests.rbegin(), m_requests.rend(),
                                        [](const auto& one) { return type_of(one) == Request::code; });
        if (bytes == m_requests.rend())
            ADD_FAILURE() << "nobody has asked for " << Request::code;
        else
            EXPECT_EQ(request.read_packet(NetPacket(const_cast<uint8_t*>(bytes->data()), bytes->size())), Error::Success);
        return request;
    }

    static std::vector<uint8_t> bytes_of(const CPMessage& message)
    {
        NetPacket packet;
        EXPECT_EQ(message.write_packet(packet), Error::Success);
        return {packet.data(), packet.data() + packet.length()};
    }

    RequestOutcome request(const CPMessage& request, CPMessage& reply) override
    {
        m_requests.push_back(bytes_of(request));
        if (before_answer)
            before_answer(request.type());
        const auto answer = std::find_if(m_answers.begin(), m_answers.end(), [&](const Answer& one) {
            return one.reply != MessageType::None ? one.reply == reply.type()
                                                  : one.request == MessageType::None || one.request == request.type();
        });
        if (answer == m_answers.end()) {
            if (request.type() == MessageType::TaskProgressReq && !m_running.empty()) // asked every second, however busy the computer
                return read(reply, m_running);
            EXPECT_FALSE(m_answered.contains(reply.type())) << "one request too many, of type " << request.type();
            return {};
        }
        const Answer taken = std::move(*answer);
        m_answers.erase(answer);
        if (taken.outcome.result != Error::Success)
            return taken.outcome;
        m_answered.insert(reply.type());
        if (request.type() == MessageType::TaskProgressReq) {
            CPMTaskProgressReply progress;
            read(progress, taken.payload);
            m_running = progress.state == TaskProgressInfo::Running ? taken.payload : std::vector<uint8_t>();
        }
        return read(reply, taken.payload);
    }
    bool isBusy() const override { return false; }
    bool isConnected() const override { return connected; }

private:
    struct Answer {
        CPType request; // None: any
        CPType reply;   // None for a failure
        RequestOutcome outcome;
        std::vector<uint8_t> payload;
    };

    static RequestOutcome read(CPMessage& reply, const std::vector<uint8_t>& payload)
    {
        EXPECT_EQ(reply.read_packet(NetPacket(const_cast<uint8_t*>(payload.data()), payload.size())), Error::Success);
        return {};
    }
    void add(const RequestOutcome& outcome, CPType request) { m_answers.push_back({request, MessageType::None, outcome, {}}); }
    static CPType type_of(const std::vector<uint8_t>& payload) { return CPType(payload.at(0) << 8 | payload.at(1)); }

    std::deque<Answer> m_answers;
    std::set<CPType> m_answered; // the replies that the test has thought of
    std::vector<std::vector<uint8_t>> m_requests;
    std::vector<uint8_t> m_running; // the progress of a task that goes on
};
