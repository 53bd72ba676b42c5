// InPlacePreparation.h
// Makes a volume ready to be encrypted with its files in place: its file system ends earlier, so that there is room
// for the header, which will say that the encryption has yet to begin.
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"
#include "storage/filesystems/FSVolume.h"

class InPlacePreparation {
public:
    // The volume is locked and dismounted. `shrink` is what its file system has to give up, in bytes; 0 for an
    // NTFS one, which is shortened beforehand.
    InPlacePreparation(BlockIODevice& volume, FsType type, int64_t shrink);

    // UnsupportedFormat for other file systems, NoSpace for one that is too full. The caller writes the header.
    ErrorCode run(CryptoHeaderInfo& header);

    // What has to be free behind the file system: for the header, and for the encryption while it goes on.
    static uint64_t room_behind(uint64_t volume_size, uint32_t sector_size);

private:
    ErrorCode shrink_file_system();

    BlockIODevice& m_volume;
    const FsType m_type;
    const int64_t m_shrink;
};
