#include "storage/filesystems/fat/FatRelocation.h"

#include "storage/filesystems/fat/FatDirEntry.h"

#include <algorithm>

namespace {

constexpr uint32_t CopiedAtOnce = 1 << 20; // bytes

}

FatRelocation::FatRelocation(BlockIODevice& volume, const FatGeometry& geometry, uint32_t boundary)
    : m_volume(volume), m_geometry(geometry), m_boundary(boundary), m_table(volume, geometry),
      m_walker(volume, geometry, m_table, boundary)
{
}

ErrorCode FatRelocation::prepare()
{
    for (uint32_t cluster = m_boundary; m_geometry.has_cluster(cluster); ++cluster) {
        FatEntry entry;
        const ErrorCode result = m_table.get(cluster, entry);
        if (result != Error::Success)
            return result;
        if (entry.in_chain())
            m_moves.push_back({cluster, entry.value, 0});
    }
    if (m_moves.empty())
        return Error::Success;
    if (m_geometry.type == FatType::Fat32 && m_geometry.root_folder >= m_boundary)
        return Error::NoSpace;

    std::vector<uint32_t> free;
    const ErrorCode result = m_table.collect_free(m_geometry.cluster_count + 2 - m_boundary, m_boundary, free);
    if (result != Error::Success)
        return result;
    for (size_t i = 0; i < m_moves.size(); ++i)
        m_moves[i].to = free[i];
    return m_walker.walk();
}

ErrorCode FatRelocation::run()
{
    ErrorCode result = copy_clusters();
    if (result == Error::Success)
        result = redirect_entries(true);
    if (result == Error::Success)
        result = link_copies();
    if (result == Error::Success)
        result = m_volume.flush();
    if (result == Error::Success)
        result = redirect_links();
    if (result == Error::Success)
        result = redirect_entries(false);
    if (result == Error::Success)
        result = m_volume.flush();
    if (result == Error::Success)
        result = free_tail();
    return result == Error::Success ? m_volume.flush() : result;
}

uint32_t FatRelocation::new_place(uint32_t cluster) const
{
    if (cluster < m_boundary)
        return cluster;
    return std::lower_bound(m_moves.begin(), m_moves.end(), cluster,
                            [](const Move& move, uint32_t wanted) { return move.from < wanted; })->to;
}

ErrorCode FatRelocation::copy_clusters()
{
    const uint32_t size = m_geometry.bytes_per_cluster;
    std::vector<uint8_t> buffer(std::max(size, CopiedAtOnce));
    for (size_t next = 0; next < m_moves.size();) {
        const Move& first = m_moves[next];
        uint32_t run = 1;
        while (next + run < m_moves.size() && (run + 1) * size <= buffer.size() && m_moves[next + run].from == first.from + run
               && m_moves[next + run].to == first.to + run)
            ++run;
        ErrorCode result = read_at(m_volume, m_geometry.cluster_offset(first.from), buffer.data(), run * size);
        if (result == Error::Success)
            result = write_at(m_volume, m_geometry.cluster_offset(first.to), buffer.data(), run * size);
        if (result != Error::Success)
            return result;
        next += run;
    }
    return Error::Success;
}

ErrorCode FatRelocation::link_copies()
{
    for (const Move& move : m_moves) {
        const bool is_link = m_geometry.has_cluster(move.entry);
        const ErrorCode result = m_table.set(move.to, is_link ? new_place(move.entry) : move.entry);
        if (result != Error::Success)
            return result;
    }
    return m_table.flush();
}

ErrorCode FatRelocation::redirect_links()
{
    for (const uint32_t cluster : m_walker.links()) {
        FatEntry entry;
        ErrorCode result = m_table.get(cluster, entry);
        if (result == Error::Success)
            result = m_table.set(cluster, new_place(entry.value));
        if (result != Error::Success)
            return result;
    }
    return m_table.flush();
}

// The entries of folders that lie in the tail themselves are changed in the folders' copies, all others in place.
ErrorCode FatRelocation::redirect_entries(bool in_copies)
{
    const auto& entries = m_walker.entries();
    std::vector<uint8_t> buffer;
    for (auto next = entries.begin(); next != entries.end();) {
        const Block block = block_of(next->offset);
        const auto end = std::find_if(next, entries.end(), [&](const FatFolderReference& entry) {
            return entry.offset < block.start || entry.offset >= block.start + block.size;
        });
        if ((block.cluster >= m_boundary) == in_copies) {
            const uint64_t place = in_copies ? m_geometry.cluster_offset(new_place(block.cluster)) : block.start;
            buffer.resize(block.size);
            ErrorCode result = read_at(m_volume, place, buffer.data(), block.size);
            for (auto entry = next; entry != end; ++entry)
                FatDirEntry::set_first_cluster(buffer.data() + (entry->offset - block.start), m_geometry.type,
                                               new_place(entry->cluster));
            if (result == Error::Success)
                result = write_at(m_volume, place, buffer.data(), block.size);
            if (result != Error::Success)
                return result;
        }
        next = end;
    }
    return Error::Success;
}

// The cluster around a byte, or the sector of a root folder that is not in clusters.
FatRelocation::Block FatRelocation::block_of(uint64_t offset) const
{
    const uint64_t data = m_geometry.cluster_offset(2);
    if (offset < data)
        return {0, offset / m_geometry.bytes_per_sector * m_geometry.bytes_per_sector, m_geometry.bytes_per_sector};
    const uint32_t cluster = 2 + (offset - data) / m_geometry.bytes_per_cluster;
    return {cluster, m_geometry.cluster_offset(cluster), m_geometry.bytes_per_cluster};
}

ErrorCode FatRelocation::free_tail()
{
    for (const Move& move : m_moves) {
        const ErrorCode result = m_table.set(move.from, 0);
        if (result != Error::Success)
            return result;
    }
    return m_table.flush();
}
