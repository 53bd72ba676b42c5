// FatGeometry.h
// Where the parts of a FAT file system lie.
#pragma once

#include <cstdint>

enum class FatType : uint32_t { Fat12 = 0, Fat16 = 1, Fat32 = 2 };

// Clusters are numbered from 2 to cluster_count + 1.
struct FatGeometry {
    FatType type = FatType::Fat12;
    uint32_t bytes_per_sector = 0;
    uint32_t bytes_per_cluster = 0;
    uint32_t first_fat_sector = 0;
    uint32_t fat_sectors = 0; // of one copy
    uint32_t fat_copies = 0;  // that are kept alike, one behind the other from first_fat_sector on
    uint32_t root_folder = 0; // its first sector; on FAT32 its first cluster
    uint32_t root_sectors = 0;
    uint32_t first_data_sector = 0;
    uint32_t cluster_count = 0;

    bool has_cluster(uint32_t cluster) const { return cluster >= 2 && cluster - 2 < cluster_count; }
    uint64_t sector_offset(uint32_t sector) const { return uint64_t(sector) * bytes_per_sector; }
    uint64_t cluster_offset(uint32_t cluster) const
    {
        return sector_offset(first_data_sector) + uint64_t(cluster - 2) * bytes_per_cluster;
    }
};

// The count alone decides about the type.
constexpr uint32_t fewest_clusters(FatType type)
{
    return type == FatType::Fat32 ? 65525 : type == FatType::Fat16 ? 4085 : 1;
}
