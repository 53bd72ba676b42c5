// RandomName.h
// The last step of a wipe: the name of a file or folder goes before the entry does.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// Renames a file or folder within its folder.
ErrorCode rename_to_random_name(const std::wstring& path, std::wstring& new_path);

// A file that cannot be deleted keeps the random name.
ErrorCode delete_under_random_name(const std::wstring& path, std::wstring& new_path);
ErrorCode delete_under_random_name(const std::wstring& path);
