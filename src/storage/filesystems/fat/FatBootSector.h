// FatBootSector.h
// The first sector of a FAT file system, and the places that follow from it.
#pragma once

#include "storage/filesystems/fat/FatGeometry.h"
#include "storage/volumes/BlockIODevice.h"

#include <array>

class FatBootSector {
public:
    // UnsupportedFormat for a sector that describes no sound FAT file system on this device.
    ErrorCode read(BlockIODevice& volume);

    const FatGeometry& geometry() const { return m_geometry; }
    uint64_t volume_size() const;
    uint64_t data_size() const; // without the tables and the root folder of FAT12 and FAT16

    // FAT32 notes how much is free; this makes its next user count. MalformedData without such a note.
    ErrorCode forget_free_clusters(BlockIODevice& volume) const;

    // Until set_cluster_count the system will want to check the volume before it is used again.
    ErrorCode ask_for_check(BlockIODevice& volume) const;

    // Ends the file system behind this many clusters; writes the spare copy of FAT32 too.
    ErrorCode set_cluster_count(BlockIODevice& volume, uint32_t count);

private:
    bool find_geometry(uint64_t volume_length);
    uint32_t total_sectors() const;

    std::array<uint8_t, 512> m_bytes{};
    FatGeometry m_geometry;
};

// What the file system takes, and the part of it that holds files.
ErrorCode get_fat_volume_size(BlockIODevice& volume, uint64_t& bytes);
ErrorCode get_fat_data_size(BlockIODevice& volume, uint64_t& bytes);
