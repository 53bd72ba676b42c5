// MountPoints.h
// Where volumes are mounted. A volume has two names here: its NT device name, \Device\HarddiskVolume3,
// and its GUID path, \\?\Volume{GUID}\ with the closing backslash, which most system calls want.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>
#include <vector>

// One entry of the mount manager. As a query it asks for what equals the fields that are not empty.
struct MountPointRecord {
    std::wstring symbolic_link; // \DosDevices\E: or \??\Volume{GUID}
    std::vector<uint8_t> unique_id;
    std::wstring device;

    // The system's MOUNTMGR_MOUNT_POINT form; OutOfMemory when it doesn't fit the room.
    ErrorCode to_mount_point(void* buffer, uint32_t room, uint32_t& used) const;
    // `entry` is one MOUNTMGR_MOUNT_POINT of the answer that begins at `answer`.
    ErrorCode read(const void* entry, const void* answer);
};

ErrorCode query_mount_points(const MountPointRecord& query, std::vector<MountPointRecord>& points);

// A device has more than one name. This is the one that the system's lists give for it; what is no volume keeps its own.
std::wstring volume_device_name(const std::wstring& device);

// The volume that Windows runs from. The mount manager tells it, who knows no letters that users have defined.
ErrorCode find_windows_volume(std::wstring& device, char& letter);

// NotFound when the device has no volume GUID.
ErrorCode get_volume_guid_path(const std::wstring& device, std::wstring& guid_path);

// The first mount path on a drive letter, E:\ or C:\Data\Vol\. Stays as it is when there is none.
ErrorCode volume_mount_path(const std::wstring& guid_path, std::wstring& mount_path);

// The letter that shows the volume's root; 0 when there is none.
ErrorCode volume_drive_letter(const std::wstring& guid_path, char& letter);

ErrorCode volume_name_for_mount_point(const std::wstring& mount_path, std::wstring& guid_path);

// `mount_path` ends in a backslash.
ErrorCode set_mount_point(const std::wstring& mount_path, const std::wstring& device);

// Every letter and folder where the volume is mounted.
ErrorCode list_mount_paths(const std::wstring& device, std::vector<std::wstring>& paths);

// Removes every letter and folder of the volume; one that the system keeps is no failure.
ErrorCode delete_mount_points(const std::wstring& device);
