#include "storage/volumes/Volume.h"

#include "common/values/Guid.h"
#include "storage/volumes/MountPoints.h"
#include "storage/volumes/VolumeLayout.h"

#include <windows.h>
#include <winioctl.h>

namespace {

constexpr size_t LongestName = 260;
constexpr uint64_t LongestLook = 2000; // ms

// No other open of the same volume shares it, so closing one leaves the others usable.
ErrorCode make_link_name(std::wstring& name)
{
    Guid guid;
    if (guid.generate() != Error::Success)
        return Error::Failure;
    name = L"BraskLink{" + guid.to_wstring() + L"}";
    return Error::Success;
}

}

ErrorCode dos_link_define(const std::wstring& name, const std::wstring& target)
{
    return DefineDosDeviceW(DDD_RAW_TARGET_PATH, name.c_str(), target.c_str()) ? Error::Success : Error::Failure;
}

void dos_link_remove(const std::wstring& name, const std::wstring& target)
{
    DefineDosDeviceW(DDD_RAW_TARGET_PATH | DDD_REMOVE_DEFINITION | DDD_EXACT_MATCH_ON_REMOVE, name.c_str(), target.c_str());
}

ErrorCode Volume::open_device(const std::wstring& device)
{
    close();
    if (device.size() > LongestName)
        return Error::OutOfMemory;
    ErrorCode result = get_volume_size(device, m_length);
    if (result != Error::Success)
        return result;
    std::wstring link;
    if (make_link_name(link) != Error::Success || dos_link_define(link, device) != Error::Success)
        return Error::Failure;
    m_device = device;
    m_link = link;

    const std::wstring path = L"\\\\.\\" + link;
    m_handle = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                        OPEN_EXISTING, 0, nullptr));
    if (!m_handle) {
        const DWORD error = GetLastError();
        close();
        if (error == ERROR_ACCESS_DENIED || error == ERROR_SHARING_VIOLATION)
            return Error::Busy;
        return error == ERROR_PATH_NOT_FOUND ? Error::NoDevice : Error::Failure;
    }
    allow_for_large_sectors();
    // A mounted file system would end reads and writes at its own end, before the object header.
    if (!GetVolumeInformationW((path + L"\\").c_str(), nullptr, 0, nullptr, nullptr, nullptr, nullptr, 0))
        return Error::Success;
    result = control(FSCTL_ALLOW_EXTENDED_DASD_IO, Error::Failure);
    if (result != Error::Success)
        close();
    return result;
}

ErrorCode Volume::close()
{
    m_handle.close();
    if (!m_link.empty())
        dos_link_remove(m_link, m_device);
    m_link.clear();
    return Error::Success;
}

// Virus scanners and Explorer open a volume again and again.
ErrorCode Volume::lock()
{
    const uint64_t end = GetTickCount64() + LongestLook;
    ErrorCode result = lock_now();
    while (result == Error::Busy && GetTickCount64() < end) {
        Sleep(50);
        result = lock_now();
    }
    return result;
}

ErrorCode Volume::lock_now()
{
    return control(FSCTL_LOCK_VOLUME, Error::Busy);
}

ErrorCode Volume::lock_by_force()
{
    ErrorCode result = lock_now();
    if (result != Error::Success) {
        result = dismount();
        // What others have open stays with the old mount, and so does this handle. The lock needs one of the next mount.
        if (result == Error::Success)
            result = open_device(std::wstring(m_device));
        if (result == Error::Success)
            result = lock();
    }
    return result == Error::Success ? dismount() : result;
}

bool Volume::unlock()
{
    return control(FSCTL_UNLOCK_VOLUME, Error::Failure) == Error::Success;
}

ErrorCode Volume::dismount()
{
    return control(FSCTL_DISMOUNT_VOLUME, Error::Failure);
}

ErrorCode Volume::unmount()
{
    const ErrorCode result = delete_mount_points(m_device);
    return result == Error::Success ? dismount() : result;
}

ErrorCode Volume::mount_at(const std::wstring& mount_path)
{
    return set_mount_point(mount_path, m_device);
}

ErrorCode Volume::root_path(std::wstring& path, size_t room) const
{
    const std::wstring root = L"\\\\.\\" + m_link + L"\\";
    if (m_link.empty() || root.size() >= room)
        return Error::OutOfMemory;
    path = root;
    return Error::Success;
}

ErrorCode Volume::control(uint32_t code, ErrorCode denied)
{
    DWORD size = 0;
    if (DeviceIoControl(m_handle.get(), code, nullptr, 0, nullptr, 0, &size, nullptr))
        return Error::Success;
    return GetLastError() == ERROR_ACCESS_DENIED ? denied : Error::Failure;
}
