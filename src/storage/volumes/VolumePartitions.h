// VolumePartitions.h
// The partitions that make up a volume.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>

struct VolumePartition {
    uint32_t disk = 0; // the n of \\.\PhysicalDrive<n>
    uint32_t number = 0;
    uint64_t offset = 0; // bytes
    uint64_t length = 0; // bytes
};

// `volume_path` is any path that opens the volume.
ErrorCode volume_is_dynamic(const std::wstring& volume_path, bool& dynamic);

// Appends the one partition that a basic volume covers.
ErrorCode basic_volume_partitions(const std::wstring& volume_path, std::vector<VolumePartition>& partitions);
