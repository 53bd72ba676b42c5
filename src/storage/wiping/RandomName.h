// RandomName.h
// The last step of a wipe: the name of a file or folder goes before the entry does.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <string>

// Renames what was opened with the right to delete it, within its folder. `path` is its new one afterwards.
ErrorCode rename_to_random_name(const ScopedHandle& file, std::wstring& path);
