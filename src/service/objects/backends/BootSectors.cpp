#include "service/objects/backends/BootSectors.h"

#include "boot/preboot/BootHeader.h"
#include "common/streams/File.h"
#include "common/streams/StreamBuffer.h"
#include "common/system/WindowsVersion.h"
#include "crypto/header/CryptoContainerHeader.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {

constexpr uint16_t MasterBootRecordImage = 30583;
constexpr uint16_t LoaderImage = 32768;
constexpr struct { uint32_t cipher_id; uint16_t image; } PrebootImages[] = {{1, 36864}, {3, 36865}, {2, 36866}};

// Older backups end before the last sector of the header area.
constexpr uint32_t LeastSaved = BootArea::Sectors - 1;

constexpr uint32_t HeaderArea = BootArea::HeaderSectors * SectorSize;
constexpr uint8_t GptPartition = 0xEE; // the only entry of a boot record that protects another partition table
constexpr uint8_t Active = 0x80;

struct PartitionEntry {
    uint8_t active, first_place[3], type, last_place[3];
    uint32_t start, size; // sectors
};

// Finds where the partition begins that the boot code is going to start, in sectors. Without exactly one active
// partition it is somebody else's boot record that starts this computer, and ours could not replace it.
ErrorCode find_active_partition(const std::vector<uint8_t>& sectors, uint32_t& start)
{
    uint32_t active = 0;
    PartitionEntry entries[4];
    static_assert(sizeof entries == SectorSize - 2 - BootRecord::PartitionTable);
    std::memcpy(entries, &sectors[BootRecord::PartitionTable], sizeof entries);
    for (const PartitionEntry& entry : entries) {
        if (entry.type == GptPartition)
            return Error::UnsupportedFormat;
        if (entry.type != 0 && entry.start < BootArea::Sectors) // as old tools made them
            return Error::NoSpace;
        if (entry.active == Active) {
            start = entry.start;
            ++active;
        }
    }
    return active == 1 ? Error::Success : Error::UnsupportedFormat;
}

// Fills the last sector up with zeros and leaves those behind as they are.
ErrorCode put_image(uint16_t id, uint32_t first, uint32_t room, std::vector<uint8_t>& sectors)
{
    std::vector<uint8_t> image;
    const ErrorCode result = load_boot_resource(id, image);
    if (result != Error::Success)
        return result;
    image.resize((image.size() + SectorSize - 1) / SectorSize * SectorSize);
    if (image.size() > room * SectorSize)
        return Error::MalformedData;
    std::copy(image.begin(), image.end(), sectors.begin() + first * SectorSize);
    return Error::Success;
}

ErrorCode patch_mbr(uint64_t partition_offset, std::vector<uint8_t>& sectors)
{
    std::vector<uint8_t> code;
    const ErrorCode result = load_boot_resource(MasterBootRecordImage, code);
    if (result != Error::Success)
        return result;
    if (code.size() > BootRecord::CodeSize)
        return Error::MalformedData;
    std::copy(code.begin(), code.end(), sectors.begin());
    const uint16_t version = os_version_class();
    std::memcpy(&sectors[BootRecord::WindowsVersion], &version, sizeof version);
    std::memcpy(&sectors[BootRecord::PartitionOffset], &partition_offset, sizeof partition_offset);
    return Error::Success;
}

ErrorCode put_preboot(uint32_t cipher_id, std::vector<uint8_t>& sectors)
{
    for (const auto& [id, image] : PrebootImages)
        if (id == cipher_id)
            return put_image(image, BootArea::Preboot, BootArea::PrebootSectors, sectors);
    return Error::InvalidArgument;
}

ErrorCode make_header_area(const CryptoHeaderInfo& header, std::vector<uint8_t>& area)
{
    const auto format = CryptoContainerHeader::create_for_version(header.version);
    if (!format)
        return Error::UnsupportedVersion;
    StreamBuffer encoded;
    const ErrorCode result = format->write(header, encoded);
    if (result != Error::Success)
        return result;
    if (encoded.bytes().size() > HeaderArea)
        return Error::NoSpace;
    area = encoded.bytes();
    area.resize(HeaderArea);
    // It needs the password's part, for one, which other objects can do without.
    return BootHeader().read(area.data(), HeaderArea) ? Error::Success : Error::NothingAvailable;
}

// Without the end, which is missing in older ones.
ErrorCode read_backup(const std::wstring& backup, std::vector<uint8_t>& sectors)
{
    File file;
    ErrorCode result = file.open(backup, File::ReadOnly);
    if (result != Error::Success)
        return result;
    sectors.assign(BootArea::Sectors * SectorSize, 0);
    uint64_t size = 0;
    result = file.read(sectors.data(), sectors.size(), size);
    if (result != Error::Success)
        return result;
    sectors.resize(size / SectorSize * SectorSize);
    return sectors.size() < LeastSaved * SectorSize ? Error::MalformedData : Error::Success;
}

ErrorCode write_backup(const std::wstring& backup, const std::vector<uint8_t>& sectors)
{
    File file;
    ErrorCode result = file.create(backup, File::WriteOnly, true);
    if (result == Error::Success)
        result = file.write(sectors.data(), sectors.size());
    if (result == Error::Success)
        result = file.flush();
    return result == Error::Success ? file.close() : result;
}

}

