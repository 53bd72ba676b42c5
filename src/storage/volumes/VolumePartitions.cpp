#include "storage/volumes/VolumePartitions.h"

#include "storage/volumes/DiskInformation.h"
#include "storage/volumes/VolumeInformation.h"

namespace {

ErrorCode extents_of(const std::wstring& volume_path, std::vector<VolumeExtent>& extents)
{
    const ErrorCode result = get_volume_extents(volume_path, extents);
    return result == Error::Success && extents.empty() ? Error::UnsupportedFormat : result;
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
