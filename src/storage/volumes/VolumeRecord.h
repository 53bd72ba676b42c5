// VolumeRecord.h
// The computer's volumes, each with all that the system tells about it.
#pragma once

#include "storage/volumes/VolumeInformation.h"
#include "storage/volumes/VolumeLayout.h"

namespace VolumeFlags {
inline constexpr uint8_t System = 1; // holds the Windows folder
inline constexpr uint8_t Boot = 2;   // holds the files that start Windows, or is reserved for what the system needs
}

struct VolumeRecord : VolumeLayout {
    std::wstring name;       // \Device\HarddiskVolume3
    std::wstring mount_path; // E:\ , or empty
    std::wstring label;
    uint32_t serial = 0; // which formatting gives anew; 0 without a file system
    bool incomplete = true; // a question about it was not answered
    uint8_t flags = 0;
    FsType fs_type = FsType::None;
};

// Appends every present volume, also those that cannot be described whole. CD and floppy drives are left out.
ErrorCode list_volumes(std::vector<VolumeRecord>& volumes);

// Their names only, for which no drive has to wake up.
ErrorCode list_volume_names(std::vector<std::wstring>& names);

// A failure leaves in the record what was found before it.
ErrorCode fill_volume_info(const std::wstring& device, VolumeRecord& record);

// Whether Windows runs or starts from the volume. One that cannot be described may be it.
bool is_system_volume(const std::wstring& device);
