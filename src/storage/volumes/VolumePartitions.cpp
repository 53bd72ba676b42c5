#include "storage/volumes/VolumePartitions.h"

#include "common/text/TextConversion.h"
#include "storage/dynamicdisks/LdmDatabase.h"
#include "storage/volumes/DiskInformation.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>
#include <charconv>

namespace {

ErrorCode extents_of(const std::wstring& volume_path, std::vector<VolumeExtent>& extents)
{
    const ErrorCode result = get_volume_extents(volume_path, extents);
    return result == Error::Success && extents.empty() ? Error::UnsupportedFormat : result;
}

ErrorCode find_ldm_volume(const std::wstring& volume_path, const Guid& guid, LdmScanResult& volume)
{
    std::vector<VolumeExtent> extents;
    ErrorCode result = extents_of(volume_path, extents);
    if (result != Error::Success)
        return result;
    PhysicalDrive drive;
    result = drive.open(L"\\\\.\\PhysicalDrive" + std::to_wstring(extents.front().disk));
    std::vector<LdmScanResult> volumes;
    if (result == Error::Success)
        result = read_ldm_database(drive, volumes);
    if (result != Error::Success)
        return result;
    const auto found = std::find_if(volumes.begin(), volumes.end(), [&](const LdmScanResult& one) { return one.guid == guid; });
    if (found == volumes.end())
        return Error::NotFound;
    volume = std::move(*found);
    return Error::Success;
}

}

ErrorCode volume_is_dynamic(const std::wstring& volume_path, bool& dynamic)
{
    std::vector<VolumeExtent> extents;
    std::vector<DiskPartitionEntry> table;
    ErrorCode result = extents_of(volume_path, extents);
    if (result == Error::Success)
        result = read_drive_layout(extents.front().disk, table);
    if (result == Error::Success)
        dynamic = !table.empty() && table.front().type == DynamicDiskPartition;
    return result;
}

ErrorCode basic_volume_partitions(const std::wstring& volume_path, std::vector<VolumePartition>& partitions)
{
    std::vector<VolumeExtent> extents;
    std::vector<DiskPartitionEntry> table;
    ErrorCode result = get_volume_extents(volume_path, extents);
    if (result != Error::Success)
        return result;
    if (extents.size() != 1)
        return Error::UnsupportedFormat;
    const VolumeExtent& extent = extents.front();
    result = read_drive_layout(extent.disk, table);
    if (result != Error::Success)
        return result;
    for (const DiskPartitionEntry& entry : table) {
        if (entry.type == DynamicDiskPartition)
            return Error::Failure;
        if (entry.start == extent.offset && entry.length == extent.length) {
            partitions.push_back({extent.disk, entry.number, entry.start, entry.length});
            return Error::Success;
        }
    }
    return Error::NotFound;
}

ErrorCode dynamic_volume_partitions(const std::wstring& volume_path, const Guid& guid, std::vector<VolumePartition>& partitions)
{
    LdmScanResult volume;
    ErrorCode result = find_ldm_volume(volume_path, guid, volume);
    for (const LdmDiskRecord& component : volume.disks)
        for (const LdmPartitionRecord& partition : component.partitions) {
            VolumePartition part{0, 0, partition.start, partition.size};
            result = parse_ldm_partition_name(partition.name, part.disk, part.number);
            if (result != Error::Success)
                return result;
            partitions.push_back(part);
        }
    return result;
}

ErrorCode dynamic_volume_size(const std::wstring& volume_path, const Guid& guid, uint64_t& bytes)
{
    LdmScanResult volume;
    const ErrorCode result = find_ldm_volume(volume_path, guid, volume);
    if (result == Error::Success)
        bytes = volume.size;
    return result;
}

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