ErrorCode load_boot_resource(uint16_t id, std::vector<uint8_t>& image)
{
    const HRSRC resource = FindResourceW(nullptr, MAKEINTRESOURCEW(id), RT_RCDATA);
    const HGLOBAL loaded = resource ? LoadResource(nullptr, resource) : nullptr;
    const auto bytes = loaded ? static_cast<const uint8_t*>(LockResource(loaded)) : nullptr;
    const DWORD size = bytes ? SizeofResource(nullptr, resource) : 0;
    if (size == 0)
        return Error::Failure;
    image.assign(bytes, bytes + size);
    return Error::Success;
}

ErrorCode BootSectors::install(const CryptoHeaderInfo& header, uint64_t partition_offset, const std::wstring& backup)
{
    Sectors before, boot_sector, area;
    uint32_t active_partition = 0;
    ErrorCode result = read(0, BootArea::Sectors, before);
    if (result == Error::Success && is_enciphered())
        result = Error::AlreadyExists;
    if (result == Error::Success)
        result = find_active_partition(before, active_partition);
    if (result == Error::Success)
        result = read(active_partition, 1, boot_sector);
    if (result != Error::Success)
        return result;
    if (boot_sector[SectorSize - 2] != 0x55 || boot_sector[SectorSize - 1] != 0xAA)
        return Error::UnsupportedFormat;

    Sectors sectors = before;
    result = patch_mbr(partition_offset, sectors);
    if (result == Error::Success)
        result = put_image(LoaderImage, BootArea::Loader, BootArea::LoaderSectors, sectors);
    if (result == Error::Success)
        result = put_preboot(header.cipher_id, sectors);
    if (result == Error::Success)
        result = make_header_area(header, area);
    // Boot code that an interrupted creation has left is nothing to go back to.
    CryptoHeaderInfo left;
    Sectors saved;
    const bool is_left = read_header(left) == Error::Success;
    if (result == Error::Success && !(is_left && read_backup(backup, saved) == Error::Success))
        result = write_backup(backup, before);
    if (result != Error::Success)
        return result;
    for (const uint32_t place : BootArea::Headers)
        std::copy(area.begin(), area.end(), sectors.begin() + place * SectorSize);
    std::fill_n(sectors.begin() + BootArea::Progress * SectorSize, SectorSize, 0);

    result = write(1, BootArea::Sectors - 1, &sectors[SectorSize]);
    if (result == Error::Success)
        result = write(0, 1, sectors.data());
    if (result != Error::Success)
        put_back(before);
    return result;
}

ErrorCode BootSectors::restore(const std::wstring& backup)
{
    Sectors saved, present;
    ErrorCode result = read_backup(backup, saved);
    if (result == Error::Success)
        result = read(0, BootArea::Sectors, present);
    if (result != Error::Success)
        return result;
    if (is_enciphered())
        return Error::NotReady;
    std::copy_n(present.begin() + BootRecord::DiskSignature, SectorSize - BootRecord::DiskSignature,
                saved.begin() + BootRecord::DiskSignature);
    return put_back(saved);
}

ErrorCode BootSectors::put_back(const Sectors& sectors)
{
    const ErrorCode result = write(0, 1, sectors.data());
    return result == Error::Success ? write(1, sectors.size() / SectorSize - 1, &sectors[SectorSize]) : result;
}

ErrorCode BootSectors::read_header(CryptoHeaderInfo& header)
{
    ErrorCode result = Error::Success;
    for (const uint32_t place : BootArea::Headers) {
        Sectors area;
        result = read(place, BootArea::HeaderSectors, area);
        StreamBuffer encoded(area);
        if (result == Error::Success)
            result = read_container_header(encoded, header);
        if (result == Error::Success)
            break;
    }
    header.data_offset = 0;
    return result;
}

ErrorCode BootSectors::write_header(const CryptoHeaderInfo& header)
{
    Sectors area;
    ErrorCode result = make_header_area(header, area);
    for (const uint32_t place : BootArea::Headers)
        if (result == Error::Success)
            result = write(place, BootArea::HeaderSectors, area.data());
    return result;
}

bool BootSectors::is_enciphered()
{
    CryptoHeaderInfo header;
    if (read_header(header) != Error::Success)
        return false;
    Sectors sector;
    ConversionProgress progress;
    if (read(BootArea::Progress, 1, sector) != Error::Success)
        return true;
    std::memcpy(&progress, sector.data(), sizeof progress);
    return header.data_type == BootHeader::Enciphered || progress.converted || progress.marked;
}

ErrorCode BootSectors::read(uint64_t first, uint32_t count, Sectors& sectors)
{
    sectors.assign(count * SectorSize, 0);
    if (m_drive.seek(first * SectorSize) != Error::Success)
        return Error::Failure;
    return m_drive.read(sectors.data(), sectors.size());
}

ErrorCode BootSectors::write(uint32_t first, uint32_t count, const uint8_t* sectors)
{
    if (m_drive.seek(first * SectorSize) != Error::Success)
        return Error::Failure;
    const ErrorCode result = m_drive.write(sectors, count * SectorSize);
    m_drive.flush(); // the order of the writes counts
    return result;
}
