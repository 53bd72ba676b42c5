#include "service/objects/flash/TaskCreateFlash.h"

#include "common/files/SystemFile.h"
#include "common/paths/Folders.h"
#include "common/system/StaysAwake.h"
#include "common/users/Impersonation.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/objects/backends/HeaderArea.h"
#include "service/objects/lists/WorkJournal.h"
#include "storage/filesystems/FSVolume.h"
#include "storage/volumes/DriveLetters.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/Volume.h"
#include "storage/volumes/VolumeRecord.h"

#include <algorithm>
#include <windows.h>

namespace {

constexpr uint64_t LargestDrive = 32ull * 1024 * 1024 * 1024 - 1; // FAT32 is not made larger by the system
constexpr uint64_t MostClusters = 4177918;
constexpr const wchar_t* LauncherFiles[] = {L"stick_launcher.exe", L"tr\\stick_launcher_ru.qm"};

// The smallest one with which FAT32 covers the drive.
uint32_t cluster_size_for(uint64_t drive_size)
{
    uint32_t size = 512;
    while (size < drive_size / MostClusters)
        size *= 2;
    return size;
}

// Lets the system's programs reach a drive without a letter.
class TemporaryLetter {
public:
    TemporaryLetter(char letter, const std::wstring& device) : m_name{static_cast<wchar_t>(letter), L':'}, m_device(device)
    {
        m_defined = dos_link_define(m_name, m_device) == Error::Success;
    }
    ~TemporaryLetter()
    {
        if (m_defined)
            dos_link_remove(m_name, m_device);
    }
    TemporaryLetter(const TemporaryLetter&) = delete;
    TemporaryLetter& operator=(const TemporaryLetter&) = delete;

    bool is_defined() const { return m_defined; }

private:
    const std::wstring m_name;
    const std::wstring m_device;
    bool m_defined;
};

// Clients say both, and what the letter shows is formatted.
bool shows(char letter, const std::wstring& device)
{
    std::wstring shown;
    return list_dos_devices({static_cast<wchar_t>(letter), L':'}, shown) == Error::Success && shown == device;
}

// All that the clients offer: whoever asks for another one would lose its files.
bool is_removable_drive(const std::wstring& device)
{
    bool removable = false;
    return volume_is_removable(device, removable) == Error::Success && removable && !is_system_volume(device);
}

ErrorCode shrink_file_system(Volume& volume, uint64_t& size)
{
    ErrorCode result = Error::Success;
    const auto file_system = FSVolume::create(FsType::Fat32, result);
    if (result == Error::Success)
        result = file_system->open(volume);
    return result == Error::Success ? file_system->shrink_max(size) : result;
}

}

TaskCreateFlash::TaskCreateFlash(const UserIdentity& requester, const UserToken& token, const FlashCreateParams& params,
                                 CryptoObject::KeyManagement& keys)
    : Task(5), m_params(params), m_requester(requester), m_token(token), m_keys(keys)
{
}

bool TaskCreateFlash::has_launcher()
{
    std::wstring programs;
    return module_folder(programs) == 0
           && std::ranges::all_of(LauncherFiles, [&](const wchar_t* file) { return path_exists(programs + file); });
}

void TaskCreateFlash::run()
{
    const StaysAwake awake;
    const ErrorCode result = make_drive();
    wipe_secrets(); // the task itself stays until its session replaces it
    if (result != Error::Success)
        progress().fail(result);
}

void TaskCreateFlash::wipe_secrets()
{
    m_params.password.wipe();
    m_params.key.wipe();
}

ErrorCode TaskCreateFlash::make_drive()
{
    if (m_params.password.empty() && m_params.certificates.empty())
        return Error::NothingAvailable;
    if (!is_removable_drive(m_params.device))
        return Error::AccessDenied;
    char letter = m_params.drive_letter;
    if (letter != 0)
        return shows(letter, m_params.device) ? fill_drive(letter) : Error::InvalidArgument;

    ErrorCode result = choose_letter(letter);
    if (result != Error::Success)
        return result;
    {
        const TemporaryLetter temporary(letter, m_params.device);
        result = temporary.is_defined() ? fill_drive(letter) : Error::Failure;
    }
    return result == Error::Success ? set_mount_point(drive_root_path(letter), m_params.device) : result;
}

ErrorCode TaskCreateFlash::choose_letter(char& letter) const
{
    letter = last_free_drive_letter(m_token);
    return letter != 0 ? Error::Success : Error::DriveLetterInUse;
}

ErrorCode TaskCreateFlash::fill_drive(char letter)
{
    uint64_t size = 0;
    ErrorCode result = get_volume_size(m_params.device, size);
    if (result != Error::Success)
        return result;
    if (size > LargestDrive)
        return Error::PastEnd;
    const uint32_t cluster_size = cluster_size_for(size);
    progress().start(10); // clients take this for the end of what was on the drive
    progress().set_position(4);
    result = format_volume({drive_root_path(letter), L"", FsType::Fat32, true, cluster_size}, progress());
    if (result != Error::Success)
        return result;
    progress().complete();

    KeyMaterial key = m_params.key;
    if (key.length() == 0)
        key.generate();
    CryptoHeaderInfo header;
    result = divide(key, header);
    if (result == Error::Success)
        result = format_data(key, header, cluster_size);
    return result == Error::Success ? copy_launcher(letter) : result;
}

