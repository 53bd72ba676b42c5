// Place.h
// Where a file or folder really lies, without the links that its path goes through: \Device\HarddiskVolume3\folder\file.
// Others may have a link lead elsewhere between a check of the path and the wipe.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <string>

// Both empty when the system cannot tell.
std::wstring place_of(const ScopedHandle& entry);
std::wstring place_of(const std::wstring& path); // of a link itself, not of what it leads to

// Also for a stream of the same file.
bool is_same_or_below(const std::wstring& place, const std::wstring& folder);
// Whether the path has led there without a link.
bool is_place_of_path(const std::wstring& place, const std::wstring& full_path);
