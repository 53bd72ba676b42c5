#include "storage/filesystems/FSVolume.h"

#include "storage/filesystems/NTFSVolume.h"
#include "storage/filesystems/fat/FatVolume.h"

std::unique_ptr<FSVolume> FSVolume::create(FsType type, ErrorCode& error)
{
    error = Error::Success;
    switch (type) {
    case FsType::Fat:
    case FsType::Fat32: return std::make_unique<FatVolume>();
    case FsType::Ntfs: return std::make_unique<NTFSVolume>();
    default: error = Error::UnsupportedFormat; return nullptr;
    }
}

ErrorCode get_fs_size(FsType type, BlockIODevice& volume, uint64_t& bytes)
{
    return type == FsType::Ntfs ? get_ntfs_volume_size(volume, bytes) : get_fat_volume_size(volume, bytes);
}
