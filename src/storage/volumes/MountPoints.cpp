#include "storage/volumes/MountPoints.h"

#include "common/threads/ScopedHandle.h"

#include <algorithm>
#include <cstring>
#include <cwctype>
#include <windows.h>
#include <winioctl.h>

namespace {

constexpr uint32_t QueryPoints = 0x6D0008; // IOCTL_MOUNTMGR_QUERY_POINTS
constexpr size_t LongestQuery = 1023;
constexpr size_t LongestAnswer = 10240;

constexpr wchar_t GuidLink[] = L"\\??\\Volume{";

// Offsets count from the start of the query, or of the whole answer.
struct MountPointField {
    uint32_t offset;
    uint16_t size;
};
struct MountPoint {
    MountPointField symbolic_link;
    MountPointField unique_id;
    MountPointField device;
};
struct MountPoints {
    uint32_t size;
    uint32_t count;
    MountPoint first;
};
static_assert(sizeof(MountPoint) == 24 && sizeof(MountPoints) == 32);

std::wstring text_at(const uint8_t* start, const MountPointField& field)
{
    std::wstring text(field.size / sizeof(wchar_t), L'\0');
    std::memcpy(text.data(), start + field.offset, text.size() * sizeof(wchar_t));
    return text;
}

// Texts that end with NUL each, behind the last one an empty text.
ErrorCode volume_paths(const std::wstring& guid_path, std::vector<std::wstring>& paths)
{
    std::vector<wchar_t> names(MAX_PATH);
    DWORD size = 0;
    while (!GetVolumePathNamesForVolumeNameW(guid_path.c_str(), names.data(), names.size(), &size)) {
        if (GetLastError() != ERROR_MORE_DATA || size <= names.size())
            return Error::Failure;
        names.resize(size);
    }
    for (const wchar_t* next = names.data(); *next; next += paths.back().size() + 1)
        paths.emplace_back(next);
    return Error::Success;
}

// \Device\HarddiskVolume3, or \Device\Harddisk0\Partition1. All else may be a link of a user's own, which leads elsewhere
// at the next look, or a folder on a server, to which the service would show its password.
bool is_name_of_system(const std::wstring& device)
{
    constexpr std::wstring_view drive = L"\\device\\harddisk";
    std::wstring folder = device.substr(0, device.rfind(L'\\'));
    std::ranges::transform(folder, folder.begin(), std::towlower);
    return folder == L"\\device"
        || (folder.starts_with(drive) && folder.find_first_not_of(L"0123456789", drive.size()) == folder.npos);
}

bool begins_with_letter(const std::wstring& path)
{
    return path.size() >= 2 && std::iswalpha(path[0]) && path[1] == L':';
}

}

ErrorCode MountPointRecord::to_mount_point(void* buffer, uint32_t room, uint32_t& used) const
{
    struct { const void* data; size_t size; } const fields[] = {
        {symbolic_link.data(), symbolic_link.size() * sizeof(wchar_t)},
        {unique_id.data(), unique_id.size()},
        {device.data(), device.size() * sizeof(wchar_t)},
    };
    if (sizeof(MountPoint) + fields[0].size + fields[1].size + fields[2].size > room)
        return Error::OutOfMemory;

    auto start = static_cast<uint8_t*>(buffer);
    MountPointField header[3] = {};
    uint32_t end = sizeof(MountPoint);
    for (int i = 0; i < 3; ++i) {
        if (fields[i].size == 0)
            continue;
        header[i] = {end, static_cast<uint16_t>(fields[i].size)};
        std::memcpy(start + end, fields[i].data, fields[i].size);
        end += fields[i].size;
    }
    std::memcpy(start, header, sizeof header);
    used = end;
    return Error::Success;
}

ErrorCode MountPointRecord::read(const void* entry, const void* answer)
{
    MountPoint point;
    std::memcpy(&point, entry, sizeof point);
    auto start = static_cast<const uint8_t*>(answer);
    symbolic_link = text_at(start, point.symbolic_link);
    unique_id.assign(start + point.unique_id.offset, start + point.unique_id.offset + point.unique_id.size);
    device = text_at(start, point.device);
    return Error::Success;
}

