#include "storage/filesystems/fat/FatBootSector.h"

#include "storage/filesystems/SectorAccess.h"

#include <bit>
#include <vector>

namespace {

// Offsets in the boot sector, under the names of the published description.
enum BootField {
    BytsPerSec = 11,
    SecPerClus = 13,
    RsvdSecCnt = 14,
    NumFATs = 16,
    RootEntCnt = 17,
    TotSec16 = 19,
    FATSz16 = 22,
    TotSec32 = 32,
    FATSz32 = 36,
    ExtFlags = 40,
    RootClus = 44,
    FSInfo = 48,
    BkBootSec = 50,
};

constexpr size_t SmallDirtyFlag = 37; // FAT12 and FAT16
constexpr size_t LargeDirtyFlag = 65;
constexpr uint16_t OneFatInUse = 0x80; // the low four bits tell which

constexpr uint32_t InfoSignature = 0x41615252;
constexpr size_t InfoFreeCount = 488;
constexpr size_t InfoNextFree = 492;
constexpr uint32_t Unknown = 0xFFFFFFFF;

constexpr uint32_t MostClusters = 0x0FFFFFF5; // the numbers behind them have other meanings

uint64_t entries_in(uint64_t fat_bytes, FatType type)
{
    return type == FatType::Fat32 ? fat_bytes / 4 : type == FatType::Fat16 ? fat_bytes / 2 : fat_bytes * 2 / 3;
}

}

ErrorCode FatBootSector::read(BlockIODevice& volume)
{
    uint64_t length = 0;
    ErrorCode result = volume.length(length);
    if (result == Error::Success)
        result = read_at(volume, 0, m_bytes.data(), m_bytes.size());
    if (result != Error::Success)
        return result;
    return find_geometry(length) ? Error::Success : Error::UnsupportedFormat;
}

bool FatBootSector::find_geometry(uint64_t volume_length)
{
    const uint8_t* boot = m_bytes.data();
    const uint32_t sector = read_le<uint16_t>(boot + BytsPerSec);
    const uint32_t sectors_per_cluster = boot[SecPerClus];
    const uint32_t reserved = read_le<uint16_t>(boot + RsvdSecCnt);
    const uint32_t fats = boot[NumFATs];
    const uint32_t root_size = read_le<uint16_t>(boot + RootEntCnt) * 32;
    // Programs disagree about a root folder that ends within a sector.
    if (!std::has_single_bit(sector) || sector < 512 || sector > 4096 || !std::has_single_bit(sectors_per_cluster)
        || reserved == 0 || fats == 0 || root_size % sector != 0)
        return false;

    const uint32_t small_fat = read_le<uint16_t>(boot + FATSz16);
    const uint32_t fat_sectors = small_fat ? small_fat : read_le<uint32_t>(boot + FATSz32);
    const uint32_t root_sectors = root_size / sector;
    const uint64_t root = reserved + uint64_t(fats) * fat_sectors;
    const uint64_t data = root + root_sectors;
    if (data >= total_sectors() || uint64_t(total_sectors()) * sector > volume_length)
        return false;

    const uint32_t clusters = (total_sectors() - data) / sectors_per_cluster;
    const FatType type = clusters >= fewest_clusters(FatType::Fat32) ? FatType::Fat32
        : clusters >= fewest_clusters(FatType::Fat16)                ? FatType::Fat16
                                                                     : FatType::Fat12;
    // Programs disagree about the type of a volume whose fields contradict its size.
    if (clusters == 0 || clusters > MostClusters || (type == FatType::Fat32) != (small_fat == 0)
        || entries_in(uint64_t(fat_sectors) * sector, type) < uint64_t(clusters) + 2)
        return false;

    m_geometry = {type, sector, sector * sectors_per_cluster, reserved, fat_sectors, fats, static_cast<uint32_t>(root),
                  root_sectors, static_cast<uint32_t>(data), clusters};
    if (type != FatType::Fat32)
        return true;
    const uint32_t flags = read_le<uint16_t>(boot + ExtFlags);
    if (flags & OneFatInUse) {
        m_geometry.first_fat_sector += (flags & 0x0F) * fat_sectors;
        m_geometry.fat_copies = 1;
    }
    m_geometry.root_folder = read_le<uint32_t>(boot + RootClus);
    return (flags & OneFatInUse ? flags & 0x0F : 0) < fats && m_geometry.has_cluster(m_geometry.root_folder);
}

