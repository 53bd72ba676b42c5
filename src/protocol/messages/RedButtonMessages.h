// RedButtonMessages.h
// Reading, changing and setting off the emergency actions.
#pragma once

#include "protocol/messages/Message.h"
#include "protocol/records/RedButtonSettings.h"

using CPMRBActivateReq = Message<MessageType::RBActivateReq>;

struct RedButtonConfig {
    RedButtonSettings settings;
    bool from_central = false; // set by central management, not by a client

    static constexpr auto fields = std::tuple(&RedButtonConfig::settings, &RedButtonConfig::from_central);
};
using CPMRBGetConfigReq = Message<MessageType::RBGetConfigReq>;
using CPMRBGetConfigReply = Message<MessageType::RBGetConfigReply, RedButtonConfig>;

using CPMRBSetConfigReq = Message<MessageType::RBSetConfigReq, RedButtonSettings>;

// Asks for the digest alone: clients compare it with the passwords that are typed.
struct WrongPasswordDigest {
    std::vector<uint8_t> digest; // empty when there is no such password
    static constexpr auto fields = std::tuple(&WrongPasswordDigest::digest);
};
using CPMRBActivateWrongPassReq = Message<MessageType::RBActivateWrongPassReq>;
using CPMRBActivateWrongPassReply = Message<MessageType::RBActivateWrongPassReply, WrongPasswordDigest>;
