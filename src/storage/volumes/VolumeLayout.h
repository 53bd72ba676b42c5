// VolumeLayout.h
// Where a volume lies: in one partition of its drive, or, on dynamic disks, in those that the database on the disks
// names.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>
#include <vector>

enum class VolumeKind : uint32_t { Basic = 0, Dynamic = 1, Unknown = 2 };

struct VolumePartition {
    uint32_t disk = 0; // the n of \\.\PhysicalDrive<n>
    uint32_t number = 0;
    uint64_t offset = 0; // bytes
    uint64_t length = 0; // bytes
};

struct VolumeLayout {
    uint64_t size = 0; // bytes on the disks, whatever the file system says
    bool removable = false;
    VolumeKind kind = VolumeKind::Unknown;
    bool has_guid_table = false; // its first drive
    bool is_reserved = false;    // by the system, which starts from there, say
    std::vector<VolumePartition> partitions;
};

// A failure leaves in the layout what was found before it.
ErrorCode read_volume_layout(const std::wstring& guid_path, VolumeLayout& layout);

// `device` is an NT device name. Both answer also for a volume whose partitions are not found.
ErrorCode get_volume_size(const std::wstring& device, uint64_t& size);
ErrorCode volume_is_removable(const std::wstring& device, bool& removable);

// "Disk1-02" is partition 2 of disk 1.
ErrorCode parse_ldm_partition_name(const std::string& name, uint32_t& disk, uint32_t& partition);
