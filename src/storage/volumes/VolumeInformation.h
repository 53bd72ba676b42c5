// VolumeInformation.h
// What the system tells about one volume. A root path is a drive's root, X:\, or a volume's GUID path;
// a device is an NT device name, \Device\HarddiskVolume3.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

enum class FsType : uint32_t { None = 0, Fat = 1, Fat32 = 2, Ntfs = 3 };

// A part of a physical drive; offset and length in bytes.
struct VolumeExtent {
    uint32_t disk = 0; // the n of \\.\PhysicalDrive<n>
    uint64_t offset = 0;
    uint64_t length = 0;
};

// A volume without a recognised file system has type None and an empty label.
ErrorCode get_fs_type(const std::wstring& root_path, FsType& type);
bool has_file_system(const std::wstring& root_path); // of whatever type
ErrorCode get_volume_label(const std::wstring& root_path, std::wstring& label);
ErrorCode get_volume_serial(const std::wstring& root_path, uint32_t& serial); // 0 for none
ErrorCode set_volume_label(const std::wstring& root_path, const std::wstring& label);

// `volume_path` is any path that opens the volume, with or without a closing backslash.
ErrorCode get_volume_extents(const std::wstring& volume_path, std::vector<VolumeExtent>& extents);

// A volume that somebody holds is present too.
bool volume_is_present(const std::wstring& device);

// Whether a full path leads everybody to where it leads the user whom this thread acts as. Users can have a drive letter, or the
// network's name, lead elsewhere for themselves alone. Of a letter that only this user has nobody can tell.
std::optional<bool> means_the_same_to_all(const std::wstring& full_path);

// The NT device name behind a DOS device name such as X:, \\.\X: or the path of a device interface.
ErrorCode list_dos_devices(const std::wstring& name, std::wstring& device);
