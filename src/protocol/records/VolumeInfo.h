// VolumeInfo.h
// One volume of the machine, as the clients offer it for encryption.
#pragma once

#include "protocol/records/RecordFields.h"

struct PartitionNumbers {
    uint8_t disk_number = 0;
    uint8_t partition_number = 0;

    static constexpr auto fields = std::tuple(&PartitionNumbers::disk_number, &PartitionNumbers::partition_number);
};

struct VolumeInfo {
    enum SystemFlags : uint8_t { HoldsWindows = 1, HoldsBootFiles = 2 };
    enum Header : uint8_t { NoHeader = 0, PartitionHeader = 3, RemovableDriveHeader = 5 };

    std::wstring volume_name; // device name
    std::wstring mount_path;  // the first drive root, empty for none
    std::wstring volume_label;
    uint64_t volume_size = 0; // bytes
    bool removable = false;
    uint8_t dynamic = 0; // 0 basic disk, 1 dynamic disk, 2 not determined
    uint8_t system_flags = 0;
    uint8_t fs_type = 0; // 0 none or other, 1 FAT, 2 FAT32, 3 NTFS
    uint8_t header_found = NoHeader;
    bool listed = false; // is one of the service's disks already
    std::vector<PartitionNumbers> extents;

    static constexpr auto fields =
        std::tuple(&VolumeInfo::volume_name, &VolumeInfo::mount_path, &VolumeInfo::volume_label,
                   &VolumeInfo::volume_size, &VolumeInfo::removable, &VolumeInfo::dynamic, &VolumeInfo::system_flags,
                   &VolumeInfo::fs_type, &VolumeInfo::header_found, &VolumeInfo::listed, &VolumeInfo::extents);
};