ErrorCode TaskCreateFlash::divide(const KeyMaterial& key, CryptoHeaderInfo& header)
{
    progress().start(100);
    Volume volume;
    uint64_t header_place = 0, file_system_size = 0;
    ErrorCode result = volume.open_device(m_params.device);
    if (result == Error::Success) // Windows must not write to the file system that it knew: its end goes
        result = volume.lock_by_force();
    if (result == Error::Success)
        result = find_header_area(volume, header_place) == Error::Success ? Error::Success : Error::NoSpace;
    progress().set_position(10);
    if (result == Error::Success)
        result = shrink_file_system(volume, file_system_size);
    if (result == Error::Success && file_system_size >= header_place)
        result = Error::NoSpace;
    if (result != Error::Success)
        return result;

    progress().set_position(75);
    header.data_offset = file_system_size;
    header.data_size = header_place - file_system_size;
    result = build_header(key, header);
    progress().set_position(80);
    return result == Error::Success ? write_header(volume, header) : result;
}

ErrorCode TaskCreateFlash::build_header(const KeyMaterial& key, CryptoHeaderInfo& header) const
{
    ErrorCode result = header.guid.generate();
    if (result != Error::Success)
        return result;
    header.version = CryptoContainerHeader::current_version();
    header.cipher_mode = DriverCipherMode;
    header.cipher_id = m_params.cipher_id;
    header.cipher_param = m_params.key_length;
    header.data_type = Encrypted;
    if (!m_params.password.empty())
        result = header.password.encrypt(m_params.password, key);
    if (result == Error::Success && !m_params.certificates.empty())
        result = header.certs.encrypt(m_params.certificates, key);
    if (result != Error::Success)
        return result;
    CertList administrators;
    m_keys.get_master_certs(m_requester, administrators);
    return administrators.empty() ? Error::Success : header.master.encrypt(administrators, key);
}

ErrorCode TaskCreateFlash::write_header(BlockIODevice& volume, const CryptoHeaderInfo& header) const
{
    const ErrorCode result = m_keys.keep(header.guid, header.version, header.description, header.cipher_id, header.master);
    return result == Error::Success ? write_header_area(volume, header) : result;
}

ErrorCode TaskCreateFlash::format_data(const KeyMaterial& key, const CryptoHeaderInfo& header, uint32_t cluster_size)
{
    progress().set_position(85);
    DriverMountParams params;
    params.guid = header.guid;
    params.kind = DriverVolumeKind::Disk;
    params.path = m_params.device;
    params.cipher_mode = header.cipher_mode;
    params.cipher_id = header.cipher_id;
    params.key = key.data();
    params.key_length = key.length();
    params.transform_type = header.data_type;
    params.data_offset = header.data_offset;
    params.data_size = header.data_size;
    ErrorCode result = choose_letter(params.drive_letter);
    if (result != Error::Success)
        return result;
    // A killed service would leave a drive that nobody can close.
    UnfinishedWork work{header.guid, CryptoObjectKind::Disk, UnfinishedWork::Mounted, params.drive_letter, {}, params.path};
    WorkJournal::keep(work);
    uint16_t volume = 0;
    result = attach_as(m_token, params, volume);
    if (result != Error::Success) {
        WorkJournal::end(work.guid, work.kind);
        return result;
    }
    work.volume = volume;
    WorkJournal::keep(work);
    progress().complete();

    result = format_volume({drive_root_path(params.drive_letter), L"", FsType::Fat32, true, cluster_size}, progress());
    if (result == Error::Success) {
        progress().start(10);
        progress().set_position(4);
    }
    if (DiskDriverControl::remove_volume(volume, true) == Error::Success)
        WorkJournal::end(work.guid, work.kind);
    if (result == Error::Success)
        progress().complete();
    return result;
}

ErrorCode TaskCreateFlash::copy_launcher(char letter)
{
    std::wstring source;
    if (module_folder(source) != 0)
        return Error::NoDevice;
    // By now the user may have formatted the drive, with links on it that lead to other files.
    const Impersonation user(m_token);
    if (user.refused())
        return Error::AccessDenied;
    const std::wstring target = drive_root_path(letter);
    if (!CreateDirectoryW((target + L"tr").c_str(), nullptr))
        return Error::NotConnected;
    progress().start(std::size(LauncherFiles));
    int64_t copied = 0;
    for (const wchar_t* file : LauncherFiles) {
        if (!CopyFileW((source + file).c_str(), (target + file).c_str(), FALSE))
            return GetLastError() == ERROR_DISK_FULL ? Error::NoSpace : Error::PathNotFound;
        progress().set_position(++copied);
    }
    progress().complete();
    return Error::Success;
}
