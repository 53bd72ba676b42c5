// SectorAccess.h
// What every reader of a file system's own sectors needs: transfers at a place, and little-endian numbers.
#pragma once

#include "storage/volumes/BlockIODevice.h"

#include <cstring>

// Offset and size in bytes, whole sectors.
inline ErrorCode read_at(BlockIODevice& device, uint64_t offset, void* buffer, uint32_t size)
{
    const ErrorCode result = device.seek(offset);
    return result == Error::Success ? device.read(buffer, size) : result;
}

inline ErrorCode write_at(BlockIODevice& device, uint64_t offset, const void* data, uint32_t size)
{
    const ErrorCode result = device.seek(offset);
    return result == Error::Success ? device.write(data, size) : result;
}

template <typename Number> Number read_le(const uint8_t* place)
{
    Number number;
    std::memcpy(&number, place, sizeof number);
    return number;
}

template <typename Number> void write_le(uint8_t* place, Number number)
{
    std::memcpy(place, &number, sizeof number);
}
