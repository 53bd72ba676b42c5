// BlockIODevice.h
// A device that takes and gives whole sectors only: offsets and sizes are multiples of the sector size.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>

class BlockIODevice {
public:
    virtual ~BlockIODevice() = default;

    virtual ErrorCode read(void* buffer, uint32_t size) = 0; // everything or an error
    virtual ErrorCode write(const void* data, uint32_t size) = 0;
    virtual ErrorCode seek(uint64_t offset, uint64_t* previous = nullptr) = 0;
    virtual ErrorCode length(uint64_t& bytes) = 0;
    // So that what was written before outlives a power cut, where the device can do that. Some tell only here that a
    // write failed.
    virtual ErrorCode flush() { return Error::Success; }
    virtual ErrorCode tell(uint64_t&) { return Error::NotConnected; } // not every device can

    uint32_t sector_size() const { return m_sector_size; }

private:
    uint32_t m_sector_size = 512;
};
