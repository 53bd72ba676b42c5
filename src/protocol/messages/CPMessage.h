// CPMessage.h
// A request or reply of the control protocol: a type code, then the body's fields without gaps.
// Bytes after the body are ignored, so that a newer peer may append fields.
#pragma once

#include "common/results/ErrorCode.h"
#include "protocol/messages/CPType.h"

class FormatStream;
class NetPacket;

class CPMessage {
public:
    virtual ~CPMessage() = default;

    CPType type() const { return m_type; }

    // The body alone. Failures are raised as ErrorCodeException.
    virtual void write(FormatStream&) const {}
    virtual void read(FormatStream&) {}

    // NoSpace when the message is larger than the packet, which then must not be sent.
    ErrorCode write_packet(NetPacket& packet) const;

    // MalformedData for a packet that is cut short or holds another type. After a failure
    // the message may be partly filled.
    ErrorCode read_packet(const NetPacket& packet);

    // The size of the payload that write_packet makes.
    uint64_t packed_size() const;

    // Whether the peer can take the message: everybody receives into packets of the usual capacity.
    bool fits_packet() const;

    // The type that a packet holds: MalformedData when it is too short, InvalidArgument for None.
    static ErrorCode peek_type(const NetPacket& packet, CPType& type);

    // As peek_type, and ErrorReply when the packet holds another type.
    static ErrorCode check_type(const NetPacket& packet, CPType expected);

protected:
    explicit CPMessage(CPType type) : m_type(type) {}
    CPMessage(const CPMessage&) = default;
    CPMessage& operator=(const CPMessage&) = default;

private:
    CPType m_type;
};
