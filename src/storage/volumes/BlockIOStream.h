// BlockIOStream.h
// Turns any byte counts into whole-sector transfers of a device, through a buffer of 64 sectors.
// It begins at the device's current position and goes one way only.
#pragma once

#include "common/streams/IOStream.h"
#include "storage/volumes/BlockIODevice.h"

#include <memory>
#include <optional>

class BlockIOStream final : public IOStream {
public:
    enum Mode { Write = 0, Read = 1 };

    // Raises ErrorCodeException when the device's length or the buffer is not to be had.
    BlockIOStream(BlockIODevice& device, Mode mode);

    // The wrong direction answers AccessDenied.
    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override; // InvalidArgument past the end

    // Fills up the last sector and writes what is buffered. Without it that is dropped at the end.
    ErrorCode flush() override;

    // After a seek of the device: the next read begins at its new position.
    void invalidate();

private:
    struct FreePages { void operator()(uint8_t* pages) const; };

    ErrorCode fill(uint64_t wanted);

    BlockIODevice& m_device;
    Mode m_mode;
    uint64_t m_capacity;
    uint64_t m_position; // bytes buffered when writing; the next byte when reading, m_capacity when empty
    uint64_t m_device_length = 0;
    std::optional<uint64_t> m_left; // of the device behind what was read; none when its position has to be asked
    std::unique_ptr<uint8_t[], FreePages> m_buffer; // page-aligned
};
