// MemoryDrive.h
// A drive in memory. Its owner looks at it after every write, and may let one fail.
#pragma once

#include "boot/SystemPartition.h"
#include "storage/volumes/BlockIODevice.h"

#include <cstring>
#include <functional>
#include <vector>

class MemoryDrive final : public BlockIODevice {
public:
    explicit MemoryDrive(std::vector<uint8_t> content) : bytes(std::move(content)) {}

    ErrorCode read(void* buffer, uint32_t size) override
    {
        std::memcpy(buffer, &bytes.at(m_position), size);
        m_position += size;
        return Error::Success;
    }
    ErrorCode write(const void* data, uint32_t size) override
    {
        if (--writes_until_failure == 0)
            return Error::InputOutput;
        std::memcpy(&bytes.at(m_position), data, size);
        m_position += size;
        if (after_write)
            after_write();
        return Error::Success;
    }
    ErrorCode seek(uint64_t offset, uint64_t*) override { return m_position = offset, Error::Success; }
    ErrorCode length(uint64_t& size) override { return size = bytes.size(), Error::Success; }

    std::vector<uint8_t> bytes;
    std::function<void()> after_write;
    int writes_until_failure = 0; // 1: the next one fails, and no other; 0: none

private:
    uint64_t m_position = 0;
};

// As the filter driver leaves it, in both places.
inline void put_progress(std::vector<uint8_t>& drive, ConversionProgress progress)
{
    progress.sum = progress.sum_of_rest();
    for (const uint32_t place : BootArea::States)
        std::memcpy(&drive.at(place * SectorSize), &progress, sizeof progress);
}
