#include "storage/volumes/VolumeLayout.h"

#include "common/text/TextConversion.h"
#include "common/values/Guid.h"
#include "storage/dynamicdisks/LdmDatabase.h"
#include "storage/volumes/DiskInformation.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>
#include <charconv>

namespace {

ErrorCode find_partition(const VolumeExtent& extent, const DriveLayout& drive, VolumeLayout& layout)
{
    for (const DiskPartitionEntry& entry : drive.partitions) {
        if (entry.type == DynamicDiskPartition)
            return Error::Failure;
        if (entry.start != extent.offset || entry.length != extent.length)
            continue;
        layout.is_reserved = entry.is_reserved;
        layout.partitions.push_back({extent.disk, entry.number, entry.start, entry.length});
        return Error::Success;
    }
    return Error::NotFound;
}

// The GUID in \\?\Volume{GUID}\ .
ErrorCode parse_volume_guid(const std::wstring& guid_path, Guid& guid)
{
    const size_t first = guid_path.find(L'{'), last = guid_path.rfind(L'}');
    if (first == std::wstring::npos || last == std::wstring::npos || last < first)
        return Error::MalformedData;
    std::string text;
    if (wide_to_ansi(guid_path.substr(first + 1, last - first - 1), text) != 0)
        return Error::OutOfMemory;
    return guid.parse(text) == 0 ? Error::Success : Error::Failure;
}

ErrorCode find_ldm_volume(uint32_t disk, const Guid& guid, LdmScanResult& volume)
{
    PhysicalDrive drive;
    ErrorCode result = drive.open(L"\\\\.\\PhysicalDrive" + std::to_wstring(disk));
    std::vector<LdmScanResult> volumes;
    if (result == Error::Success)
        result = read_ldm_database(drive, volumes);
    if (result != Error::Success)
        return result;
    const auto found = std::ranges::find(volumes, guid, &LdmScanResult::guid);
    if (found == volumes.end())
        return Error::NotFound;
    volume = std::move(*found);
    return Error::Success;
}

ErrorCode read_database(const std::wstring& guid_path, uint32_t disk, VolumeLayout& layout)
{
    Guid guid;
    LdmScanResult volume;
    ErrorCode result = parse_volume_guid(guid_path, guid);
    if (result == Error::Success)
        result = find_ldm_volume(disk, guid, volume);
    layout.size = volume.size;
    for (const LdmDiskRecord& component : volume.disks)
        for (const LdmPartitionRecord& partition : component.partitions) {
            VolumePartition part{0, 0, partition.start, partition.size};
            result = parse_ldm_partition_name(partition.name, part.disk, part.number);
            if (result != Error::Success)
                return result;
            layout.partitions.push_back(part);
        }
    return result;
}

ErrorCode layout_of_device(const std::wstring& device, VolumeLayout& layout)
{
    std::wstring guid_path;
    const ErrorCode result = get_volume_guid_path(device, guid_path);
    return result == Error::Success ? read_volume_layout(guid_path, layout) : result;
}

}

ErrorCode read_volume_layout(const std::wstring& guid_path, VolumeLayout& layout)
{
    std::vector<VolumeExtent> extents;
    DriveLayout drive;
    ErrorCode result = get_volume_extents(guid_path, extents);
    if (result == Error::Success)
        result = extents.empty() ? Error::UnsupportedFormat : read_drive_layout(extents.front().disk, drive);
    if (result != Error::Success)
        return result;
    layout.removable = drive.removable;
    layout.has_guid_table = drive.has_guid_table;
    layout.kind = drive.is_dynamic() ? VolumeKind::Dynamic : VolumeKind::Basic;
    if (layout.kind == VolumeKind::Dynamic)
        return read_database(guid_path, extents.front().disk, layout);
    for (const VolumeExtent& extent : extents)
        layout.size += extent.length;
    return extents.size() == 1 ? find_partition(extents.front(), drive, layout) : Error::UnsupportedFormat;
}

ErrorCode get_volume_size(const std::wstring& device, uint64_t& size)
{
    VolumeLayout layout;
    const ErrorCode result = layout_of_device(device, layout);
    size = layout.size;
    return size != 0 ? Error::Success : result;
}

ErrorCode volume_is_removable(const std::wstring& device, bool& removable)
{
    VolumeLayout layout;
    const ErrorCode result = layout_of_device(device, layout);
    removable = layout.removable;
    return layout.kind != VolumeKind::Unknown ? Error::Success : result;
}

ErrorCode parse_ldm_partition_name(const std::string& name, uint32_t& disk, uint32_t& partition)
{
    constexpr size_t Prefix = 4; // "Disk"
    if (name.find("Disk") == std::string::npos)
        return Error::UnsupportedFormat;
    const char* end = name.data() + name.size();
    const auto [after_disk, disk_error] = std::from_chars(name.data() + Prefix, end, disk);
    if (disk_error != std::errc() || after_disk == end || *after_disk != '-')
        return Error::UnsupportedFormat;
    const auto [after_partition, partition_error] = std::from_chars(after_disk + 1, end, partition);
    return partition_error == std::errc() && after_partition == end ? Error::Success : Error::UnsupportedFormat;
}
