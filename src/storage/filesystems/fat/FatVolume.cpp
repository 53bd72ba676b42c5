#include "storage/filesystems/fat/FatVolume.h"

#include "storage/filesystems/fat/FatRelocation.h"

#include <algorithm>

namespace {

constexpr int64_t LeastKept = 32 << 20;
constexpr int64_t SpareClusters = 100;

}

ErrorCode FatVolume::open(BlockIODevice& volume)
{
    const ErrorCode result = m_boot.read(volume);
    m_volume = result == Error::Success ? &volume : nullptr;
    return result;
}

ErrorCode FatVolume::count_removed(int64_t bytes, uint32_t& clusters) const
{
    if (!m_volume)
        return Error::NotConnected;
    const FatGeometry& geometry = m_boot.geometry();
    const int64_t removable = geometry.cluster_count - fewest_clusters(geometry.type);
    if (bytes < 0 || bytes > removable * geometry.bytes_per_cluster)
        return Error::NoSpace;
    clusters = (bytes + geometry.bytes_per_cluster - 1) / geometry.bytes_per_cluster;
    return Error::Success;
}

ErrorCode FatVolume::shrink(int64_t bytes, uint64_t& new_size)
{
    uint32_t removed = 0;
    ErrorCode result = count_removed(bytes, removed);
    if (result != Error::Success)
        return result;
    const uint32_t left = m_boot.geometry().cluster_count - removed;
    FatRelocation relocation(*m_volume, m_boot.geometry(), left + 2);
    result = relocation.prepare();
    if (result == Error::Success)
        result = m_boot.forget_free_clusters(*m_volume);
    if (result == Error::Success && relocation.is_needed())
        result = m_boot.ask_for_check(*m_volume);
    if (result == Error::Success && relocation.is_needed())
        result = relocation.run();
    if (result == Error::Success)
        result = m_boot.set_cluster_count(*m_volume, left);
    if (result == Error::Success)
        result = m_volume->flush();
    if (result == Error::Success)
        new_size = m_boot.volume_size();
    return result;
}

ErrorCode FatVolume::shrink_max(uint64_t& new_size)
{
    if (!m_volume)
        return Error::NotConnected;
    const FatGeometry& geometry = m_boot.geometry();
    const int64_t kept = std::max(LeastKept, (fewest_clusters(geometry.type) + SpareClusters) * geometry.bytes_per_cluster);
    return shrink(static_cast<int64_t>(m_boot.data_size()) - kept, new_size);
}

ErrorCode FatVolume::can_shrink(int64_t bytes)
{
    uint32_t removed = 0;
    const ErrorCode result = count_removed(bytes, removed);
    if (result != Error::Success)
        return result;
    std::vector<uint32_t> free;
    return FatTable(*m_volume, m_boot.geometry()).collect_free(removed, m_boot.geometry().cluster_count + 2 - removed, free);
}
