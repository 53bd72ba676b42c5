// CPConnectionPipe.h
// One end of a connection between the service and a client: a channel of bytes, and the frames on it.
// A frame is 4 bytes (16-bit 0, 16-bit size of the whole frame, both big-endian) and the payload.
#pragma once

#include "protocol/pipe/NetPacket.h"

class CPConnectionPipe {
public:
    static constexpr int32_t no_time_limit = -1;

    // Waits for all `count` bytes and answers their number, or -1 after a failure or a time-out.
    virtual int32_t read(void* buffer, uint32_t count, int32_t timeout_ms) = 0;
    virtual ErrorCode write(const void* buffer, uint32_t count) = 0;
    virtual ~CPConnectionPipe() = default;

    // InvalidArgument, and nothing is sent, for more than 65531 bytes.
    ErrorCode send_packet(const NetPacket& packet) { return send_packet(packet.data(), packet.length()); }
    ErrorCode send_packet(const void* data, uint64_t size);

    // The time-out counts for the header and again for the payload. After any failure the channel
    // may stand in the middle of a frame, so the receiver has to drop the connection.
    ErrorCode receive_packet(NetPacket& packet, int32_t timeout_ms);
};
