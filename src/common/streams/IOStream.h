// IOStream.h
// A stream of bytes: a file, a buffer, a packet, or a filter over another stream.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>

class IOStream {
public:
    virtual ~IOStream() = default;

    virtual ErrorCode write(const void* data, uint64_t size) = 0;

    // Fewer bytes than asked are no error, nor are 0 at the end of the data.
    virtual ErrorCode read(void* buffer, uint64_t size, uint64_t& count) = 0;

    virtual ErrorCode flush() { return Error::Success; }
};

// Exactly `size` bytes, or MalformedData.
inline ErrorCode read_full(IOStream& stream, void* buffer, uint64_t size)
{
    uint64_t count = 0;
    const ErrorCode result = stream.read(buffer, size, count);
    if (result != Error::Success)
        return result;
    return count < size ? Error::MalformedData : Error::Success;
}

// A record that writes and reads itself, normally through a FormatStream.
// Failures are raised as ErrorCodeException.
class IOStreamable {
public:
    virtual void write(IOStream& stream) const = 0;
    virtual void read(IOStream& stream) = 0;

protected:
    ~IOStreamable() = default;
};
