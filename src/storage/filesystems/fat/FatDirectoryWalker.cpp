#include "storage/filesystems/fat/FatDirectoryWalker.h"

#include "storage/filesystems/fat/FatDirEntry.h"

#include <algorithm>

namespace {

constexpr uint32_t DeepestFolder = 999; // the root is the first

bool has_name(const uint8_t* entry, const char (&name)[4])
{
    return std::equal(name, name + 3, entry);
}

}

FatDirectoryWalker::FatDirectoryWalker(BlockIODevice& volume, const FatGeometry& geometry, FatTable& table, uint32_t boundary)
    : m_volume(volume), m_geometry(geometry), m_table(table), m_boundary(boundary), m_used(geometry.cluster_count + 2),
      m_claimed(geometry.cluster_count + 2)
{
}

ErrorCode FatDirectoryWalker::walk()
{
    ErrorCode result = read_chains();
    if (result != Error::Success)
        return result;
    const uint32_t root = m_geometry.type == FatType::Fat32 ? m_geometry.root_folder : 0;
    if (root != 0 && !claim(root))
        return Error::MalformedData;
    m_folders.push_back({root, 0, 1});
    while (!m_folders.empty() && result == Error::Success) {
        const Folder folder = m_folders.back();
        m_folders.pop_back();
        result = read_folder(folder);
    }
    return result;
}

// False for a cluster that belongs to something else already, or to nothing.
bool FatDirectoryWalker::claim(uint32_t cluster)
{
    if (m_claimed[cluster] || !m_used[cluster])
        return false;
    m_claimed[cluster] = true;
    return true;
}

ErrorCode FatDirectoryWalker::read_chains()
{
    for (uint32_t cluster = 2; m_geometry.has_cluster(cluster); ++cluster) {
        FatEntry entry;
        const ErrorCode result = m_table.get(cluster, entry);
        if (result != Error::Success)
            return result;
        m_used[cluster] = entry.in_chain();
        if (entry.kind != FatEntry::Link)
            continue;
        if (m_claimed[entry.value])
            return Error::MalformedData;
        m_claimed[entry.value] = true;
        if (cluster < m_boundary && entry.value >= m_boundary)
            m_links.push_back(cluster);
    }
    const bool dangling = !std::equal(m_claimed.begin(), m_claimed.end(), m_used.begin(),
                                      [](bool claimed, bool used) { return used || !claimed; });
    return dangling ? Error::MalformedData : Error::Success;
}

ErrorCode FatDirectoryWalker::read_folder(const Folder& folder)
{
    bool ended = false;
    if (folder.cluster == 0)
        return read_entries(folder, m_geometry.sector_offset(m_geometry.root_folder),
                            m_geometry.root_sectors * m_geometry.bytes_per_sector, ended);
    for (FatEntry next{FatEntry::Link, folder.cluster}; next.kind == FatEntry::Link;) {
        const uint32_t cluster = next.value;
        ErrorCode result = read_entries(folder, m_geometry.cluster_offset(cluster), m_geometry.bytes_per_cluster, ended);
        if (result == Error::Success && !ended)
            result = m_table.get(cluster, next);
        if (result != Error::Success || ended)
            return result;
    }
    return Error::Success;
}

ErrorCode FatDirectoryWalker::read_entries(const Folder& folder, uint64_t offset, uint32_t size, bool& ended)
{
    m_buffer.resize(size);
    ErrorCode result = read_at(m_volume, offset, m_buffer.data(), size);
    for (uint32_t place = 0; place < size && result == Error::Success; place += FatDirEntry::Size) {
        const uint8_t* entry = m_buffer.data() + place;
        ended = entry[0] == FatDirEntry::EndOfFolder;
        if (ended)
            break;
        if (entry[0] != FatDirEntry::Deleted && !(entry[FatDirEntry::Attributes] & FatDirEntry::VolumeLabel))
            result = visit(folder, entry, offset + place);
    }
    return result;
}

ErrorCode FatDirectoryWalker::visit(const Folder& folder, const uint8_t* entry, uint64_t offset)
{
    const uint32_t cluster = FatDirEntry::first_cluster(entry, m_geometry.type);
    if (cluster == 0)
        return Error::Success; // an empty file, or the root as a parent
    if (!m_geometry.has_cluster(cluster))
        return Error::OutOfRange;

    const bool is_self = has_name(entry, ".  "), is_parent = has_name(entry, ".. ");
    if (!is_self && !is_parent) {
        if (!claim(cluster))
            return Error::MalformedData;
        if (entry[FatDirEntry::Attributes] & FatDirEntry::Folder) {
            if (folder.depth == DeepestFolder)
                return Error::NestingLimit;
            // The root is written as 0 in the folders below it, also where it is a chain.
            m_folders.push_back({cluster, folder.depth == 1 ? 0 : folder.cluster, folder.depth + 1});
        }
    }
    if (cluster >= m_boundary)
        m_entries.push_back({offset, is_self ? folder.cluster : is_parent ? folder.parent : cluster});
    return Error::Success;
}
