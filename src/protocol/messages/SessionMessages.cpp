#include "protocol/messages/SessionMessages.h"

#include "protocol/pipe/NetPacket.h"

WrappedRequest::WrappedRequest(const CPMessage& request)
{
    NetPacket packet(LargestPayload);
    const ErrorCode result = request.write_packet(packet);
    if (result != Error::Success)
        throw ErrorCodeException(result, "Not enough memory");
    payload.assign(packet.data(), packet.data() + packet.length());
}

void WrappedRequest::read(FormatStream& stream)
{
    const uint32_t size = stream.read_u32();
    try {
        payload = stream.read_announced(size);
    } catch (const ErrorCodeException&) {
        throw ErrorCodeException(Error::NotEnoughData, "Not enough data");
    }
}
