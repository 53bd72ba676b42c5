#include "storage/filesystems/fat/FatTable.h"

#include "storage/filesystems/SectorAccess.h"

#include <algorithm>

namespace {

// The entries of FAT12 may cross the border of two sectors, but its whole table fits into one window, so
// that both are written together.
constexpr uint32_t WindowSectors = 64;

constexpr uint32_t entry_width(FatType type)
{
    return type == FatType::Fat32 ? 32 : type == FatType::Fat16 ? 16 : 12;
}

}

FatTable::FatTable(BlockIODevice& volume, const FatGeometry& geometry)
    : m_volume(volume), m_geometry(geometry), m_width(entry_width(geometry.type)),
      m_window(WindowSectors * geometry.bytes_per_sector)
{
}

ErrorCode FatTable::find(uint32_t cluster, uint32_t& place)
{
    if (!m_geometry.has_cluster(cluster))
        return Error::OutOfRange;
    const uint64_t byte = uint64_t(cluster) * m_width / 8;
    const ErrorCode result = load(byte / m_geometry.bytes_per_sector);
    place = byte - m_geometry.sector_offset(m_first);
    return result;
}

ErrorCode FatTable::load(uint32_t sector)
{
    if (sector >= m_first && sector - m_first < m_count)
        return Error::Success;
    ErrorCode result = flush();
    if (result != Error::Success)
        return result;
    m_first = sector / WindowSectors * WindowSectors;
    m_count = std::min(WindowSectors, m_geometry.fat_sectors - m_first);
    result = read_at(m_volume, m_geometry.sector_offset(m_geometry.first_fat_sector + m_first), m_window.data(),
                     m_count * m_geometry.bytes_per_sector);
    if (result != Error::Success)
        m_count = 0;
    return result;
}

ErrorCode FatTable::get(uint32_t cluster, FatEntry& entry)
{
    uint32_t offset = 0;
    const ErrorCode result = find(cluster, offset);
    if (result != Error::Success)
        return result;
    const uint8_t* place = m_window.data() + offset;
    uint32_t value = m_width == 32 ? read_le<uint32_t>(place) : read_le<uint16_t>(place);
    if (m_width == 12)
        value = cluster % 2 ? value >> 4 : value & 0xFFF;

    const uint32_t end = m_width == 32 ? 0x0FFFFFF8 : (1u << m_width) - 8;
    entry.value = value;
    if (value == 0)
        entry.kind = FatEntry::Free;
    else if (m_geometry.has_cluster(value))
        entry.kind = FatEntry::Link;
    else if (value == end - 1)
        entry.kind = FatEntry::Bad;
    else if (value >= end && value <= end + 7)
        entry.kind = FatEntry::End;
    else
        return value >= 2 && value < end - 8 ? Error::OutOfRange : Error::MalformedData;
    return Error::Success;
}

ErrorCode FatTable::set(uint32_t cluster, uint32_t value)
{
    uint32_t offset = 0;
    const ErrorCode result = find(cluster, offset);
    if (result != Error::Success)
        return result;
    uint8_t* place = m_window.data() + offset;
    if (m_width == 32) {
        write_le(place, value);
    } else if (m_width == 16) {
        write_le(place, static_cast<uint16_t>(value));
    } else {
        const uint16_t both = read_le<uint16_t>(place);
        write_le(place, static_cast<uint16_t>(cluster % 2 ? (both & 0x000F) | value << 4 : (both & 0xF000) | value));
    }
    m_changed_from = m_changed_to > 0 ? std::min(m_changed_from, offset) : offset;
    m_changed_to = std::max(m_changed_to, offset + (m_width == 32 ? 4 : 2));
    return Error::Success;
}

ErrorCode FatTable::flush()
{
    if (m_changed_to == 0)
        return Error::Success;
    const uint32_t sector = m_geometry.bytes_per_sector;
    const uint32_t from = m_changed_from / sector, to = (m_changed_to + sector - 1) / sector;
    for (uint32_t copy = 0; copy < m_geometry.fat_copies; ++copy) {
        const uint32_t start = m_geometry.first_fat_sector + copy * m_geometry.fat_sectors + m_first + from;
        const ErrorCode result = write_at(m_volume, m_geometry.sector_offset(start), m_window.data() + from * sector,
                                          (to - from) * sector);
        if (result != Error::Success)
            return result;
    }
    m_changed_from = m_changed_to = 0;
    return Error::Success;
}

ErrorCode FatTable::collect_free(uint32_t count, uint32_t boundary, std::vector<uint32_t>& free)
{
    if (count == 0)
        return Error::Success;
    // The last cluster never completes the count: one is left over.
    for (uint32_t cluster = 2, found = 0; m_geometry.has_cluster(cluster + 1); ++cluster) {
        FatEntry entry;
        const ErrorCode result = get(cluster, entry);
        if (result != Error::Success)
            return result;
        if (entry.kind != FatEntry::Free)
            continue;
        if (cluster < boundary)
            free.push_back(cluster);
        if (++found == count)
            return Error::Success;
    }
    return Error::NoSpace;
}
