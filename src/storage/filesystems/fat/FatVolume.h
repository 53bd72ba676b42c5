// FatVolume.h
// A FAT12, FAT16 or FAT32 file system. It keeps its type when it is shortened.
#pragma once

#include "storage/filesystems/FSVolume.h"
#include "storage/filesystems/fat/FatBootSector.h"

class FatVolume final : public FSVolume {
public:
    ErrorCode open(BlockIODevice& volume) override;

    // NoSpace when too little is free or the type would change, MalformedData for a damaged file system;
    // nothing has changed then.
    ErrorCode shrink(int64_t bytes, uint64_t& new_size) override;

    // Keeps at least 32 MiB for files.
    ErrorCode shrink_max(uint64_t& new_size) override;
    ErrorCode can_shrink(int64_t bytes) override;
    void close() override { m_volume = nullptr; }

private:
    ErrorCode count_removed(int64_t bytes, uint32_t& clusters) const;

    BlockIODevice* m_volume = nullptr;
    FatBootSector m_boot;
};
