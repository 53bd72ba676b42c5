#include "service/objects/backends/CryptoSystemDiskBackend.h"

#include "common/files/SystemFile.h"
#include "common/settings/ConfigIni.h"
#include "common/system/Registry.h"
#include "common/text/TextConversion.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/log/Logger.h"
#include "service/objects/backends/BootSectors.h"
#include "storage/driver/FilterDriverControl.h"
#include "storage/driver/VolumeFilters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/VolumeInformation.h"
#include "storage/volumes/VolumeRecord.h"

namespace {

constexpr uint32_t StartAtBoot = 0; // of a driver's service

ErrorCode physical_drive_path(const std::wstring& device, std::wstring& path)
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
    path = L"\\\\.\\PhysicalDrive" + std::to_wstring(extents.front().disk);
    return Error::Success;
}

ErrorCode open_drive(const std::wstring& device, PhysicalDrive& drive)
{
    std::wstring path;
    const ErrorCode result = physical_drive_path(device, path);
    return result == Error::Success ? drive.open(path) : result;
}

ErrorCode find_partition(const std::wstring& device, uint64_t& offset)
{
    VolumeRecord volume;
    const ErrorCode result = fill_volume_info(device, volume);
    if (result != Error::Success)
        return result;
    if (volume.has_guid_table) {
        Logger::instance().log_service_user(2301019, L"The system partition cannot be encrypted: its drive has a GUID partition "
                                                     L"table instead of a master boot record.");
        return Error::GuidPartitionTable;
    }
    if (volume.partitions.size() != 1)
        return Error::InvalidArgument;
    offset = volume.partitions.front().offset;
    return Error::Success;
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

ErrorCode install(const std::wstring& path, CryptoHeaderInfo& header)
{
    PhysicalDrive drive;
    uint64_t offset = 0;
    std::wstring backup;
    std::string device;
    ErrorCode result = wide_to_ansi(path, device) == 0 ? open_drive(path, drive) : Error::Failure;
    if (result == Error::Success)
        result = get_volume_size(path, header.data_size);
    if (result == Error::Success)
        result = find_partition(path, offset);
    if (result == Error::Success)
        result = backup_path(backup);
    if (result != Error::Success)
        return result;

    header.data_type = EncryptingInPlace;
    BootSectors sectors(drive);
    result = sectors.install(header, offset, backup);
    if (result != Error::Success)
        return result;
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
