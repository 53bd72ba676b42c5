#include "storage/volumes/VolumeInformation.h"

#include "common/paths/Paths.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/UserToken.h"
#include "storage/volumes/MountPoints.h"

#include <windows.h>
#include <winioctl.h>

namespace {

struct FileSystemInformation {
    wchar_t label[MAX_PATH + 1] = L"";
    wchar_t file_system[MAX_PATH + 1] = L"";
    DWORD serial = 0;
};

// The system's ERROR_UNRECOGNIZED_VOLUME is an answer too: no file system, no label.
ErrorCode read_file_system(const std::wstring& root_path, FileSystemInformation& found)
{
    if (GetVolumeInformationW(root_path.c_str(), found.label, std::size(found.label), &found.serial, nullptr, nullptr,
                              found.file_system, std::size(found.file_system)))
        return Error::Success;
    return GetLastError() == ERROR_UNRECOGNIZED_VOLUME ? Error::Success : Error::Failure;
}

ScopedHandle open_volume(std::wstring path, DWORD access)
{
    if (path.ends_with(L'\\')) // that would open the root folder
        path.pop_back();
    return ScopedHandle(CreateFileW(path.c_str(), access, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
}

}

ErrorCode get_fs_type(const std::wstring& root_path, FsType& type)
{
    static constexpr struct { const wchar_t* name; FsType type; } names[] = {
        {L"FAT", FsType::Fat}, {L"FAT32", FsType::Fat32}, {L"NTFS", FsType::Ntfs}};
    FileSystemInformation found;
    const ErrorCode result = read_file_system(root_path, found);
    if (result != Error::Success)
        return result;
    type = FsType::None;
    for (const auto& known : names)
        if (std::wstring_view(found.file_system) == known.name)
            type = known.type;
    return Error::Success;
}

bool has_file_system(const std::wstring& root_path)
{
    FileSystemInformation found;
    return read_file_system(root_path, found) == Error::Success && found.file_system[0] != L'\0';
}

ErrorCode get_volume_label(const std::wstring& root_path, std::wstring& label)
{
    FileSystemInformation found;
    const ErrorCode result = read_file_system(root_path, found);
    if (result == Error::Success)
        label = found.label;
    return result;
}

ErrorCode get_volume_serial(const std::wstring& root_path, uint32_t& serial)
{
    FileSystemInformation found;
    const ErrorCode result = read_file_system(root_path, found);
    if (result == Error::Success)
        serial = found.serial;
    return result;
}

ErrorCode set_volume_label(const std::wstring& root_path, const std::wstring& label)
{
    return SetVolumeLabelW(root_path.c_str(), label.c_str()) ? Error::Success : Error::Failure;
}

ErrorCode get_volume_extents(const std::wstring& volume_path, std::vector<VolumeExtent>& extents)
{
    extents.clear();
    const ScopedHandle volume = open_volume(volume_path, GENERIC_READ);
    if (!volume)
        return GetLastError() == ERROR_ACCESS_DENIED ? Error::AccessDenied : Error::Failure;

    std::vector<uint8_t> answer(sizeof(VOLUME_DISK_EXTENTS));
    DWORD size = 0;
    while (!DeviceIoControl(volume.get(), IOCTL_VOLUME_GET_VOLUME_DISK_EXTENTS, nullptr, 0, answer.data(), answer.size(),
                            &size, nullptr)) {
        const DWORD error = GetLastError();
        const DWORD count = reinterpret_cast<const VOLUME_DISK_EXTENTS*>(answer.data())->NumberOfDiskExtents;
        const size_t wanted = sizeof(VOLUME_DISK_EXTENTS) + count * sizeof(DISK_EXTENT);
        if (error != ERROR_MORE_DATA || wanted <= answer.size())
            return error == ERROR_ACCESS_DENIED ? Error::AccessDenied : Error::Failure;
        answer.assign(wanted, 0);
    }
    const auto disks = reinterpret_cast<const VOLUME_DISK_EXTENTS*>(answer.data());
    for (DWORD i = 0; i < disks->NumberOfDiskExtents; ++i)
        extents.push_back({disks->Extents[i].DiskNumber, static_cast<uint64_t>(disks->Extents[i].StartingOffset.QuadPart),
                           static_cast<uint64_t>(disks->Extents[i].ExtentLength.QuadPart)});
    return Error::Success;
}

bool volume_is_present(const std::wstring& device)
{
    std::wstring guid_path;
    if (get_volume_guid_path(device, guid_path) != Error::Success)
        return false;
    if (open_volume(guid_path, GENERIC_READ))
        return true;
    const DWORD error = GetLastError();
    return error == ERROR_ACCESS_DENIED || error == ERROR_SHARING_VIOLATION;
}

ErrorCode list_dos_devices(const std::wstring& name, std::wstring& device)
{
    std::wstring bare = name;
    for (const wchar_t* prefix : {L"\\\\.\\", L"\\GLOBAL??\\", L"\\\\?\\"}) {
        if (!bare.starts_with(prefix))
            continue;
        bare.erase(0, std::wstring_view(prefix).size());
        break;
    }
    if (bare.ends_with(L'\\'))
        bare.pop_back();
    wchar_t targets[260] = L"";
    if (!QueryDosDeviceW(bare.c_str(), targets, std::size(targets)))
        return Error::Failure;
    device = targets;
    return Error::Success;
}

std::optional<bool> means_the_same_to_all(const std::wstring& full_path)
{
    const std::wstring drive = drive_of_path(full_path), name = drive.empty() ? L"UNC" : drive;
    std::wstring seen, real;
    list_dos_devices(name, seen);
    SavedThreadToken user;
    if (user.save() != Error::Success)
        return false;
    const bool is_everybodys = list_dos_devices(name, real) == Error::Success; // network drives are not
    if (user.restore() != Error::Success || (is_everybodys && seen != real))
        return false;
    return is_everybodys ? std::optional(true) : std::nullopt;
}
