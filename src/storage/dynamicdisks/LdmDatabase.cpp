#include "storage/dynamicdisks/LdmDatabase.h"

#include "storage/dynamicdisks/LdmRecord.h"

#include <algorithm>
#include <array>
#include <cstdio>
#include <cstring>
#include <optional>

namespace {

constexpr uint64_t SectorSize = 512;
constexpr uint64_t RecordsPerSector = SectorSize / LdmRecord::Size;

constexpr uint64_t PrimaryHeaderSector = 6;
constexpr uint64_t ConfigurationSize = 2048; // sectors, on every disk that Windows made
constexpr uint64_t LargestDatabase = 4 * ConfigurationSize * SectorSize;

using Sector = std::array<uint8_t, SectorSize>;

uint64_t number(const Sector& sector, size_t place, size_t size)
{
    uint64_t value = 0;
    for (size_t i = 0; i < size; ++i)
        value = value << 8 | sector[place + i];
    return value;
}

template <size_t Size> bool has_text(const Sector& sector, size_t place, const char (&text)[Size], bool with_end)
{
    return std::memcmp(sector.data() + place, text, with_end ? Size : Size - 1) == 0;
}

bool refuse(const char* reason)
{
    std::puts(reason);
    return false;
}

// Sizes and starts are in sectors.
struct LdmPrivateHeader {
    uint32_t version = 0; // major and minor, 16 bits each
    uint64_t disk_start = 0;
    uint64_t disk_size = 0;
    uint64_t configuration_start = 0;
    uint64_t configuration_size = 0;

    bool operator==(const LdmPrivateHeader&) const = default;
};

struct TableOfContents {
    uint64_t records_start = 0; // from the start of the configuration
    uint64_t records_size = 0;
    uint64_t log_start = 0;
    uint64_t log_size = 0;

    bool operator==(const TableOfContents&) const = default;
};

class LdmReader {
public:
    explicit LdmReader(BlockIODevice& drive) : m_drive(drive) {}

    bool read(std::vector<LdmScanResult>& volumes);

private:
    bool read_sector(uint64_t number, Sector& sector);
    bool read_private_header(uint64_t sector_number, LdmPrivateHeader& header);
    bool load_private_headers();
    bool load_table_of_contents();
    bool load_database_header();
    void parse_database_record(const uint8_t* bytes);
    void link();

    BlockIODevice& m_drive;
    LdmPrivateHeader m_header;
    TableOfContents m_contents;
    uint64_t m_record_count = 0;

