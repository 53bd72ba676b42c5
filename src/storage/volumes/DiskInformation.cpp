#include "storage/volumes/DiskInformation.h"

#include "common/threads/ScopedHandle.h"

#include <algorithm>
#include <cstddef>
#include <string>
#include <windows.h>
#include <winioctl.h>

namespace {

constexpr size_t LongestOldTable = 65;
constexpr size_t OldTableSize = offsetof(DRIVE_LAYOUT_INFORMATION, PartitionEntry) + LongestOldTable * sizeof(PARTITION_INFORMATION);
static_assert(OldTableSize == 2088);

constexpr size_t UsualGuidTable = 128; // entries
constexpr size_t LongestAnswer = 1 << 20;

constexpr uint8_t FilesPartition = 7;
constexpr uint8_t GuidTableFollows = 0xEE;
constexpr GUID BasicData = {0xEBD0A0A2, 0xB9E5, 0x4433, {0x87, 0xC0, 0x68, 0xB6, 0xB7, 0x26, 0x99, 0xC7}};
constexpr GUID DynamicDatabase = {0x5808C8AA, 0x7E8F, 0x42E0, {0x85, 0xD2, 0xE1, 0xE9, 0x04, 0x34, 0xCF, 0xB3}};
constexpr GUID DynamicData = {0xAF9B60A0, 0x1431, 0x4F62, {0xBC, 0x68, 0x33, 0x11, 0x71, 0x4A, 0x69, 0xAD}};

bool read_removable(HANDLE drive, bool& removable)
{
    DISK_GEOMETRY geometry{};
    DWORD size = 0;
    if (!DeviceIoControl(drive, IOCTL_DISK_GET_DRIVE_GEOMETRY, nullptr, 0, &geometry, sizeof geometry, &size, nullptr))
        return false;
    removable = geometry.MediaType == RemovableMedia;
    return true;
}

bool read_old_table(HANDLE drive, std::vector<DiskPartitionEntry>& partitions)
{
    alignas(DRIVE_LAYOUT_INFORMATION) uint8_t answer[OldTableSize] = {};
    DWORD size = 0;
    if (!DeviceIoControl(drive, IOCTL_DISK_GET_DRIVE_LAYOUT, nullptr, 0, answer, sizeof answer, &size, nullptr))
        return false;
    const auto table = reinterpret_cast<const DRIVE_LAYOUT_INFORMATION*>(answer);
    if (table->PartitionCount > 0 && table->PartitionEntry[0].PartitionType == GuidTableFollows)
        return false;
    for (DWORD i = 0; i < table->PartitionCount && i < LongestOldTable; ++i) {
        const PARTITION_INFORMATION& entry = table->PartitionEntry[i];
        partitions.push_back({entry.PartitionNumber, entry.PartitionType, static_cast<uint64_t>(entry.StartingOffset.QuadPart),
                              static_cast<uint64_t>(entry.PartitionLength.QuadPart)});
    }
    return true;
}

DiskPartitionEntry entry_of(const PARTITION_INFORMATION_EX& told)
{
    DiskPartitionEntry entry{told.PartitionNumber, 0, static_cast<uint64_t>(told.StartingOffset.QuadPart),
                             static_cast<uint64_t>(told.PartitionLength.QuadPart)};
    if (told.PartitionStyle == PARTITION_STYLE_MBR) {
        entry.type = told.Mbr.PartitionType;
        return entry;
    }
    const GUID& type = told.Gpt.PartitionType;
    if (type == DynamicDatabase || type == DynamicData)
        entry.type = DynamicDiskPartition;
    else if (type == BasicData)
        entry.type = FilesPartition;
    entry.is_reserved = type != BasicData;
    return entry;
}

// For drives with a GUID table, about which Windows does not answer the old request.
bool read_new_table(HANDLE drive, DriveLayout& layout)
{
    std::vector<uint64_t> answer; // aligned
    DWORD size = offsetof(DRIVE_LAYOUT_INFORMATION_EX, PartitionEntry) + UsualGuidTable * sizeof(PARTITION_INFORMATION_EX);
    for (;; size *= 2) {
        answer.assign(size / sizeof(uint64_t), 0);
        DWORD answered = 0;
        if (DeviceIoControl(drive, IOCTL_DISK_GET_DRIVE_LAYOUT_EX, nullptr, 0, answer.data(), size, &answered, nullptr))
            break;
        if (GetLastError() != ERROR_INSUFFICIENT_BUFFER || size > LongestAnswer)
            return false;
    }
    const auto table = reinterpret_cast<const DRIVE_LAYOUT_INFORMATION_EX*>(answer.data());
    layout.has_guid_table = table->PartitionStyle == PARTITION_STYLE_GPT;
    std::transform(table->PartitionEntry, table->PartitionEntry + table->PartitionCount, std::back_inserter(layout.partitions), entry_of);
    return true;
}

}

bool DriveLayout::is_dynamic() const
{
    const auto is_dynamic = [](const DiskPartitionEntry& entry) { return entry.type == DynamicDiskPartition; };
    // Before them a GUID table may have partitions that the system reserves.
    const auto end = has_guid_table || partitions.empty() ? partitions.end() : partitions.begin() + 1;
    return std::any_of(partitions.begin(), end, is_dynamic);
}

ErrorCode read_drive_layout(uint32_t disk, DriveLayout& layout)
{
    layout = {};
    const std::wstring path = L"\\\\.\\PhysicalDrive" + std::to_wstring(disk);
    const ScopedHandle drive(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
    if (!drive)
        return GetLastError() == ERROR_FILE_NOT_FOUND ? Error::PathNotFound : Error::Failure;
    const bool is_known = read_removable(drive.get(), layout.removable)
        && (read_old_table(drive.get(), layout.partitions) || read_new_table(drive.get(), layout));
    return is_known ? Error::Success : Error::Failure;
}
