// FatDirEntry.h
// The 32 bytes that describe a file in its folder.
#pragma once

#include "storage/filesystems/SectorAccess.h"
#include "storage/filesystems/fat/FatGeometry.h"

namespace FatDirEntry {

inline constexpr uint32_t Size = 32;

// Offsets of the fields.
inline constexpr size_t Attributes = 11;
inline constexpr size_t FirstClusterHigh = 20; // FAT32 only
inline constexpr size_t FirstClusterLow = 26;

inline constexpr uint8_t VolumeLabel = 0x08; // also the pieces of long names
inline constexpr uint8_t Folder = 0x10;

// First bytes of a name. 0x05 is none of them: it stands for a name that begins with 0xE5.
inline constexpr uint8_t EndOfFolder = 0x00;
inline constexpr uint8_t Deleted = 0xE5;

inline uint32_t first_cluster(const uint8_t* entry, FatType type)
{
    const uint32_t low = read_le<uint16_t>(entry + FirstClusterLow);
    return type == FatType::Fat32 ? low | read_le<uint16_t>(entry + FirstClusterHigh) << 16 : low;
}

inline void set_first_cluster(uint8_t* entry, FatType type, uint32_t cluster)
{
    write_le(entry + FirstClusterLow, static_cast<uint16_t>(cluster));
    if (type == FatType::Fat32)
        write_le(entry + FirstClusterHigh, static_cast<uint16_t>(cluster >> 16));
}

}
