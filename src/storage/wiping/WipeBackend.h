// WipeBackend.h
// What the passes of a wipe overwrite: a file or a partition. Offsets and sizes are in bytes.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>

class WipeBackend {
public:
    virtual ~WipeBackend() = default;

    virtual ErrorCode write(const void* data, int64_t size) = 0;
    virtual ErrorCode read(void* buffer, int64_t size) = 0; // everything or an error
    virtual ErrorCode seek(int64_t offset) = 0; // from the start
};
