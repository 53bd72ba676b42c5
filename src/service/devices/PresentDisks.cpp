#include "service/devices/PresentDisks.h"

#include "storage/volumes/VolumeInformation.h"

#include <memory>
#include <windows.h>

#include <setupapi.h>
#include <initguid.h>

namespace {

DEFINE_GUID(disk_interface, 0x53F56307, 0xB6BF, 0x11D0, 0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B);

struct CloseDeviceSet {
    using pointer = HDEVINFO;
    void operator()(HDEVINFO set) const
    {
        if (set != INVALID_HANDLE_VALUE)
            SetupDiDestroyDeviceInfoList(set);
    }
};
using DeviceSet = std::unique_ptr<void, CloseDeviceSet>;

bool read_path(HDEVINFO set, SP_DEVICE_INTERFACE_DATA& entry, SP_DEVINFO_DATA& device, std::wstring& path)
{
    DWORD size = 0;
    SetupDiGetDeviceInterfaceDetailW(set, &entry, nullptr, 0, &size, nullptr);
    if (GetLastError() != ERROR_INSUFFICIENT_BUFFER)
        return false;
    const auto buffer = std::make_unique<uint8_t[]>(size);
    const auto detail = reinterpret_cast<SP_DEVICE_INTERFACE_DETAIL_DATA_W*>(buffer.get());
    detail->cbSize = sizeof *detail;
    if (!SetupDiGetDeviceInterfaceDetailW(set, &entry, detail, size, nullptr, &device))
        return false;
    path = detail->DevicePath;
    return true;
}

std::wstring instance_id_of(HDEVINFO set, SP_DEVINFO_DATA& device)
{
    DWORD length = 0; // with the terminator
    SetupDiGetDeviceInstanceIdW(set, &device, nullptr, 0, &length);
    if (GetLastError() != ERROR_INSUFFICIENT_BUFFER || length == 0)
        return {};
    std::wstring id(length, L'\0');
    if (!SetupDiGetDeviceInstanceIdW(set, &device, id.data(), length, nullptr))
        return {};
    id.resize(length - 1);
    return id;
}

}

ErrorCode PresentDisks::list(std::vector<PresentDisk>& disks) const
{
    const DeviceSet set(SetupDiGetClassDevsW(&disk_interface, nullptr, nullptr, DIGCF_PRESENT | DIGCF_DEVICEINTERFACE));
    if (set.get() == INVALID_HANDLE_VALUE)
        return Error::Failure;
    SP_DEVICE_INTERFACE_DATA entry{};
    entry.cbSize = sizeof entry;
    for (DWORD index = 0; SetupDiEnumDeviceInterfaces(set.get(), nullptr, &disk_interface, index, &entry); ++index) {
        SP_DEVINFO_DATA device{};
        device.cbSize = sizeof device;
        PresentDisk disk;
        if (!read_path(set.get(), entry, device, disk.path))
            continue;
        disk.instance_id = instance_id_of(set.get(), device);
        disks.push_back(std::move(disk));
    }
    return GetLastError() == ERROR_NO_MORE_ITEMS ? Error::Success : Error::Failure;
}

ScopedHandle PresentDisks::open(const std::wstring& path) const
{
    return ScopedHandle(CreateFileW(path.c_str(), 0, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr));
}

bool PresentDisks::ask(const ScopedHandle& disk, uint32_t code, std::vector<uint8_t>& buffer, uint32_t& size) const
{
    DWORD answered = 0;
    const DWORD room = DWORD(buffer.size());
    const bool done = DeviceIoControl(disk.get(), code, buffer.data(), room, buffer.data(), room, &answered, nullptr);
    size = answered;
    return done;
}

ErrorCode PresentDisks::disk_size(const std::wstring& path, uint64_t& bytes) const
{
    std::vector<VolumeExtent> extents;
    const ErrorCode result = get_volume_extents(path, extents);
    bytes = 0;
    for (const VolumeExtent& extent : extents)
        bytes += extent.length;
    return result;
}