    std::vector<LdmScanResult> m_volumes;
    std::vector<LdmDiskRecord> m_disks;
    std::vector<LdmPartitionRecord> m_partitions;
};

bool LdmReader::read_sector(uint64_t number, Sector& sector)
{
    if (number <= INT64_MAX / SectorSize && m_drive.seek(number * SectorSize) == Error::Success
        && m_drive.read(sector.data(), sector.size()) == Error::Success)
        return true;
    std::printf("Error: can`t read sector %llu\n", static_cast<unsigned long long>(number));
    return false;
}

bool LdmReader::read_private_header(uint64_t sector_number, LdmPrivateHeader& header)
{
    Sector sector;
    if (!read_sector(sector_number, sector))
        return false;
    if (!has_text(sector, 0, "PRIVHEAD", false))
        return refuse("Error: wrong private signature");
    header = {static_cast<uint32_t>(number(sector, 0x0C, 4)), number(sector, 0x11B, 8), number(sector, 0x123, 8),
              number(sector, 0x12B, 8), number(sector, 0x133, 8)};
    if (header.version >> 16 != 2)
        return refuse("Error: Bad privhead version.");
    // The database lies behind the logical disk.
    if (header.disk_size == 0 || header.configuration_start < header.disk_start
        || header.configuration_start - header.disk_start < header.disk_size)
        return refuse("PRIVHEAD disk size doesn't match real disk size");
    if (header.configuration_size != ConfigurationSize)
        std::puts("Warning: ldm database size is not valid");
    return true;
}

bool LdmReader::load_private_headers()
{
    LdmPrivateHeader copies[2];
    if (!read_private_header(PrimaryHeaderSector, m_header))
        return refuse("Error: parse privhead0 fail");
    if (!read_private_header(m_header.configuration_start + 1856, copies[0]))
        return refuse("Error: parse privhead1 fail");
    if (!read_private_header(m_header.configuration_start + 2047, copies[1]))
        return refuse("Error: parse privhead2 fail");
    return copies[0] == m_header || refuse("Primary and backup PRIVHEADs don't match.");
}

bool LdmReader::load_table_of_contents()
{
    std::vector<TableOfContents> found;
    for (const uint64_t place : {1, 2, 2045, 2046}) {
        Sector sector;
        if (!read_sector(m_header.configuration_start + place, sector))
            return refuse("Error: load tocblock internal error");
        if (!has_text(sector, 0, "TOCBLOCK", false))
            std::puts("Wrong Tocblock signature");
        else if (!has_text(sector, 0x24, "config", true))
            std::puts("Wrong TOCBLOCK's first bitmap.");
        else if (!has_text(sector, 0x46, "log", true))
            std::puts("Wrong TOCBLOCK's second bitmap.");
        else
            found.push_back({number(sector, 0x2E, 8), number(sector, 0x36, 8), number(sector, 0x50, 8), number(sector, 0x58, 8)});
    }
    if (found.empty())
        return refuse("Failed to find a valid TOCBLOCK.");
    m_contents = found.front();
    const auto other = std::find_if(found.begin(), found.end(), [&](const auto& table) { return table != m_contents; });
    if (other == found.end())
        return true;
    std::printf("TOCBLOCKs 0 and %d do not match.\n", static_cast<int>(other - found.begin()));
    return false;
}

bool LdmReader::load_database_header()
{
    Sector sector;
    if (!read_sector(m_header.configuration_start + m_contents.records_start, sector))
        return refuse("Error: load vmdb internal error");
    if (!has_text(sector, 0, "VMDB", false))
        return refuse("Unable to parse vmdb");
    m_record_count = number(sector, 4, 4);
    const uint64_t record_size = number(sector, 8, 4);
    const uint64_t size = m_record_count * record_size;
    if (size > LargestDatabase || (size + SectorSize - 1) / SectorSize > m_contents.records_size)
        return refuse("Error: Database is corrupt.");
    return record_size == LdmRecord::Size || refuse("Illegal VBLK size");
}

void LdmReader::parse_database_record(const uint8_t* bytes)
{
    enum Type { Component = 0x32, Partition = 0x33, Volume = 0x51 };
    constexpr uint32_t Start = 0x18; // of the fields; every record begins with its object id and its name
    constexpr uint32_t NameCapacity = 16;

    LdmRecord record(bytes);
    const uint64_t fragment = record.fixed(0x0C, 2);
    if (std::memcmp(bytes, "VBLK", 4) != 0 || fragment != 0)
        return;
    const uint8_t flags = bytes[0x12];
    const uint64_t object_id = record.number(Start);
    const uint32_t id_end = record.end(Start, 0);
    const std::string name = record.text(Start + id_end, NameCapacity);
    const uint32_t name_end = record.end(Start, id_end);

    switch (bytes[0x13]) {
    case Component: {
        const uint32_t state_end = record.end(Start, name_end);
        const uint32_t children_end = record.end(0x1D, state_end);
        const uint64_t parent_id = record.number(0x2D + children_end);
        const uint32_t parent_end = record.end(0x2D, children_end);
        if (flags & 0x10) // a striped one has two more fields
            record.end(0x2E, record.end(0x2E, parent_end));
        if (record.is_good())
            m_disks.push_back({name, object_id, parent_id, {}});
        break;
    }
    case Partition: {
        const uint64_t start = record.fixed(0x24 + name_end, 8);
        const uint64_t size = record.number(0x34 + name_end);
        const uint32_t size_end = record.end(0x34, name_end);
        const uint64_t parent_id = record.number(0x34 + size_end);
        const uint32_t disk_end = record.end(0x34, record.end(0x34, size_end));
        if (flags & 0x08) // it has an index
            record.end(0x34, disk_end);
        if (record.is_good())
            m_partitions.push_back({name, object_id, parent_id, start * SectorSize, size * SectorSize});
        break;
    }
    case Volume: {
        const uint32_t type_end = record.end(Start, name_end);
        const uint32_t children_end = record.end(0x2E, type_end);
        const uint64_t size = record.number(0x3E + children_end);
        const uint32_t size_end = record.end(0x3E, children_end);
        Guid guid;
        guid.first = record.fixed(0x43 + size_end, 4);
        guid.second = record.fixed(0x47 + size_end, 2);
        guid.third = record.fixed(0x49 + size_end, 2);
        if (const uint8_t* rest = record.bytes(0x4B + size_end, guid.rest.size()))
            std::copy_n(rest, guid.rest.size(), guid.rest.begin());
        const std::string hint = flags & 0x02 ? record.text(0x53 + size_end, 4) : std::string();
        if (record.is_good())
            m_volumes.push_back({name, size * SectorSize, hint, guid, object_id, {}});
        else
            std::puts("Wrong vblk format");
        break;
    }
    }
}

void LdmReader::link()
{
    for (LdmDiskRecord& disk : m_disks) {
        const auto volume = std::find_if(m_volumes.begin(), m_volumes.end(),
                                         [&](const LdmScanResult& one) { return one.object_id == disk.parent_id; });
        if (volume != m_volumes.end())
            volume->disks.push_back(std::move(disk));
    }
    for (LdmPartitionRecord& partition : m_partitions) {
        for (LdmScanResult& volume : m_volumes) {
            const auto disk = std::find_if(volume.disks.begin(), volume.disks.end(),
                                           [&](const LdmDiskRecord& one) { return one.object_id == partition.parent_id; });
            if (disk == volume.disks.end())
                continue;
            disk->partitions.push_back(std::move(partition));
            break;
        }
    }
}

bool LdmReader::read(std::vector<LdmScanResult>& volumes)
{
    if (!load_private_headers())
        return refuse("Error: unable to load private header");
    if (!load_table_of_contents())
        return refuse("Error: unable to load tocblock.");
    if (!load_database_header())
        return refuse("Error: unable to load vdmb");
    const uint64_t first = m_header.configuration_start + m_contents.records_start + 1;
    Sector sector;
    for (uint64_t n = 0; n < m_record_count; ++n) {
        if (n % RecordsPerSector == 0 && !read_sector(first + n / RecordsPerSector, sector))
            return false;
        parse_database_record(sector.data() + n % RecordsPerSector * LdmRecord::Size);
    }
    link();
    volumes = std::move(m_volumes);
    return true;
}

}

ErrorCode read_ldm_database(BlockIODevice& drive, std::vector<LdmScanResult>& volumes)
{
    return LdmReader(drive).read(volumes) ? Error::Success : Error::Failure;
}
