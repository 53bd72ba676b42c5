#include "standins/disks/ImageDisks.h"

#include "common/threads/ScopedHandle.h"
#include "common/values/Guid.h"
#include "standins/DriverFile.h"
#include "standins/host/HostProgram.h"

#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <windows.h>
#include <winioctl.h>
#include <setupapi.h>

namespace {

constexpr wchar_t ServiceName[] = L"imagedisks";
constexpr uint32_t FirstDrive = 5; // the system numbers drives of its own from 0
constexpr uint32_t FirstVolume = 40; // and volumes from 1 to 31

void require(bool done, const std::string& what)
{
    if (!done)
        throw std::runtime_error("The stand-in for disks could not " + what + ": error " + std::to_string(GetLastError()));
}

ScopedHandle open_device(const std::wstring& path)
{
    return ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                    OPEN_EXISTING, 0, nullptr));
}

template <class Record>
bool send(const std::wstring& path, uint32_t code, const Record& record)
{
    const ScopedHandle device = open_device(path);
    DWORD answered = 0;
    return device && DeviceIoControl(device.get(), code, const_cast<Record*>(&record), sizeof record, nullptr, 0, &answered, nullptr);
}

constexpr wchar_t Driver[] = L"\\\\.\\ImageDisks";

// Takes the first number that is free.
template <class Record>
void add(uint32_t code, Record& record, const std::string& what)
{
    while (!send(Driver, code, record)) {
        require(GetLastError() == ERROR_ALREADY_EXISTS, what);
        ++record.number;
    }
}

template <class Character, size_t Size>
void put(Character (&field)[Size], const std::basic_string<Character>& text)
{
    require(text.size() < Size, "take so long a name");
    std::memcpy(field, text.c_str(), (text.size() + 1) * sizeof(Character));
}

// Only a driver of this group shares a process with the mount manager.
void start_driver()
{
    const auto driver = put_driver_in_place(L"imagedisks.sys");
    const SC_HANDLE manager = OpenSCManagerW(nullptr, nullptr, SC_MANAGER_ALL_ACCESS);
    SC_HANDLE service = CreateServiceW(manager, ServiceName, ServiceName, SERVICE_ALL_ACCESS, SERVICE_KERNEL_DRIVER,
                                       SERVICE_DEMAND_START, SERVICE_ERROR_NORMAL, driver.c_str(), L"System Bus Extender",
                                       nullptr, nullptr, nullptr, nullptr);
    if (!service)
        service = OpenServiceW(manager, ServiceName, SERVICE_ALL_ACCESS);
    bool started = false;
    do
        started = service && StartServiceW(service, 0, nullptr);
    while (!started && GetLastError() == ERROR_SERVICE_DATABASE_LOCKED); // while Windows starts its own
    const DWORD error = GetLastError();
    CloseServiceHandle(service);
    CloseServiceHandle(manager);
    SetLastError(error);
    require(started, "start its driver");
}

// --- The system's list of drives and volumes: a made-up device with a device interface for each.

class DeviceSet {
public:
    DeviceSet() : m_set(SetupDiCreateDeviceInfoList(nullptr, nullptr)) {}
    ~DeviceSet() { SetupDiDestroyDeviceInfoList(m_set); }
    operator HDEVINFO() const { return m_set; }

private:
    HDEVINFO m_set;
};

struct DeviceKind {
    const wchar_t* instance; // before its number
    GUID device_class;
    GUID interface_class;
    const wchar_t* key; // of its interface, below the system's device classes
};
constexpr DeviceKind DriveDevices = {
    L"ROOT\\IMAGEDRIVE\\",
    {0x4D36E967, 0xE325, 0x11CE, {0xBF, 0xC1, 0x08, 0x00, 0x2B, 0xE1, 0x03, 0x18}},
    {0x53F56307, 0xB6BF, 0x11D0, {0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B}},
    L"{53f56307-b6bf-11d0-94f2-00a0c91efb8b}\\##?#" IMAGE_DRIVE_INTERFACE};
constexpr DeviceKind VolumeDevices = {
    L"ROOT\\IMAGEVOLUME\\",
    {0x71A27CDD, 0x812A, 0x11D0, {0xBE, 0xC7, 0x08, 0x00, 0x2B, 0xE2, 0x09, 0x2F}},
    {0x53F5630D, 0xB6BF, 0x11D0, {0x94, 0xF2, 0x00, 0xA0, 0xC9, 0x1E, 0xFB, 0x8B}},
    L"{53f5630d-b6bf-11d0-94f2-00a0c91efb8b}\\##?#" IMAGE_VOLUME_INTERFACE};

std::wstring instance_of(const DeviceKind& kind, uint32_t number)
{
    return kind.instance + std::to_wstring(number);
}

