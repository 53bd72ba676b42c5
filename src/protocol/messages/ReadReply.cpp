#include "protocol/messages/ReadReply.h"

#include "protocol/messages/BaseMessages.h"

ErrorCode read_reply(const NetPacket& packet, CPMessage& reply, ErrorCode& service_code)
{
    CPType type = MessageType::None;
    ErrorCode result = CPMessage::peek_type(packet, type);
    if (result != Error::Success)
        return result;
    if (type == reply.type())
        return reply.read_packet(packet);
    CPMErrorReply error;
    if (type != error.type())
        return Error::InvalidArgument;
    result = error.read_packet(packet);
    if (result != Error::Success)
        return result;
    service_code = error.result;
    return Error::ErrorReply;
}
