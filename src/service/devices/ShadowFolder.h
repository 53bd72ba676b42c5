// ShadowFolder.h
// Where the shadow copies of a device are kept while it is connected:
//     ROOT\service account\SHA-1 of the device's instance id\time of the connection
// The file device.txt beside the connections names the device.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

struct Device;

// The full path on a drive in the form that has no limit of 260 characters; any other path as it is.
std::wstring long_path(const std::wstring& full_path);

// A full path without a "\" at its end, as the paths below it must begin.
std::wstring shadow_root_path(const std::wstring& folder);

// Makes the folder and in it the service account's, which only the system and the administrators may read: shadow
// copies are other people's files.
ErrorCode make_shadow_root(const std::wstring& root);

// Makes the folder of a new connection.
ErrorCode make_shadow_folder(const std::wstring& root, const Device& device, std::wstring& folder);

// The path of a file's shadow copy, which is its path on the device below the shadow folder. Empty when
// the device has no such folder, or when the path would lead out of it.
std::wstring shadow_file_path(const std::wstring& folder, const std::wstring& relative_path);

// E:\docs\a.txt is \docs\a.txt on its device.
std::wstring path_on_device(const std::wstring& path);
