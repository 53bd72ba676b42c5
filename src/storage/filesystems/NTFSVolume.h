// NTFSVolume.h
// NTFS file systems are shortened by a program of its own, beforehand: this class has nothing left to do.
#pragma once

#include "storage/filesystems/FSVolume.h"

#include <string>

class NTFSVolume final : public FSVolume {
public:
    ErrorCode open(BlockIODevice&) override { return Error::Success; }
    ErrorCode shrink(int64_t bytes, uint64_t& new_size) override;
    ErrorCode shrink_max(uint64_t&) override { return Error::Failure; }
    ErrorCode can_shrink(int64_t) override { return Error::Success; }
    void close() override {}
};

// UnsupportedFormat for a first sector that is not NTFS.
ErrorCode get_ntfs_volume_size(BlockIODevice& volume, uint64_t& bytes);

inline constexpr wchar_t NtfsResizeProgram[] = L"ntfsresize.exe"; // comes from elsewhere and may be missing

// Runs that program of the folder (with its final "\"), which makes the file system `bytes` shorter.
// The device is a volume's GUID path without the closing backslash. Waits without limit.
ErrorCode run_ntfsresize(const std::wstring& tool_folder, const std::wstring& device, uint32_t bytes);

// Lets the system check the volume and mend what it finds. Waits without limit.
ErrorCode run_chkdsk_ntfs(const std::wstring& volume_path);
