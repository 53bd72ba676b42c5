// FSVolume.h
// The file system of a volume, as far as it can give up space at its end.
#pragma once

#include "storage/volumes/BlockIODevice.h"
#include "storage/volumes/VolumeInformation.h"

#include <memory>

class FSVolume {
public:
    virtual ~FSVolume() = default;

    // Null and UnsupportedFormat for a type that cannot be shortened.
    static std::unique_ptr<FSVolume> create(FsType type, ErrorCode& error);

    // The device stays the caller's; nobody else may write to it until close.
    virtual ErrorCode open(BlockIODevice& volume) = 0;

    // Gives up at least `bytes`; `new_size` is what the file system takes afterwards, in bytes.
    virtual ErrorCode shrink(int64_t bytes, uint64_t& new_size) = 0;
    virtual ErrorCode shrink_max(uint64_t& new_size) = 0;
    virtual ErrorCode can_shrink(int64_t bytes) = 0;
    virtual void close() = 0;
};

// How far the file system reaches, in bytes. UnsupportedFormat when the volume has another one.
ErrorCode get_fs_size(FsType type, BlockIODevice& volume, uint64_t& bytes);
