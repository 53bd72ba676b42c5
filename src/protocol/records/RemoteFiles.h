// RemoteFiles.h
// Drives and folder entries of the service's computer, for file dialogs.
#pragma once

#include "protocol/records/RecordFields.h"

enum class DriveKind : uint8_t { FixedOrOther = 0, Removable = 1, Floppy = 3, CdRom = 4, Desktop = 5, Documents = 6 };

struct DriveInfo {
    std::wstring name;
    uint8_t kind = 0; // a DriveKind, or what a newer service knows
    std::wstring path;

    static constexpr auto fields = std::tuple(&DriveInfo::name, &DriveInfo::kind, &DriveInfo::path);
};

struct FileSystemEntry {
    std::wstring name;
    bool is_file = false;

    static constexpr auto fields = std::tuple(&FileSystemEntry::name, &FileSystemEntry::is_file);
};
