// AnyObjectManager.h
// The requests that disks and containers share, over a connection that answers by a script.
#pragma once

#include "client/objects/ObjectManager.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/ScriptedConnection.h"

class AnyObjectManager : public ObjectManager {
public:
    AnyObjectManager() { setConnection(&service); }

    void getTaskErrorText(uint16_t code, QString& text) override { text = QStringLiteral("task failed: %1").arg(code); }

    void answer_letters(const std::vector<std::string>& letters)
    {
        CPMMountPointsReply reply;
        reply.letters = letters;
        service.answer(reply);
    }
    void answer_algorithms(const std::vector<std::pair<uint16_t, std::wstring>>& algorithms)
    {
        CPMListAlgReply reply;
        for (const auto& [id, name] : algorithms)
            reply.algorithms.push_back({id, name, {}});
        service.answer(reply);
    }
    void answer_progress(TaskProgressInfo::State state, ErrorCode error = Error::Success, uint64_t total = 100)
    {
        CPMTaskProgressReply reply;
        reply.state = state;
        reply.error = error;
        reply.stage_count = reply.current_stage = 1;
        reply.stage_total = total;
        reply.stage_position = 40;
        service.answer(reply);
    }

    ScriptedConnection service;
};
