// VolumePartitions.h
// The partitions that make up a volume: one of the partition table for a basic volume, those of the database on
// the disks for a volume of dynamic disks.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/values/Guid.h"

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

// What the database says about the volume with the GUID. The partitions are appended.
ErrorCode dynamic_volume_size(const std::wstring& volume_path, const Guid& guid, uint64_t& bytes);
ErrorCode dynamic_volume_partitions(const std::wstring& volume_path, const Guid& guid, std::vector<VolumePartition>& partitions);

// The GUID in \\?\Volume{GUID}\ .
ErrorCode parse_volume_guid(const std::wstring& guid_path, Guid& guid);

// "Disk1-02" is partition 2 of disk 1.
ErrorCode parse_ldm_partition_name(const std::string& name, uint32_t& disk, uint32_t& partition);
