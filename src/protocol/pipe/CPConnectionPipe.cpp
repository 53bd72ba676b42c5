#include "protocol/pipe/CPConnectionPipe.h"

namespace {
constexpr uint32_t header_size = 4;
constexpr uint64_t largest_payload = 0xFFFF - header_size;
}

ErrorCode CPConnectionPipe::send_packet(const void* data, uint64_t size)
{
    if (size > largest_payload)
        return Error::InvalidArgument;
    const uint32_t total = uint32_t(size) + header_size;
    const uint8_t header[header_size] = {0, 0, uint8_t(total >> 8), uint8_t(total)};
    if (const ErrorCode result = write(header, header_size); result != Error::Success)
        return result;
    return write(data, uint32_t(size));
}

ErrorCode CPConnectionPipe::receive_packet(NetPacket& packet, int32_t timeout_ms)
{
    uint8_t header[header_size];
    if (read(header, header_size, timeout_ms) < 0)
        return Error::InputOutput;
    const uint32_t total = uint32_t(header[2]) << 8 | header[3];
    if (total < header_size || total - header_size > packet.capacity())
        return Error::MalformedData;
    const uint32_t size = total - header_size;
    if (size != 0 && read(packet.data(), size, timeout_ms) < 0)
        return Error::InputOutput;
    return packet.set_length(size);
}