uint32_t FatBootSector::total_sectors() const
{
    const uint32_t small_total = read_le<uint16_t>(m_bytes.data() + TotSec16);
    return small_total ? small_total : read_le<uint32_t>(m_bytes.data() + TotSec32);
}

uint64_t FatBootSector::volume_size() const
{
    return m_geometry.sector_offset(total_sectors());
}

uint64_t FatBootSector::data_size() const
{
    return m_geometry.sector_offset(total_sectors() - m_geometry.first_data_sector);
}

ErrorCode FatBootSector::forget_free_clusters(BlockIODevice& volume) const
{
    if (m_geometry.type != FatType::Fat32)
        return Error::Success;
    const uint64_t offset = m_geometry.sector_offset(read_le<uint16_t>(m_bytes.data() + FSInfo));
    std::array<uint8_t, 512> info;
    const ErrorCode result = read_at(volume, offset, info.data(), info.size());
    if (result != Error::Success)
        return result;
    if (read_le<uint32_t>(info.data()) != InfoSignature)
        return Error::MalformedData;
    write_le(info.data() + InfoFreeCount, Unknown);
    write_le(info.data() + InfoNextFree, uint32_t(2));
    return write_at(volume, offset, info.data(), info.size());
}

ErrorCode FatBootSector::ask_for_check(BlockIODevice& volume) const
{
    auto marked = m_bytes;
    marked[m_geometry.type == FatType::Fat32 ? LargeDirtyFlag : SmallDirtyFlag] |= 1;
    return write_at(volume, 0, marked.data(), marked.size());
}

ErrorCode FatBootSector::set_cluster_count(BlockIODevice& volume, uint32_t count)
{
    const uint32_t total = m_geometry.first_data_sector + count * m_bytes[SecPerClus];
    const bool is_small = m_geometry.type != FatType::Fat32 && total <= 0xFFFF;
    if (m_geometry.type != FatType::Fat32)
        write_le(m_bytes.data() + TotSec16, static_cast<uint16_t>(is_small ? total : 0));
    if (!is_small)
        write_le(m_bytes.data() + TotSec32, total);
    m_geometry.cluster_count = count;
    ErrorCode result = write_at(volume, 0, m_bytes.data(), m_bytes.size());

    const uint32_t spare = read_le<uint16_t>(m_bytes.data() + BkBootSec);
    if (m_geometry.type != FatType::Fat32 || spare == 0)
        return result;
    std::vector<uint8_t> sector(m_geometry.bytes_per_sector);
    const uint32_t copies[][2] = {{0, spare}, {read_le<uint16_t>(m_bytes.data() + FSInfo), spare + 1}};
    for (const auto& [from, to] : copies) {
        if (to >= read_le<uint16_t>(m_bytes.data() + RsvdSecCnt))
            break; // no place of its own
        if (result == Error::Success)
            result = read_at(volume, m_geometry.sector_offset(from), sector.data(), sector.size());
        if (result == Error::Success)
            result = write_at(volume, m_geometry.sector_offset(to), sector.data(), sector.size());
    }
    return result;
}

ErrorCode get_fat_volume_size(BlockIODevice& volume, uint64_t& bytes)
{
    FatBootSector boot;
    const ErrorCode result = boot.read(volume);
    if (result == Error::Success)
        bytes = boot.volume_size();
    return result;
}

ErrorCode get_fat_data_size(BlockIODevice& volume, uint64_t& bytes)
{
    FatBootSector boot;
    const ErrorCode result = boot.read(volume);
    if (result == Error::Success)
        bytes = boot.data_size();
    return result;
}
