#include "service/objects/backends/CryptoSystemDiskBackend.h"

#include "common/files/SystemFile.h"
#include "common/settings/ConfigIni.h"
#include "common/system/Registry.h"
#include "common/text/TextConversion.h"
#include "service/log/Logger.h"
#include "service/objects/backends/BootSectors.h"
#include "service/objects/backends/FastStart.h"
#include "service/objects/lists/WorkJournal.h"
#include "storage/driver/FilterDriverControl.h"
#include "storage/driver/VolumeFilters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/PhysicalDrive.h"
#include "storage/volumes/VolumeInformation.h"
#include "storage/volumes/VolumeLayout.h"

#include <algorithm>
#include <utility>

namespace {

constexpr uint32_t StartAtBoot = 0; // of a driver's service

// The drive of the volume that Windows runs from.
struct WindowsDrive {
    std::wstring volume;
    char letter = 0;
    uint32_t number = 0;
    uint64_t offset = 0; // of the volume, in bytes
    PhysicalDrive drive;
    BootSectors sectors{drive};

    ErrorCode open();
    bool has_other_partition(); // whose boot code is there: another Windows may be on the drive too
    ErrorCode read_header(CryptoHeaderInfo& header);
};

ErrorCode WindowsDrive::open()
{
    std::wstring guid_path;
    std::vector<VolumeExtent> extents;
    ErrorCode result = find_windows_volume(volume, letter);
    if (result == Error::Success)
        result = get_volume_guid_path(volume, guid_path);
    if (result == Error::Success)
        result = get_volume_extents(guid_path, extents);
    if (result != Error::Success)
        return result;
    if (extents.size() != 1)
        return Error::InvalidArgument;
    number = extents.front().disk;
    offset = extents.front().offset;
    return drive.open(L"\\\\.\\PhysicalDrive" + std::to_wstring(number));
}

bool WindowsDrive::has_other_partition()
{
    const uint64_t encrypted = sectors.partition_offset();
    return encrypted != 0 && encrypted != offset;
}

ErrorCode WindowsDrive::read_header(CryptoHeaderInfo& header)
{
    const ErrorCode result = sectors.read_header(header);
    return result == Error::Success && has_other_partition() ? Error::NotFound : result;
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

// Windows notes at every start from which volume its loader came. The loader may be on another drive than Windows itself.
bool computer_starts_from(uint32_t drive)
{
    Registry setup;
    std::wstring volume, guid_path;
    std::vector<VolumeExtent> extents;
    const bool is_known = setup.open(Registry::LocalMachine, L"SYSTEM\\Setup", Registry::ForReading) == Error::Success
        && setup.query_string(L"SystemPartition", volume) == Error::Success
        && get_volume_guid_path(volume, guid_path) == Error::Success && get_volume_extents(guid_path, extents) == Error::Success;
    return !is_known || std::ranges::find(extents, drive, &VolumeExtent::disk) != extents.end();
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

ErrorCode add_filter_driver(const std::wstring& volume)
{
    std::string device;
    if (wide_to_ansi(volume, device) != 0 || set_registry_dword(filter_driver_key(), L"Start", StartAtBoot) != Error::Success)
        return Error::Failure;
    return add_volume_upper_filter(FilterDriverControl::FilterName, device);
}

void log_refusal(ErrorCode reason)
{
    if (reason == Error::GuidPartitionTable)
        Logger::instance().log_service_user(2301019, L"The system partition cannot be encrypted: its drive has a GUID partition "
                                                     L"table instead of a master boot record.");
    if (reason == Error::OtherBootManager)
        Logger::instance().log_service_user(2301020, L"The system partition cannot be encrypted: the boot manager of its drive "
                                                     L"starts another system, which could not start any more.");
    if (reason == Error::EncryptedByWindows)
        Logger::instance().log_service_user(2301023, L"The system partition cannot be encrypted: it is encrypted with BitLocker.");
    if (reason == Error::OtherStartDrive)
        Logger::instance().log_service_user(2301024, L"The system partition cannot be encrypted: the computer starts from another "
                                                     L"drive.");
}

ErrorCode install(const std::wstring& path, CryptoHeaderInfo& header)
{
    WindowsDrive windows;
    std::wstring backup;
    ErrorCode result = windows.open();
    if (result == Error::Success && windows.volume != path)
        result = Error::InvalidArgument;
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
    result = computer_starts_from(windows.number) ? windows.sectors.install(header, windows.offset, backup) : Error::OtherStartDrive;
    if (result != Error::Success) {
        log_refusal(result);
        return result;
    }
    result = add_filter_driver(path);
    if (result == Error::Success)
        result = FastStart::switch_off();
    if (result != Error::Success) {
        remove_volume_upper_filter(FilterDriverControl::FilterName); // it may be in the list already
        windows.sectors.restore(backup);
        FastStart::restore();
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

ErrorCode CryptoSystemDiskBackend::probe(const std::wstring& path, const CryptoHeaderInfo& header)
{
    std::wstring found;
    const ErrorCode result = find_by_guid(header.guid, found);
    return result == Error::Success && found != path ? Error::NotFound : result;
}

ErrorCode CryptoSystemDiskBackend::find_by_guid(const Guid& guid, std::wstring& path)
{
    WindowsDrive windows;
    if (windows.open() != Error::Success)
        return Error::NoDevice;
    CryptoHeaderInfo header;
    const ErrorCode result = windows.read_header(header);
    if (result == Error::UnsupportedFormat || (result == Error::Success && header.guid != guid))
        return Error::NotFound;
    if (result == Error::Success)
        path = windows.volume;
    return result;
}

ErrorCode CryptoSystemDiskBackend::find_unlisted(CryptoObjectSettings& object)
{
    WindowsDrive windows;
    CryptoHeaderInfo header;
    ErrorCode result = windows.open();
    if (result == Error::Success)
        result = windows.read_header(header);
    if (result != Error::Success)
        return result;
    object.guid = header.guid;
    object.path = windows.volume;
    object.letter = windows.letter;
    return windows.sectors.is_installed() ? Error::Success : Error::NotFound;
}

ErrorCode CryptoSystemDiskBackend::read_header(const std::wstring&, CryptoHeaderInfo& header)
{
    WindowsDrive windows;
    const ErrorCode result = windows.open();
    return result == Error::Success ? windows.read_header(header) : result;
}

ErrorCode CryptoSystemDiskBackend::write_header(const std::wstring&, const CryptoHeaderInfo& header)
{
    WindowsDrive windows;
    const ErrorCode result = windows.open();
    return result == Error::Success ? windows.sectors.write_header(header) : result;
}

ErrorCode CryptoSystemDiskBackend::delete_storage(const std::wstring&)
{
    WindowsDrive windows;
    std::wstring backup;
    ErrorCode result = windows.open();
    if (result == Error::Success && windows.sectors.is_enciphered())
        result = Error::NotReady; // without the filter driver Windows would not start any more
    if (result == Error::Success)
        result = remove_volume_upper_filter(FilterDriverControl::FilterName);
    if (result == Error::Success)
        result = backup_path(backup);
    if (result == Error::Success && !windows.has_other_partition())
        result = windows.sectors.restore(backup);
    return result == Error::Success ? FastStart::restore() : result;
}

bool CryptoSystemDiskBackend::is_enciphered(const std::wstring&)
{
    WindowsDrive windows;
    return windows.open() != Error::Success || windows.sectors.is_enciphered();
}

bool CryptoSystemDiskBackend::is_in_use(const std::wstring&, const CryptoHeaderInfo& header)
{
    WindowsDrive windows;
    return windows.open() != Error::Success || windows.sectors.needs_boot_code(header);
}

ErrorCode CryptoSystemDiskBackend::may_convert(const std::wstring& path, const CryptoHeaderInfo& header)
{
    if (WorkJournal::awaits_start(header.guid))
        return Error::NotReady;
    uint64_t size = 0;
    const ErrorCode result = get_volume_size(path, size);
    return result == Error::Success && size < header.data_size ? Error::VolumeShrunk : result;
}

void CryptoSystemDiskBackend::prepare_next_start(const Guid& guid)
{
    WindowsDrive windows;
    CryptoHeaderInfo header;
    if (windows.open() != Error::Success || windows.read_header(header) != Error::Success || header.guid != guid)
        return;
    FastStart::switch_off();
    // The power failed while the partition was being prepared. A driver that does not sit on the volume must not convert it.
    if (!may_be_volume_upper_filter(FilterDriverControl::FilterName) && WorkJournal::await_start(guid))
        add_filter_driver(windows.volume);
    // The program that changes the boot code may write over that header too.
    m_has_second_header = m_has_second_header || windows.sectors.has_had_second_header();
    if (!m_has_second_header)
        return;
    bool was_changed = false;
    const ErrorCode result = windows.sectors.mend(windows.offset, was_changed);
    const ErrorCode before = std::exchange(m_mended, result);
    if (result != Error::Success && result != before)
        Logger::instance().log_service_user(2301021, L"The boot code of the system partition has been changed and cannot be put "
                                                     L"back. Without it the computer does not start: decrypt the partition "
                                                     L"before you switch it off.");
    else if (was_changed && result == Error::Success)
        Logger::instance().log_service_user(2301022, L"The boot code of the system partition had been changed and was put back.");
}
