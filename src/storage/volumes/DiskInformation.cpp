#include "storage/volumes/DiskInformation.h"

#include <cstddef>
#include <string>
#include <windows.h>
#include <winioctl.h>

namespace {

constexpr size_t LongestTable = 65;
constexpr size_t LayoutSize = offsetof(DRIVE_LAYOUT_INFORMATION, PartitionEntry) + LongestTable * sizeof(PARTITION_INFORMATION);
static_assert(LayoutSize == 2088);

}

ErrorCode open_disk(uint32_t number, uint32_t access, ScopedHandle& drive)
{
    const std::wstring path = L"\\\\.\\PhysicalDrive" + std::to_wstring(number);
    drive = ScopedHandle(CreateFileW(path.c_str(), access, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
    if (drive)
        return Error::Success;
    return GetLastError() == ERROR_FILE_NOT_FOUND ? Error::PathNotFound : Error::Failure;
}

ErrorCode read_drive_layout(uint32_t disk, std::vector<DiskPartitionEntry>& partitions)
{
    ScopedHandle drive;
    const ErrorCode result = open_disk(disk, GENERIC_READ, drive);
    if (result != Error::Success)
        return result;
    alignas(DRIVE_LAYOUT_INFORMATION) uint8_t answer[LayoutSize] = {};
    DWORD size = 0;
    if (!DeviceIoControl(drive.get(), IOCTL_DISK_GET_DRIVE_LAYOUT, nullptr, 0, answer, sizeof answer, &size, nullptr))
        return Error::Failure;
    const auto layout = reinterpret_cast<const DRIVE_LAYOUT_INFORMATION*>(answer);
    partitions.clear();
    for (DWORD i = 0; i < layout->PartitionCount && i < LongestTable; ++i) {
        const PARTITION_INFORMATION& entry = layout->PartitionEntry[i];
        partitions.push_back({entry.PartitionNumber, entry.PartitionType, static_cast<uint64_t>(entry.StartingOffset.QuadPart),
                              static_cast<uint64_t>(entry.PartitionLength.QuadPart)});
    }
    return Error::Success;
}

ErrorCode disk_is_removable(uint32_t disk, bool& removable)
{
    ScopedHandle drive;
    const ErrorCode result = open_disk(disk, FILE_READ_ATTRIBUTES, drive);
    if (result != Error::Success)
        return result;
    DISK_GEOMETRY geometry{};
    DWORD size = 0;
    if (!DeviceIoControl(drive.get(), IOCTL_DISK_GET_DRIVE_GEOMETRY, nullptr, 0, &geometry, sizeof geometry, &size, nullptr))
        return Error::Failure;
    removable = geometry.MediaType == RemovableMedia;
    return Error::Success;
}