void list_in_system(const DeviceKind& kind, uint32_t number)
{
    const DeviceSet set;
    SP_DEVINFO_DATA device{sizeof device, {}, 0, 0};
    SP_DEVICE_INTERFACE_DATA interface_data{sizeof interface_data, {}, 0, 0};
    require(SetupDiCreateDeviceInfoW(set, instance_of(kind, number).c_str(), &kind.device_class, nullptr, nullptr, 0, &device)
                && SetupDiRegisterDeviceInfo(set, &device, 0, nullptr, nullptr, nullptr)
                && SetupDiCreateDeviceInterfaceW(set, &device, &kind.interface_class, nullptr, 0, &interface_data),
            "list a device");
    wchar_t name[200];
    swprintf(name, std::size(name), kind.key, number);
    const std::wstring key = L"System\\CurrentControlSet\\Control\\DeviceClasses\\" + std::wstring(name) + L"\\#\\Control";
    const DWORD linked = 1;
    require(RegSetKeyValueW(HKEY_LOCAL_MACHINE, key.c_str(), L"Linked", REG_DWORD, &linked, sizeof linked) == ERROR_SUCCESS,
            "list a device as present");
}

void remove_from_system(const DeviceKind& kind, uint32_t number)
{
    const DeviceSet set;
    SP_DEVINFO_DATA device{sizeof device, {}, 0, 0};
    if (SetupDiOpenDeviceInfoW(set, instance_of(kind, number).c_str(), nullptr, 0, &device))
        SetupDiRemoveDevice(set, &device);
}

}

ImageDisks::ImageDisks()
{
    require(LoadLibraryW(L"netapi32.dll"), "reach this program's calls");
    if (!open_device(Driver))
        start_driver();
}

ImageDisks::~ImageDisks()
{
    while (!m_volumes.empty())
        remove(ImageVolumeName(m_volumes.back()));
    for (const uint32_t drive : m_drives) {
        remove_from_system(DriveDevices, drive);
        send(Driver, IMAGE_DISKS_REMOVE_DRIVE, drive);
    }
}

uint32_t ImageDisks::add_drive(const std::wstring& image, bool removable)
{
    ImageDrive drive{FirstDrive, removable, L""};
    put(drive.path, L"\\??\\" + std::filesystem::absolute(image).wstring());
    add(IMAGE_DISKS_ADD_DRIVE, drive, "show an image as a drive");
    m_drives.push_back(drive.number);
    list_in_system(DriveDevices, drive.number);
    return drive.number;
}

ImageVolumeName ImageDisks::add_volume(const std::vector<ImageExtent>& extents, char letter, const std::wstring& wanted_guid)
{
    Guid new_guid;
    require(new_guid.generate() == Error::Success && !extents.empty() && extents.size() <= IMAGE_EXTENTS, "take these extents");
    const std::wstring guid = wanted_guid.empty() ? new_guid.to_wstring() : wanted_guid;
    ImageVolume volume{};
    volume.number = FirstVolume;
    put(volume.guid, L"{" + guid + L"}");
    const std::wstring files = L"C:\\imagedisks\\" + guid;
    std::filesystem::create_directories(files);
    put(volume.folder, host_path(files));
    volume.extent_count = extents.size();
    std::copy(extents.begin(), extents.end(), volume.extents);
    add(IMAGE_DISKS_ADD_VOLUME, volume, "show a volume");

    const std::wstring number = std::to_wstring(volume.number);
    m_volumes.push_back({volume.number, L"\\Device\\HarddiskVolume" + number, L"\\\\?\\Volume" + std::wstring(volume.guid) + L"\\", files});
    list_in_system(VolumeDevices, volume.number);
    if (letter) {
        ImageMount mount{L"", static_cast<wchar_t>(letter)};
        put(mount.guid, std::wstring(volume.guid));
        require(send(Driver, IMAGE_DISKS_MOUNT, mount), "give a volume its letter");
    }
    return m_volumes.back();
}

ImageVolumeName ImageDisks::show(const std::wstring& image, char letter, bool removable)
{
    const uint32_t drive = add_drive(image, removable);
    return add_volume({{drive, 0, 0, std::filesystem::file_size(image) / 512 * 512}}, letter);
}

void ImageDisks::remove(const ImageVolumeName& volume)
{
    remove_from_system(VolumeDevices, volume.number);
    send(Driver, IMAGE_DISKS_REMOVE_VOLUME, volume.number);
    std::erase_if(m_volumes, [&](const ImageVolumeName& one) { return one.number == volume.number; });
}

void ImageDisks::behave(const ImageVolumeName& volume, uint32_t refusals, uint64_t used_space, uint32_t last_write)
{
    require(send(volume.guid_path.substr(0, volume.guid_path.size() - 1), IMAGE_DISK_BEHAVIOUR,
                 ImageVolumeBehaviour{refusals, last_write, used_space}), "change a volume");
}
