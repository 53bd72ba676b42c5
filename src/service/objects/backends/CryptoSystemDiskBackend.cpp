#include "service/objects/backends/CryptoSystemDiskBackend.h"

#include "common/files/SystemFile.h"
#include "common/settings/ConfigIni.h"
#include "common/system/Registry.h"
#include "common/text/TextConversion.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/log/Logger.h"
#include "service/objects/backends/BootSectors.h"
#include "service/objects/lists/WorkJournal.h"
#include "storage/driver/FilterDriverControl.h"
#include "storage/driver/VolumeFilters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/VolumeInformation.h"
#include "storage/volumes/VolumeRecord.h"

namespace {

constexpr uint32_t StartAtBoot = 0; // of a driver's service

// The drive of a volume, and where it begins there, in bytes.
ErrorCode open_drive(const std::wstring& device, PhysicalDrive& drive, uint64_t& offset)
{
    std::wstring guid_path;
    std::vector<VolumeExtent> extents;
    ErrorCode result = get_volume_guid_path(device, guid_path);
    if (result == Error::Success)
        result = get_volume_extents(guid_path, extents);
    if (result != Error::Success)
        return result;
    if (extents.size() != 1)
        return Error::InvalidArgument;
    offset = extents.front().offset;
    return drive.open(L"\\\\.\\PhysicalDrive" + std::to_wstring(extents.front().disk));
}

ErrorCode open_drive(const std::wstring& device, PhysicalDrive& drive)
{
    uint64_t offset = 0;
    return open_drive(device, drive, offset);
}

ErrorCode backup_path(std::wstring& path)
{
    return product_data_path(FolderKind::CommonAppData, L"mbr_backup.bin", path);
}

std::wstring filter_driver_key()
{
    return L"SYSTEM\\CurrentControlSet\\Services\\" + std::wstring(FilterDriverControl::DriverName);
}

// Windows does not start from a volume with a filter that it cannot load.
bool filter_driver_is_installed()
{
    std::wstring system, file;
    Registry service;
    return folder_path(FolderKind::System, system) == 0 && path_exists(system + L"\\drivers\\zelt.sys")
        && service.open(Registry::LocalMachine, filter_driver_key(), Registry::ForReading) == Error::Success
        && service.query_string(L"ImagePath", file) == Error::Success && !file.empty();
}

ErrorCode choose_mode(CryptoHeaderInfo& header)
{
    static constexpr struct { uint32_t cipher_id, mode; } modes[] = {{1, 2}, {2, 5}, {3, 2}};
    for (const auto& [cipher_id, mode] : modes)
        if (cipher_id == header.cipher_id) {
            header.cipher_mode = mode;
            return Error::Success;
        }
    return Error::InvalidArgument;
}

// As the volumes' filter lists have it.
std::string filter_name()
{
    return {std::begin(FilterDriverControl::DriverName), std::end(FilterDriverControl::DriverName) - 1};
}

ErrorCode add_filter_driver(const std::string& device)
{
    if (set_registry_dword(filter_driver_key(), L"Start", StartAtBoot) != Error::Success)
        return Error::Failure;
    return add_volume_upper_filter(filter_name(), device);
}

void log_refusal(ErrorCode reason)
{
    if (reason == Error::GuidPartitionTable)
        Logger::instance().log_service_user(2301019, L"The system partition cannot be encrypted: its drive has a GUID partition "
                                                     L"table instead of a master boot record.");
    if (reason == Error::OtherBootManager)
        Logger::instance().log_service_user(2301020, L"The system partition cannot be encrypted: the boot manager of its drive "
                                                     L"starts another system, which could not start any more.");
}

ErrorCode install(const std::wstring& path, CryptoHeaderInfo& header)
{
    PhysicalDrive drive;
    uint64_t offset = 0;
    std::wstring backup;
    std::string device;
    ErrorCode result = wide_to_ansi(path, device) == 0 ? open_drive(path, drive, offset) : Error::Failure;
    if (result == Error::Success)
        result = get_volume_size(path, header.data_size);
    if (result == Error::Success)
        result = backup_path(backup);
    // Until the computer has started through this header, the filter driver may still have the key of another one.
    if (result == Error::Success && !WorkJournal::await_start(header.guid))
        result = Error::Failure;
    if (result != Error::Success)
        return result;

    header.data_type = EncryptingInPlace;
    BootSectors sectors(drive);
    result = sectors.install(header, offset, backup);
    if (result != Error::Success) {
        log_refusal(result);
        return result;
    }
    result = add_filter_driver(device);
    if (result != Error::Success) {
        remove_volume_upper_filter(filter_name()); // it may be in the list already
        sectors.restore(backup);
    }
    return result;
}

}

