#include "protocol/records/RedButtonSettings.h"

#include "common/streams/StreamBuffer.h"

namespace {

constexpr uint8_t EnabledFlag = 0x80;
constexpr RedButtonVersion record_version;

}

void RedButtonVersion::check(uint8_t version)
{
    if (version != 1) {
        throw ErrorCodeException(Error::UnsupportedVersion,
                                 "Unsupported red button settings version (%d instead of %d)", version, 1);
    }
}

void RedButtonSettings::write(FormatStream& stream) const
{
    record_version.write(stream, *this);
    stream.write_u8(enabled ? EnabledFlag : 0);
    write_value(stream, actions);
    write_value(stream, triggers);
}

ErrorCode RedButtonSettings::read(FormatStream& stream)
{
    try {
        record_version.read(stream, *this);
        enabled = stream.read_u8() & EnabledFlag;
        read_value(stream, actions);
        read_value(stream, triggers);
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    }
}

ErrorCode RedButtonSettings::from_bytes(const std::vector<uint8_t>& dump)
{
    StreamBuffer buffer(dump);
    FormatStream stream(&buffer);
    return read(stream);
}
