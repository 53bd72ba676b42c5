#include "service/objects/backends/BootSectors.h"

#include "boot/preboot/BootHeader.h"
#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/streams/File.h"
#include "common/streams/StreamBuffer.h"
#include "common/system/WindowsVersion.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/objects/CryptoObjectTypes.h"

#include <algorithm>
#include <array>
#include <bit>
#include <cstring>
#include <string_view>
#include <windows.h>

namespace {

constexpr uint16_t MasterBootRecordImage = 30583, ActivePartitionImage = 30584;
constexpr uint16_t LoaderImage = 32768;
constexpr struct { uint32_t cipher_id; uint16_t image; } PrebootImages[] = {{1, 36864}, {3, 36865}, {2, 36866}};

constexpr uint32_t CodeEnd = BootArea::Preboot + BootArea::PrebootSectors;

// Older backups end before the last sector of the header area.
constexpr uint32_t LeastSaved = BootArea::Sectors - 1;

// Texts in the code of boot records: our own ones, in every version, and those of managers whose menu and system lie on
// other partitions than the active one.
constexpr std::string_view OwnRecords[] = {"Use Rescue Disk", "No system on the active partition"};
constexpr std::string_view OtherManagers[] = {"GRUB", "LILO"};

constexpr uint8_t GptPartition = 0xEE; // the only entry of a boot record that protects another partition table
constexpr uint8_t DynamicDisk = 0x42;
constexpr uint32_t DynamicDiskHeader = 6; // the sector by which Windows knows such a disk
constexpr uint8_t Containers[] = {0x05, 0x0F, 0x85, DynamicDisk, GptPartition}; // have partitions inside
constexpr uint8_t Active = 0x80;

struct PartitionEntry {
    uint8_t active, first_place[3], type, last_place[3];
    uint32_t start, size; // sectors
};

using PartitionTable = std::array<PartitionEntry, 4>;

PartitionTable read_partitions(const std::vector<uint8_t>& sectors)
{
    PartitionTable entries;
    static_assert(sizeof entries == SectorSize - 2 - BootRecord::PartitionTable);
    std::memcpy(entries.data(), &sectors[BootRecord::PartitionTable], sizeof entries);
    return entries;
}

bool has_partition(uint8_t type, const std::vector<uint8_t>& sectors)
{
    return std::ranges::any_of(read_partitions(sectors), [type](const PartitionEntry& entry) { return entry.type == type; });
}

template <size_t Count>
bool has_code_of(const std::string_view (&records)[Count], const std::vector<uint8_t>& sectors)
{
    const std::string_view code(reinterpret_cast<const char*>(sectors.data()), BootRecord::DiskSignature);
    return std::ranges::any_of(records, [&](std::string_view text) { return code.find(text) != code.npos; });
}

// Finds where the partition begins that the boot code is going to start, in sectors. Without exactly one active
// partition it is somebody else's boot record that starts this computer, and ours could not replace it.
ErrorCode find_active_partition(const std::vector<uint8_t>& sectors, uint32_t& start)
{
    uint32_t active = 0;
    for (const PartitionEntry& entry : read_partitions(sectors)) {
        if (entry.type == GptPartition)
            return Error::GuidPartitionTable;
        if (entry.type == DynamicDisk)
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

// Since a new installation of Windows may have divided the drive anew.
bool may_begin_at(uint64_t offset, const std::vector<uint8_t>& sectors)
{
    return std::ranges::any_of(read_partitions(sectors), [&](const PartitionEntry& entry) {
        return std::ranges::find(Containers, entry.type) != std::end(Containers)
            || (entry.type != 0 && entry.start == offset / SectorSize);
    });
}

bool is_plain_boot_sector(const std::vector<uint8_t>& sector)
{
    const bool jumps = (sector[0] == 0xEB && sector[2] == 0x90) || sector[0] == 0xE9;
    const uint32_t bytes_per_sector = sector[11] | sector[12] << 8;
    return jumps && std::has_single_bit(bytes_per_sector) && bytes_per_sector >= SectorSize
        && sector[SectorSize - 2] == 0x55 && sector[SectorSize - 1] == 0xAA;
}

// As any version of the service has written it.
bool is_whole_boot_code(const std::vector<uint8_t>& sectors)
{
    uint32_t sum = 0;
    std::memcpy(&sum, &sectors[BootArea::CodeSum * SectorSize], sizeof sum);
    return sum == sum_of_boot_code(sectors);
}

bool is_encrypted_by_windows(const std::vector<uint8_t>& boot_sector)
{
    constexpr std::string_view name = "-FVE-FS-"; // in place of the file system's
    return std::memcmp(&boot_sector[3], name.data(), name.size()) == 0;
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

// What a drive can start with when nobody knows what was there before the boot code.
ErrorCode make_plain(std::vector<uint8_t>& sectors)
{
    std::vector<uint8_t> code;
    const ErrorCode result = load_boot_resource(ActivePartitionImage, code);
    if (result != Error::Success)
        return result;
    code.resize(BootRecord::DiskSignature);
    std::copy(code.begin(), code.end(), sectors.begin());
    std::fill(sectors.begin() + SectorSize, sectors.end(), 0);
    return Error::Success;
}

ErrorCode put_preboot(uint32_t cipher_id, std::vector<uint8_t>& sectors)
{
    for (const auto& [id, image] : PrebootImages)
        if (id == cipher_id)
            return put_image(image, BootArea::Preboot, BootArea::PrebootSectors, sectors);
    return Error::InvalidArgument;
}

ErrorCode put_boot_code(uint32_t cipher_id, uint64_t partition_offset, std::vector<uint8_t>& sectors)
{
    ErrorCode result = patch_mbr(partition_offset, sectors);
    if (result == Error::Success)
        result = put_image(LoaderImage, BootArea::Loader, BootArea::LoaderSectors, sectors);
    if (result == Error::Success)
        result = put_preboot(cipher_id, sectors);
    const uint32_t sum = sum_of_boot_code(sectors);
    std::memcpy(&sectors[BootArea::CodeSum * SectorSize], &sum, sizeof sum);
    return result;
}

ErrorCode make_header_area(const CryptoHeaderInfo& header, std::vector<uint8_t>& area)
{
    const ErrorCode result = encode_container_header(header, area);
    if (result != Error::Success)
        return result;
    if (area.size() > sizeof PartitionState::header)
        return Error::NoSpace;
    area.resize(sizeof PartitionState::header);
    // It needs the password's part, for one, which other objects can do without.
    return BootHeader().read(area.data(), area.size()) ? Error::Success : Error::NothingAvailable;
}

// Without the end, which is missing in older ones. Whoever else could write the file would decide what the computer
// starts.
ErrorCode read_backup(const std::wstring& backup, std::vector<uint8_t>& sectors)
{
    if (!belongs_to_system(backup))
        return Error::AccessDenied;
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
    ErrorCode result = delete_file(backup); // with its owner
    if (result != Error::Success && result != Error::NotFound)
        return result;
    File file;
    result = file.create(backup, File::WriteOnly, false);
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

uint32_t sum_of_boot_code(const std::vector<uint8_t>& sectors)
{
    uint32_t sum = ~0u;
    for (uint32_t i = 0; i < CodeEnd * SectorSize; ++i)
        if (i < BootRecord::DiskSignature || i >= SectorSize)
            sum = add_to_crc32(sum, sectors[i]);
    return sum;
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
    result = read(partition_offset / SectorSize, 1, boot_sector);
    if (result == Error::Success && is_encrypted_by_windows(boot_sector))
        result = Error::EncryptedByWindows;
    if (result != Error::Success)
        return result;
    const bool is_left = has_code_of(OwnRecords, before);
    if (!is_left && has_code_of(OtherManagers, before))
        return Error::OtherBootManager;

    Sectors sectors = before;
    result = put_boot_code(header.cipher_id, partition_offset, sectors);
    if (result == Error::Success)
        result = make_header_area(header, area);
    // Boot code that an interrupted creation or removal has left is nothing to go back to.
    Sectors saved = before;
    if (result == Error::Success && is_left)
        result = make_plain(saved);
    Sectors older;
    if (result == Error::Success && !(is_left && read_backup(backup, older) == Error::Success))
        result = write_backup(backup, saved);
    if (result != Error::Success)
        return result;
    for (const uint32_t place : BootArea::States) {
        std::fill_n(sectors.begin() + place * SectorSize, SectorSize, 0);
        std::copy(area.begin(), area.end(), sectors.begin() + (place + 1) * SectorSize);
    }
    result = exchange(sectors);
    if (result != Error::Success)
        exchange(before);
    return result;
}

ErrorCode BootSectors::restore(const std::wstring& backup)
{
    Sectors saved, present;
    ErrorCode result = read(0, BootArea::Sectors, present);
    if (result != Error::Success)
        return result;
    if (is_enciphered())
        return Error::NotReady;
    // Else it is done already, or somebody else starts the computer now, maybe by a GUID partition table in these sectors.
    if (!has_code_of(OwnRecords, present) || has_partition(GptPartition, present))
        return Error::Success;
    if (read_backup(backup, saved) != Error::Success) {
        saved = present;
        result = make_plain(saved);
    }
    std::copy_n(present.begin() + BootRecord::DiskSignature, SectorSize - BootRecord::DiskSignature,
                saved.begin() + BootRecord::DiskSignature);
    if (has_partition(DynamicDisk, present))
        std::copy_n(present.begin() + DynamicDiskHeader * SectorSize, SectorSize, saved.begin() + DynamicDiskHeader * SectorSize);
    return result == Error::Success ? exchange(saved) : result;
}

ErrorCode BootSectors::mend(uint64_t partition_offset, bool& was_changed)
{
    CryptoHeaderInfo header;
    Sectors present;
    ErrorCode result = read_header(header);
    if (result == Error::Success)
        result = read(0, BootArea::CodeSum + 1, present);
    if (result != Error::Success || !needs_boot_code(header))
        return result;
    if (has_partition(GptPartition, present))
        return Error::GuidPartitionTable;
    if (has_partition(DynamicDisk, present))
        return Error::UnsupportedFormat;
    if (is_whole_boot_code(present))
        return Error::Success;
    Sectors whole = present;
    result = put_boot_code(header.cipher_id, partition_offset, whole);
    // The record comes after the code: Windows' own one, which may be there, starts without the others.
    static constexpr struct { uint32_t first, end; } parts[] = {
        {BootArea::Loader, CodeEnd}, {0, BootArea::Loader}, {BootArea::CodeSum, BootArea::CodeSum + 1}};
    for (const auto& [first, end] : parts) {
        const uint8_t* const part = &whole[first * SectorSize];
        if (result != Error::Success || std::memcmp(part, &present[first * SectorSize], (end - first) * SectorSize) == 0)
            continue;
        result = write(first, end - first, part);
        was_changed |= result == Error::Success && first < CodeEnd;
    }
    return result;
}

bool BootSectors::has_had_second_header()
{
    CryptoHeaderInfo header;
    ConversionProgress progress{}; // that of an older version may pass for whole, but then it names no partition
    return read_header_at(BootArea::States[1], header) == Error::Success
        || (read_progress(progress) && progress.partition_offset != 0);
}

bool BootSectors::needs_boot_code(const CryptoHeaderInfo& header)
{
    ConversionProgress progress{};
    const bool is_new = header.data_type == EncryptingInPlace && read_progress(progress) && progress.converted == 0;
    return is_new || is_enciphered();
}

bool BootSectors::is_installed()
{
    Sectors record;
    return is_enciphered() || (read(0, 1, record) == Error::Success && has_code_of(OwnRecords, record)
                                && !has_partition(GptPartition, record));
}

// The record of a boot manager would load the wrong sectors after it was cut short.
ErrorCode BootSectors::exchange(const Sectors& sectors)
{
    Sectors record(sectors.begin(), sectors.begin() + SectorSize);
    ErrorCode result = make_plain(record);
    if (result == Error::Success)
        result = write(0, 1, record.data());
    if (result == Error::Success)
        result = write(1, sectors.size() / SectorSize - 1, &sectors[SectorSize]);
    return result == Error::Success ? write(0, 1, sectors.data()) : result;
}

ErrorCode BootSectors::read_header(CryptoHeaderInfo& header)
{
    ErrorCode result = Error::Success;
    for (const uint32_t place : BootArea::States) {
        result = read_header_at(place, header);
        if (result == Error::Success)
            break;
    }
    header.data_offset = 0;
    return result;
}

ErrorCode BootSectors::read_header_at(uint32_t place, CryptoHeaderInfo& header)
{
    Sectors area;
    const ErrorCode result = read(place + 1, BootArea::StateSectors - 1, area);
    StreamBuffer encoded(area);
    return result == Error::Success ? read_container_header(encoded, header) : result;
}

ErrorCode BootSectors::write_header(const CryptoHeaderInfo& header)
{
    Sectors area;
    ErrorCode result = make_header_area(header, area);
    for (const uint32_t place : BootArea::States)
        if (result == Error::Success)
            result = write(place + 1, BootArea::StateSectors - 1, area.data());
    return result;
}

bool BootSectors::read_progress(ConversionProgress& progress)
{
    bool found = false;
    for (const uint32_t place : BootArea::States) {
        Sectors sector;
        ConversionProgress copy;
        if (read(place, 1, sector) != Error::Success)
            continue;
        std::memcpy(&copy, sector.data(), sizeof copy);
        if (!copy.is_whole() || (found && copy.counter <= progress.counter))
            continue;
        progress = copy;
        found = true;
    }
    return found;
}

uint64_t BootSectors::partition_offset()
{
    Sectors record;
    ConversionProgress progress{};
    if (read_progress(progress) && progress.partition_offset != 0)
        return progress.partition_offset;
    uint64_t offset = 0;
    if (read(0, 1, record) == Error::Success && has_code_of(OwnRecords, record))
        std::memcpy(&offset, &record[BootRecord::PartitionOffset], sizeof offset);
    return offset;
}

bool BootSectors::is_enciphered()
{
    CryptoHeaderInfo header;
    ConversionProgress progress{};
    const bool has_header = read_header(header) == Error::Success;
    const bool has_progress = read_progress(progress);
    // As long as the filter driver has written none, the header alone knows.
    const bool is_whole = has_header && header.data_type == BootHeader::Enciphered && progress.counter == 0;
    if (!has_progress && !is_whole)
        return has_header; // nobody can tell how far it got
    if (!is_whole && !progress.converted && !progress.marked)
        return false;

    // The sectors may have been left by a Windows that is gone.
    const uint64_t offset = partition_offset();
    Sectors record, first;
    if (offset == 0 || read(0, 1, record) != Error::Success || read(offset / SectorSize, 1, first) != Error::Success)
        return true;
    if (has_enciphered_mark(progress))
        return true;
    return (is_whole || progress.converted) && may_begin_at(offset, record) && !is_plain_boot_sector(first);
}

bool BootSectors::has_enciphered_mark(const ConversionProgress& progress)
{
    Sectors marked;
    const uint32_t count = std::min<uint64_t>(progress.marked, ConversionProgress::MostMarks);
    if (count && read((progress.partition_offset + progress.converted) / SectorSize, count, marked) != Error::Success)
        return true;
    for (uint32_t i = 0; i < count; ++i)
        if (std::memcmp(&marked[i * SectorSize], progress.marks[i], sizeof progress.marks[i]) == 0)
            return true;
    return false;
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
    return result == Error::Success ? m_drive.flush() : result; // the order of the writes counts
}
