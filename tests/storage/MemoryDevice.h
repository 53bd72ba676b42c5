// MemoryDevice.h
// Sectors in memory that refuse what a raw device refuses.
#pragma once

#include "storage/volumes/BlockIODevice.h"

#include <cstring>
#include <vector>

class MemoryDevice final : public BlockIODevice {
public:
    explicit MemoryDevice(std::vector<uint8_t> content) : bytes(std::move(content)) {}

    ErrorCode read(void* buffer, uint32_t size) override
    {
        const ErrorCode result = advance(size);
        if (result == Error::Success)
            std::memcpy(buffer, bytes.data() + m_position - size, size);
        return result;
    }
    ErrorCode write(const void* data, uint32_t size) override
    {
        const ErrorCode result = advance(size);
        if (result != Error::Success)
            return result;
        ++writes;
        std::memcpy(bytes.data() + m_position - size, data, size);
        return result;
    }
    ErrorCode seek(uint64_t offset, uint64_t*) override
    {
        m_position = offset;
        return Error::Success;
    }
    ErrorCode length(uint64_t& size) override
    {
        size = bytes.size();
        return Error::Success;
    }
    ErrorCode tell(uint64_t& position) override
    {
        position = m_position;
        return Error::Success;
    }

    std::vector<uint8_t> bytes;
    int writes = 0;

private:
    ErrorCode advance(uint32_t size)
    {
        if (size % sector_size() || m_position % sector_size() || m_position > bytes.size() || size > bytes.size() - m_position)
            return Error::InvalidArgument;
        m_position += size;
        return Error::Success;
    }

    uint64_t m_position = 0;
};

// No two sectors are alike.
inline std::vector<uint8_t> numbered_bytes(size_t size)
{
    std::vector<uint8_t> bytes(size);
    for (size_t i = 0; i < size; ++i)
        bytes[i] = static_cast<uint8_t>(i / 512 + i);
    return bytes;
}
