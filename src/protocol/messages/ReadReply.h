// ReadReply.h
// What a client makes of the packet that the service has sent for its request.
#pragma once

#include "protocol/messages/CPMessage.h"

// Success when `reply` was filled. ErrorReply when the service refused: then `service_code` tells why, and is 0 after
// some greetings. InvalidArgument for a message that nobody has asked for.
ErrorCode read_reply(const NetPacket& packet, CPMessage& reply, ErrorCode& service_code);
