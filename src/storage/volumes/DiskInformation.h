// DiskInformation.h
// What the system tells about a physical drive, \\.\PhysicalDrive<number>.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <vector>

inline constexpr uint8_t DynamicDiskPartition = 0x42; // a partition type, on drives with a GUID table too

struct DiskPartitionEntry {
    uint32_t number = 0;
    uint8_t type = 0;
    uint64_t start = 0;  // bytes
    uint64_t length = 0; // bytes
    // Only a GUID table says it: the partition that starts the computer, the one that repairs Windows and the like.
    bool is_reserved = false;
};

struct DriveLayout {
    bool removable = false;
    bool has_guid_table = false;
    std::vector<DiskPartitionEntry> partitions; // in the table's order

    bool is_dynamic() const;
};

ErrorCode read_drive_layout(uint32_t disk, DriveLayout& layout);
