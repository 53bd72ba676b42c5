#include "protocol/messages/CPMessage.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/FormatStream.h"
#include "protocol/pipe/NetPacket.h"

namespace {

void write_payload(FormatStream& stream, const CPMessage& message)
{
    stream.write_u16(static_cast<uint16_t>(message.type()));
    message.write(stream);
}

}

ErrorCode CPMessage::write_packet(NetPacket& packet) const
{
    packet.clear();
    try {
        NetPacket::OBuffer buffer(packet);
        FormatStream stream(&buffer);
        write_payload(stream, *this);
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (...) {
        return Error::Failure;
    }
}

ErrorCode CPMessage::read_packet(const NetPacket& packet)
{
    try {
        NetPacket::IBuffer buffer(packet);
        FormatStream stream(&buffer);
        if (stream.read_u16() != m_type)
            return Error::MalformedData;
        read(stream);
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (...) {
        return Error::Failure;
    }
}

uint64_t CPMessage::packed_size() const
{
    FormatStream counter(nullptr);
    write_payload(counter, *this);
    return counter.count();
}

bool CPMessage::fits_packet() const
{
    return packed_size() <= NetPacket::usual_capacity;
}

ErrorCode CPMessage::peek_type(const NetPacket& packet, CPType& type)
{
    if (packet.length() < 2)
        return Error::MalformedData;
    const CPType found = packet.data()[0] << 8 | packet.data()[1];
    if (found == MessageType::None)
        return Error::InvalidArgument;
    type = found;
    return Error::Success;
}

ErrorCode CPMessage::check_type(const NetPacket& packet, CPType expected)
{
    CPType found = MessageType::None;
    const ErrorCode result = peek_type(packet, found);
    if (result != Error::Success)
        return result;
    return found == expected ? Error::Success : Error::ErrorReply;
}
