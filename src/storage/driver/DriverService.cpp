#include "storage/driver/DriverService.h"

#include <algorithm>
#include <memory>
#include <windows.h>

namespace {

constexpr int CreationAttempts = 31;
constexpr DWORD CreationPause = 1000; // ms; a service that was deleted a moment ago still blocks its name

struct CloseService {
    using pointer = SC_HANDLE;
    void operator()(SC_HANDLE handle) const { CloseServiceHandle(handle); }
};
using ScopedService = std::unique_ptr<SC_HANDLE, CloseService>;

ScopedService create_service(SC_HANDLE manager, const std::string& driver_path, const std::string& name)
{
    for (int attempt = 1;; ++attempt) {
        ScopedService service(CreateServiceA(manager, name.c_str(), name.c_str(), SERVICE_ALL_ACCESS, SERVICE_KERNEL_DRIVER,
                                             SERVICE_AUTO_START, SERVICE_ERROR_NORMAL, driver_path.c_str(),
                                             nullptr, nullptr, nullptr, nullptr, nullptr));
        if (service || attempt == CreationAttempts)
            return service;
        Sleep(CreationPause);
    }
}

// Windows locks its list of services for moments, while it starts others.
bool start_service(SC_HANDLE service)
{
    constexpr int Attempts = 100;
    for (int attempt = 1; !StartServiceA(service, 0, nullptr); ++attempt) {
        if (GetLastError() != ERROR_SERVICE_DATABASE_LOCKED || attempt == Attempts)
            return false;
        Sleep(100);
    }
    return true;
}

// Gives up when the service makes no progress for ten times the wait that it hinted at.
bool wait_for_state(SC_HANDLE service, DWORD state)
{
    SERVICE_STATUS status{};
    if (!QueryServiceStatus(service, &status))
        return false;
    ULONGLONG started = GetTickCount64();
    DWORD check_point = status.dwCheckPoint;
    while (status.dwCurrentState != state) {
        Sleep(std::clamp<DWORD>(status.dwWaitHint / 10, 1000, 10000));
        if (!QueryServiceStatus(service, &status))
            return false;
        if (status.dwCheckPoint > check_point) {
            check_point = status.dwCheckPoint;
            started = GetTickCount64();
        } else if (status.dwCurrentState != state && GetTickCount64() - started > 10ull * status.dwWaitHint) {
            return false;
        }
    }
    return true;
}

}

ErrorCode install_driver_service(const std::string& driver_path, const std::string& service_name)
{
    if (GetFileAttributesA(driver_path.c_str()) == INVALID_FILE_ATTRIBUTES)
        return Error::PathNotFound;
    const ScopedService manager(OpenSCManagerA(nullptr, nullptr, SC_MANAGER_ALL_ACCESS));
    if (!manager)
        return GetLastError() == ERROR_ACCESS_DENIED ? Error::AccessDenied : Error::Failure;
    const ScopedService service = create_service(manager.get(), driver_path, service_name);
    if (!service)
        return Error::Failure;
    if (start_service(service.get()) && wait_for_state(service.get(), SERVICE_RUNNING))
        return Error::Success;
    DeleteService(service.get());
    return Error::Failure;
}

ErrorCode remove_driver_service(const std::string& service_name)
{
    const ScopedService manager(OpenSCManagerA(nullptr, nullptr, SC_MANAGER_ALL_ACCESS));
    if (!manager)
        return Error::Failure;
    const ScopedService service(OpenServiceA(manager.get(), service_name.c_str(), SERVICE_ALL_ACCESS));
    if (!service)
        return GetLastError() == ERROR_SERVICE_DOES_NOT_EXIST ? Error::NotFound : Error::Failure;
    SERVICE_STATUS status{};
    if (ControlService(service.get(), SERVICE_CONTROL_STOP, &status))
        wait_for_state(service.get(), SERVICE_STOPPED);
    return DeleteService(service.get()) ? Error::Success : Error::Failure;
}
