#include "storage/volumes/VolumeRecord.h"

#include "common/files/SystemFile.h"
#include "storage/volumes/MountPoints.h"

#include <exception>
#include <memory>
#include <windows.h>
#include <setupapi.h>

namespace {

constexpr GUID VolumeInterface = {0x53F5630D, 0xB6BF, 0x11D0, {0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B}};
constexpr GUID CdRomClass = {0x4D36E965, 0xE325, 0x11CE, {0xBF, 0xC1, 0x08, 0x00, 0x2B, 0xE1, 0x03, 0x18}};
constexpr GUID FloppyClass = {0x4D36E980, 0xE325, 0x11CE, {0xBF, 0xC1, 0x08, 0x00, 0x2B, 0xE1, 0x03, 0x18}};

struct FreeDeviceSet {
    void operator()(void* set) const { SetupDiDestroyDeviceInfoList(set); }
};
using DeviceSet = std::unique_ptr<void, FreeDeviceSet>;

ErrorCode read_interface_path(const DeviceSet& set, SP_DEVICE_INTERFACE_DATA& found, std::wstring& path)
{
    DWORD size = 0;
    SetupDiGetDeviceInterfaceDetailW(set.get(), &found, nullptr, 0, &size, nullptr);
    if (GetLastError() != ERROR_INSUFFICIENT_BUFFER)
        return Error::Failure;
    std::vector<uint64_t> answer(size / sizeof(uint64_t) + 1); // aligned
    const auto detail = reinterpret_cast<SP_DEVICE_INTERFACE_DETAIL_DATA_W*>(answer.data());
    detail->cbSize = sizeof *detail;
    if (!SetupDiGetDeviceInterfaceDetailW(set.get(), &found, detail, size, nullptr, nullptr))
        return Error::Failure;
    path = detail->DevicePath;
    return Error::Success;
}

ErrorCode end_of_loop()
{
    return GetLastError() == ERROR_NO_MORE_ITEMS ? Error::Success : Error::Failure;
}

ErrorCode add_interfaces(const DeviceSet& set, SP_DEVINFO_DATA& device, std::vector<std::wstring>& paths)
{
    for (DWORD index = 0;; ++index) {
        SP_DEVICE_INTERFACE_DATA found{sizeof found, {}, 0, 0};
        if (!SetupDiEnumDeviceInterfaces(set.get(), &device, &VolumeInterface, index, &found))
            return end_of_loop();
        const ErrorCode result = read_interface_path(set, found, paths.emplace_back());
        if (result != Error::Success)
            return result;
    }
}

ErrorCode list_volume_interfaces(std::vector<std::wstring>& paths)
{
    const HDEVINFO devices = SetupDiGetClassDevsW(&VolumeInterface, nullptr, nullptr, DIGCF_PRESENT | DIGCF_DEVICEINTERFACE);
    if (devices == INVALID_HANDLE_VALUE)
        return Error::Failure;
    const DeviceSet set(devices);
    for (DWORD index = 0;; ++index) {
        SP_DEVINFO_DATA device{sizeof device, {}, 0, 0};
        if (!SetupDiEnumDeviceInfo(set.get(), index, &device))
            return end_of_loop();
        if (device.ClassGuid == CdRomClass || device.ClassGuid == FloppyClass)
            continue;
        const ErrorCode result = add_interfaces(set, device, paths);
        if (result != Error::Success)
            return result;
    }
}

ErrorCode find_flags(const std::wstring& guid_path, const std::wstring& mount_path, uint8_t& flags)
{
    wchar_t windows[MAX_PATH] = L"";
    if (!GetSystemWindowsDirectoryW(windows, MAX_PATH))
        return Error::Failure;
    if (!mount_path.empty() && mount_path[0] == windows[0])
        flags |= VolumeFlags::System;
    if (path_exists(guid_path + L"ntldr") || path_exists(guid_path + L"bootmgr"))
        flags |= VolumeFlags::Boot;
    return Error::Success;
}

ErrorCode fill(VolumeRecord& record)
{
    std::wstring guid_path;
    ErrorCode result = get_volume_guid_path(record.name, guid_path);
    if (result == Error::Success)
        result = volume_mount_path(guid_path, record.mount_path);
    if (result == Error::Success)
        result = get_volume_label(guid_path, record.label);
    if (result == Error::Success)
        result = get_volume_serial(guid_path, record.serial);
    if (result == Error::Success)
        result = get_fs_type(guid_path, record.fs_type);
    if (result == Error::Success)
        result = find_flags(guid_path, record.mount_path, record.flags);
    if (result == Error::Success)
        result = read_volume_layout(guid_path, record);
    if (record.is_reserved)
        record.flags |= VolumeFlags::Boot;
    record.incomplete = result != Error::Success;
    return result;
}

}

ErrorCode list_volumes(std::vector<VolumeRecord>& volumes)
{
    std::vector<std::wstring> names;
    const ErrorCode result = list_volume_names(names);
    for (const std::wstring& name : names)
        fill_volume_info(name, volumes.emplace_back());
    return result;
}

ErrorCode list_volume_names(std::vector<std::wstring>& names)
{
    std::vector<std::wstring> paths;
    const ErrorCode result = list_volume_interfaces(paths);
    if (result != Error::Success)
        return result;
    for (const std::wstring& path : paths)
        list_dos_devices(path, names.emplace_back());
    return Error::Success;
}

ErrorCode fill_volume_info(const std::wstring& device, VolumeRecord& record)
{
    record = VolumeRecord();
    record.name = device;
    try {
        return fill(record);
    } catch (const std::exception&) {
        return Error::Failure; // a crafted disk
    }
}

bool is_system_volume(const std::wstring& device)
{
    VolumeRecord volume;
    return fill_volume_info(device, volume) != Error::Success || volume.flags != 0;
}
