// RandomName.h
// The last step of a wipe: the name of a file or folder goes before the entry does.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <string>

// Renames a folder within its own.
ErrorCode rename_to_random_name(const std::wstring& path, std::wstring& new_path);

// The same for a file that was opened with the right to delete it. `path` is its new one afterwards.
ErrorCode rename_to_random_name(const ScopedHandle& file, std::wstring& path);
