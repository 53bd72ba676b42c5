// MessageSamples.h
// One filled message of every type, beside the bytes that it must become.
#pragma once

#include "protocol/messages/CPMessage.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

struct MessageSample {
    std::string name;
    std::shared_ptr<const CPMessage> message;
    std::function<std::unique_ptr<CPMessage>()> make_empty;
    std::vector<uint8_t> bytes; // the whole payload
};

const std::vector<MessageSample>& message_samples();
