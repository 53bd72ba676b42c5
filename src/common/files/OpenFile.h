// OpenFile.h
// For files that are opened once, looked at and then changed, wherever their path leads by then.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <cstdint>
#include <windows.h>

// Whoever only looks, or deletes, keeps nobody else from the file.
inline constexpr DWORD ShareWithAll = FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE;

// Which file a handle was opened for: another path may lead to the same one, and the same path to another one by now.
struct FileIdentity {
    uint32_t volume = 0;
    uint64_t index = 0;

    bool operator==(const FileIdentity&) const = default;
};

// False when the system cannot tell.
bool identify_file(ScopedHandle::Handle file, FileIdentity& identity);

// A file, folder or link that was opened with the right to delete it goes when the last handle is closed.
bool delete_open_file(ScopedHandle::Handle file);
