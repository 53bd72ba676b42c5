// DiskInformation.h
// What the system tells about a physical drive, \\.\PhysicalDrive<number>.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <vector>

inline constexpr uint8_t DynamicDiskPartition = 0x42; // a partition type

struct DiskPartitionEntry {
    uint32_t number = 0;
    uint8_t type = 0;
    uint64_t start = 0;  // bytes
    uint64_t length = 0; // bytes
};

ErrorCode open_disk(uint32_t number, uint32_t access, ScopedHandle& drive);

// In the partition table's order.
ErrorCode read_drive_layout(uint32_t disk, std::vector<DiskPartitionEntry>& partitions);

ErrorCode disk_is_removable(uint32_t disk, bool& removable);
