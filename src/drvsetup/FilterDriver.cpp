#include "drvsetup/FilterDriver.h"

#include "common/files/Patiently.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/system/Registry.h"
#include "common/threads/ScopedHandle.h"
#include "storage/driver/FilterDriverControl.h"
#include "storage/driver/VolumeFilters.h"

#include <memory>
#include <windows.h>

namespace {

constexpr int Done = 0;
constexpr int InstallFailure = ERROR_INSTALL_FAILURE;
constexpr const wchar_t* ServiceName = FilterDriverControl::DriverName;
constexpr const wchar_t* DisplayName = L"Morvelin ZELT_Driver";

struct CloseService {
    void operator()(SC_HANDLE handle) const { CloseServiceHandle(handle); }
};
using ServiceHandle = std::unique_ptr<std::remove_pointer_t<SC_HANDLE>, CloseService>;

ServiceHandle open_manager()
{
    return ServiceHandle(OpenSCManagerW(nullptr, nullptr, SC_MANAGER_CREATE_SERVICE));
}

ServiceHandle open_driver(const ServiceHandle& manager)
{
    return ServiceHandle(OpenServiceW(manager.get(), ServiceName, SERVICE_ALL_ACCESS));
}

bool create_driver(const ServiceHandle& manager, const std::wstring& file)
{
    const ServiceHandle driver(CreateServiceW(manager.get(), ServiceName, DisplayName, SERVICE_ALL_ACCESS, SERVICE_KERNEL_DRIVER,
                                              SERVICE_BOOT_START, SERVICE_ERROR_CRITICAL, file.c_str(), nullptr, nullptr,
                                              nullptr, nullptr, nullptr));
    return driver || GetLastError() == ERROR_SERVICE_EXISTS;
}

// A driver may refuse to stop, or take longer than anybody waits: then it goes with the next start of Windows.
void stop_driver(const ServiceHandle& driver)
{
    constexpr int Polls = 20;
    constexpr DWORD Interval = 250; // ms
    SERVICE_STATUS status;
    if (!ControlService(driver.get(), SERVICE_CONTROL_STOP, &status))
        return;
    for (int i = 0; i < Polls; ++i) {
        if (!QueryServiceStatus(driver.get(), &status) || status.dwCurrentState == SERVICE_STOPPED)
            return;
        Sleep(Interval);
    }
}

void make_writable(const std::wstring& path)
{
    SetFileAttributesW(path.c_str(), FILE_ATTRIBUTE_NORMAL);
}

bool bring_to_disk(const std::wstring& path)
{
    constexpr DWORD everybody = FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE;
    ScopedHandle file;
    patiently([&] {
        file = ScopedHandle(CreateFileW(path.c_str(), GENERIC_WRITE, everybody, nullptr, OPEN_EXISTING, 0, nullptr));
        return bool(file);
    });
    return file && FlushFileBuffers(file.get());
}

bool delete_driver(const ServiceHandle& manager)
{
    const ServiceHandle driver = open_driver(manager);
    if (!driver)
        return GetLastError() == ERROR_SERVICE_DOES_NOT_EXIST;
    stop_driver(driver);
    return DeleteService(driver.get()) || GetLastError() == ERROR_SERVICE_MARKED_FOR_DELETE;
}

}

FilterDriver::FilterDriver(std::wstring source) : m_source(std::move(source))
{
    if (folder_path(FolderKind::System, m_target) == 0)
        append_component(m_target, L"drivers\\zelt.sys");
}

// Windows does not start without this driver, so a whole one lies there at every moment, even when the power fails.
bool FilterDriver::copy_file() const
{
    const std::wstring copy = m_target + L".new";
    make_writable(copy);
    const bool is_copied = CopyFileW(m_source.c_str(), copy.c_str(), FALSE);
    make_writable(copy); // a CD has read-only files
    make_writable(m_target);
    const bool is_replaced = is_copied && bring_to_disk(copy)
        && patiently([&] { return MoveFileExW(copy.c_str(), m_target.c_str(), MOVEFILE_REPLACE_EXISTING | MOVEFILE_WRITE_THROUGH); });
    if (!is_replaced)
        DeleteFileW(copy.c_str());
    return is_replaced;
}

int FilterDriver::install() const
{
    if (!copy_file())
        return InstallFailure;
    const ServiceHandle manager = open_manager();
    return manager && create_driver(manager, m_target) ? Done : InstallFailure;
}

int FilterDriver::update() const
{
    if (!copy_file())
        return InstallFailure;
    const ServiceHandle manager = open_manager();
    return manager && open_driver(manager) ? Done : InstallFailure;
}

int FilterDriver::remove() const
{
    if (may_be_volume_upper_filter(FilterDriverControl::FilterName))
        return InstallFailure; // it deciphers the system partition: Windows would never start again
    const ServiceHandle manager = open_manager();
    if (!manager || !delete_driver(manager))
        return InstallFailure;
    make_writable(m_target);
    if (!patiently([&] { return DeleteFileW(m_target.c_str()); })) {
        const DWORD error = GetLastError();
        return error == ERROR_FILE_NOT_FOUND ? Done : int(error);
    }
    // Only a value of that name, should anybody have left one: the service's key is the service manager's.
    Registry services;
    const bool cleaned = services.open(Registry::LocalMachine, L"SYSTEM\\CurrentControlSet\\Services", Registry::ForWriting)
            == Error::Success
        && services.delete_value(ServiceName) == Error::Success;
    return cleaned ? Done : InstallFailure;
}
