// FileIdentity.h
// Which file a handle was opened for, whatever leads there: another path may lead to the same one, and the same path
// to another one by now.
#pragma once

#include "common/threads/ScopedHandle.h"

#include <cstdint>

struct FileIdentity {
    uint32_t volume = 0;
    uint64_t index = 0;

    bool operator==(const FileIdentity&) const = default;
};

// False when the system cannot tell.
bool identify_file(ScopedHandle::Handle file, FileIdentity& identity);