ErrorCode query_mount_points(const MountPointRecord& query, std::vector<MountPointRecord>& points)
{
    points.clear();
    if (query.symbolic_link.empty() && query.unique_id.empty() && query.device.empty())
        return Error::NotFound; // it would ask for every volume there is
    if (!query.device.empty() && !is_name_of_system(query.device))
        return Error::NoDevice;
    uint8_t request[LongestQuery] = {};
    uint32_t request_size = 0;
    if (query.to_mount_point(request, sizeof request, request_size) != Error::Success)
        return Error::Failure;
    const ScopedHandle manager(CreateFileW(L"\\\\.\\MountPointManager", GENERIC_READ | GENERIC_WRITE,
                                           FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
    if (!manager)
        return Error::Failure;

    std::vector<uint8_t> answer(LongestAnswer);
    DWORD size = 0;
    if (!DeviceIoControl(manager.get(), QueryPoints, request, request_size, answer.data(), answer.size(), &size, nullptr)) {
        switch (GetLastError()) {
        case ERROR_FILE_NOT_FOUND: return Error::PathNotFound;
        case ERROR_PATH_NOT_FOUND: return Error::NoDevice;
        default: return Error::Failure;
        }
    }
    uint32_t count = 0;
    std::memcpy(&count, answer.data() + offsetof(MountPoints, count), sizeof count);
    for (uint32_t i = 0; i < count; ++i)
        points.emplace_back().read(answer.data() + offsetof(MountPoints, first) + i * sizeof(MountPoint), answer.data());
    return Error::Success;
}

std::wstring volume_device_name(const std::wstring& device)
{
    MountPointRecord query;
    query.device = device;
    std::vector<MountPointRecord> points;
    const bool is_volume = query_mount_points(query, points) == Error::Success && !points.empty();
    return is_volume ? points.front().device : device;
}

ErrorCode find_windows_volume(std::wstring& device, char& letter)
{
    wchar_t folder[MAX_PATH] = L"";
    if (!GetSystemWindowsDirectoryW(folder, MAX_PATH))
        return Error::Failure;
    letter = static_cast<char>(std::towupper(folder[0]));
    MountPointRecord query;
    query.symbolic_link = std::wstring(L"\\DosDevices\\") + static_cast<wchar_t>(letter) + L':';
    std::vector<MountPointRecord> points;
    const ErrorCode result = query_mount_points(query, points);
    if (result != Error::Success)
        return result;
    if (points.empty())
        return Error::NoDevice;
    device = points.front().device;
    return Error::Success;
}

ErrorCode get_volume_guid_path(const std::wstring& device, std::wstring& guid_path)
{
    MountPointRecord query;
    query.device = device;
    std::vector<MountPointRecord> points;
    const ErrorCode result = query_mount_points(query, points);
    if (result != Error::Success)
        return result;
    for (const MountPointRecord& point : points) {
        if (!point.symbolic_link.starts_with(GuidLink))
            continue;
        guid_path = point.symbolic_link + L"\\";
        guid_path[1] = L'\\'; // \??\ is the kernel's form of \\?\ .
        return Error::Success;
    }
    return Error::NotFound;
}

ErrorCode volume_mount_path(const std::wstring& guid_path, std::wstring& mount_path)
{
    std::vector<std::wstring> paths;
    const ErrorCode result = volume_paths(guid_path, paths);
    if (result != Error::Success)
        return result;
    for (const std::wstring& path : paths) {
        if (!begins_with_letter(path))
            continue;
        mount_path = path;
        break;
    }
    return Error::Success;
}

ErrorCode volume_drive_letter(const std::wstring& guid_path, char& letter)
{
    std::vector<std::wstring> paths;
    const ErrorCode result = volume_paths(guid_path, paths);
    if (result != Error::Success)
        return result;
    letter = 0;
    for (const std::wstring& path : paths) {
        if (path.size() != 3 || !begins_with_letter(path) || path[2] != L'\\')
            continue;
        letter = static_cast<char>(path[0]);
        break;
    }
    return Error::Success;
}

ErrorCode volume_name_for_mount_point(const std::wstring& mount_path, std::wstring& guid_path)
{
    wchar_t name[64] = L"";
    if (!GetVolumeNameForVolumeMountPointW(mount_path.c_str(), name, std::size(name)))
        return Error::Failure;
    guid_path = name;
    return Error::Success;
}

ErrorCode set_mount_point(const std::wstring& mount_path, const std::wstring& device)
{
    std::wstring guid_path;
    const ErrorCode result = get_volume_guid_path(device, guid_path);
    if (result != Error::Success)
        return result;
    return SetVolumeMountPointW(mount_path.c_str(), guid_path.c_str()) ? Error::Success : Error::NotConnected;
}

ErrorCode list_mount_paths(const std::wstring& device, std::vector<std::wstring>& paths)
{
    std::wstring guid_path;
    const ErrorCode result = get_volume_guid_path(device, guid_path);
    return result == Error::Success ? volume_paths(guid_path, paths) : result;
}

ErrorCode delete_mount_points(const std::wstring& device)
{
    std::vector<std::wstring> paths;
    const ErrorCode result = list_mount_paths(device, paths);
    for (const std::wstring& path : paths)
        DeleteVolumeMountPointW(path.c_str());
    return result;
}