ErrorCode CryptoSystemDiskBackend::create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header,
                                          TaskProgress& progress)
{
    header.master.clear();
    ErrorCode result = filter_driver_is_installed() ? choose_mode(header) : Error::DriverNotFound;
    if (result == Error::Success
        && (header.password.empty() || !header.certs.empty() || method != CreationMethod::EncryptInPlace))
        result = Error::InvalidArgument;
    if (result == Error::Success)
        result = install(path, header);
    if (result == Error::Success)
        progress.complete();
    else
        progress.fail(result);
    return result;
}

// Every volume of the drive has the same header, but only one is meant.
ErrorCode CryptoSystemDiskBackend::probe(const std::wstring& path, const CryptoHeaderInfo& header)
{
    PhysicalDrive drive;
    CryptoHeaderInfo found;
    uint64_t offset = 0;
    ErrorCode result = open_drive(path, drive, offset);
    BootSectors sectors(drive);
    if (result == Error::Success)
        result = sectors.read_header(found);
    if (result != Error::Success)
        return result;
    const uint64_t encrypted = sectors.partition_offset();
    return found.guid == header.guid && (encrypted == 0 || encrypted == offset) ? Error::Success : Error::NotFound;
}

ErrorCode CryptoSystemDiskBackend::find_by_guid(const Guid& guid, std::wstring& path)
{
    std::vector<VolumeRecord> volumes;
    ErrorCode result = list_volumes(volumes);
    if (result != Error::Success)
        return result;
    CryptoHeaderInfo wanted;
    wanted.guid = guid;
    result = Error::NotFound;
    for (const VolumeRecord& volume : volumes) {
        const ErrorCode found = probe(volume.name, wanted);
        if (found == Error::Success) {
            path = volume.name;
            return found;
        }
        const bool has_none = found == Error::NotFound || found == Error::UnsupportedFormat || found == Error::InvalidArgument;
        if (!has_none && !volume.removable)
            result = found;
    }
    return result;
}

ErrorCode CryptoSystemDiskBackend::read_header(const std::wstring& path, CryptoHeaderInfo& header)
{
    PhysicalDrive drive;
    const ErrorCode result = open_drive(path, drive);
    return result == Error::Success ? BootSectors(drive).read_header(header) : result;
}

ErrorCode CryptoSystemDiskBackend::write_header(const std::wstring& path, const CryptoHeaderInfo& header)
{
    PhysicalDrive drive;
    const ErrorCode result = open_drive(path, drive);
    return result == Error::Success ? BootSectors(drive).write_header(header) : result;
}

ErrorCode CryptoSystemDiskBackend::delete_storage(const std::wstring& path)
{
    PhysicalDrive drive;
    BootSectors sectors(drive);
    std::wstring backup;
    ErrorCode result = open_drive(path, drive);
    if (result == Error::Success && sectors.is_enciphered())
        result = Error::NotReady; // without the filter driver Windows would not start any more
    if (result == Error::Success)
        result = remove_volume_upper_filter(filter_name());
    if (result == Error::Success)
        result = backup_path(backup);
    return result == Error::Success ? sectors.restore(backup) : result;
}

bool CryptoSystemDiskBackend::is_enciphered(const std::wstring& path)
{
    PhysicalDrive drive;
    return open_drive(path, drive) != Error::Success || BootSectors(drive).is_enciphered();
}

ErrorCode CryptoSystemDiskBackend::may_convert(const std::wstring& path, const CryptoHeaderInfo& header)
{
    if (WorkJournal::awaits_start(header.guid))
        return Error::NotReady;
    uint64_t size = 0;
    const ErrorCode result = get_volume_size(path, size);
    return result == Error::Success && size < header.data_size ? Error::VolumeShrunk : result;
}
