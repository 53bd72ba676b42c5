// HandleDevice.h
// What a volume and a physical drive have in common: sectors behind an open system handle.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "storage/volumes/BlockIODevice.h"

#include <vector>

class HandleDevice : public BlockIODevice {
public:
    ErrorCode read(void* buffer, uint32_t size) override;
    ErrorCode write(const void* data, uint32_t size) override;
    ErrorCode seek(uint64_t offset, uint64_t* previous = nullptr) override;
    ErrorCode length(uint64_t& bytes) override;
    ErrorCode flush() override;
    ErrorCode tell(uint64_t& position) override;

    bool has_large_sectors() const { return m_large_sector != 0; } // of more bytes than `sector_size`

protected:
    // From now on takes parts of the sectors of a drive that has larger ones than this interface.
    void allow_for_large_sectors();

    ScopedHandle m_handle;
    uint64_t m_length = 0; // bytes, taken when the device was opened

private:
    // The drive's own sectors around the next `size` bytes.
    struct Surroundings {
        uint64_t position = 0; // of those bytes
        uint64_t start = 0;    // of the sectors
        std::vector<uint8_t> sectors;
    };
    ErrorCode read_around(uint32_t size, Surroundings& around);
    bool is_whole(uint32_t size); // whether the next `size` bytes are whole sectors

    ErrorCode read_sectors(void* buffer, uint32_t size);
    ErrorCode write_sectors(const void* data, uint32_t size);

    uint32_t m_large_sector = 0; // bytes; 0: the drive has none
};
