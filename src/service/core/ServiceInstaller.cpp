#include "service/core/ServiceInstaller.h"

#include "common/system/Privileges.h"

#include <memory>
#include <vector>
#include <windows.h>

namespace {

constexpr int start_polls = 20;
constexpr int stop_polls = 300; // closing open containers may take long
constexpr int deletion_polls = 150;
constexpr DWORD poll_pause_ms = 200;

constexpr DWORD service_type = SERVICE_WIN32_SHARE_PROCESS | SERVICE_INTERACTIVE_PROCESS;

struct CloseService {
    void operator()(SC_HANDLE handle) const { CloseServiceHandle(handle); }
};
using ServiceHandle = std::unique_ptr<std::remove_pointer_t<SC_HANDLE>, CloseService>;

// What the service manager may ask of the installing process, for the time of the installation.
class InstallerPrivileges {
public:
    InstallerPrivileges()
    {
        for (const char* name : {"SeIncreaseQuotaPrivilege", "SeSecurityPrivilege", "SeTcbPrivilege", "SeManageVolumePrivilege"}) {
            if (enable_privilege(name) != Error::Success)
                return;
            m_enabled.push_back(name);
        }
        m_complete = true;
    }
    ~InstallerPrivileges()
    {
        for (; !m_enabled.empty(); m_enabled.pop_back())
            remove_privilege(m_enabled.back());
    }

    explicit operator bool() const { return m_complete; }

private:
    std::vector<const char*> m_enabled;
    bool m_complete = false;
};

// Quoted, because Windows would otherwise look for a program at every blank of the path.
// Empty when the path cannot be read or the whole is longer than a service may have.
std::wstring binary_path(const std::wstring& arguments)
{
    constexpr size_t longest = 772;
    wchar_t program[MAX_PATH];
    const DWORD length = GetModuleFileNameW(nullptr, program, std::size(program));
    if (length == 0 || length == std::size(program))
        return {};
    std::wstring path = L'"' + std::wstring(program, length) + L'"';
    if (!arguments.empty())
        path += L' ' + arguments;
    return path.size() <= longest ? path : L"";
}

// The order is lost when the program of the service before this one is just ending.
bool start_service(const ServiceHandle& service)
{
    for (int i = 0; i < start_polls; ++i) {
        if (StartServiceW(service.get(), 0, nullptr) || GetLastError() == ERROR_SERVICE_ALREADY_RUNNING)
            return true;
        Sleep(poll_pause_ms);
    }
    return false;
}

bool wait_until_running(const ServiceHandle& service)
{
    for (int i = 0; i < start_polls; ++i) {
        SERVICE_STATUS status;
        if (!QueryServiceStatus(service.get(), &status) || status.dwCurrentState == SERVICE_STOPPED)
            return false;
        if (status.dwCurrentState == SERVICE_RUNNING)
            return true;
        Sleep(poll_pause_ms);
    }
    return false;
}

// A service that is starting or stopping takes no order. The one that starts gets it once it runs.
bool stop_service(const ServiceHandle& service)
{
    bool ordered = false;
    for (int i = 0; i < stop_polls; ++i) {
        SERVICE_STATUS status;
        ordered = ordered || ControlService(service.get(), SERVICE_CONTROL_STOP, &status);
        if (!QueryServiceStatus(service.get(), &status))
            return false;
        if (status.dwCurrentState == SERVICE_STOPPED)
            return true;
        Sleep(poll_pause_ms);
    }
    return false;
}

// A crashed service comes back, and Windows gives it time to close what is open before it shuts down.
void set_recovery(const ServiceHandle& service)
{
    constexpr DWORD day = 86400; // seconds without a crash until the first pause counts again
    SC_ACTION restarts[] = {{SC_ACTION_RESTART, 1000}, {SC_ACTION_RESTART, 10000}, {SC_ACTION_RESTART, 60000}};
    SERVICE_FAILURE_ACTIONSW crash{day, nullptr, nullptr, std::size(restarts), restarts};
    ChangeServiceConfig2W(service.get(), SERVICE_CONFIG_FAILURE_ACTIONS, &crash);
    SERVICE_PRESHUTDOWN_INFO shutdown{180000};
    ChangeServiceConfig2W(service.get(), SERVICE_CONFIG_PRESHUTDOWN_INFO, &shutdown);
}

struct ServiceDescription {
    const std::wstring& name;
    const std::wstring& display_name;
    const std::wstring path;
};

DWORD change_service(const ServiceHandle& service, const ServiceDescription& wanted)
{
    if (!stop_service(service))
        return ERROR_SERVICE_REQUEST_TIMEOUT;
    const bool done = ChangeServiceConfigW(service.get(), service_type, SERVICE_AUTO_START, SERVICE_ERROR_IGNORE,
                                           wanted.path.c_str(), nullptr, nullptr, nullptr, nullptr, nullptr,
                                           wanted.display_name.c_str());
    return done ? ERROR_SUCCESS : GetLastError();
}

// An installed service is changed: deleted, it would keep its name as long as anybody looks at the list of services.
DWORD put_in_place(const ServiceHandle& manager, const ServiceDescription& wanted, ServiceHandle& service)
{
    service.reset(OpenServiceW(manager.get(), wanted.name.c_str(), SERVICE_ALL_ACCESS));
    if (service)
        return change_service(service, wanted);
    if (GetLastError() != ERROR_SERVICE_DOES_NOT_EXIST)
        return GetLastError();
    service.reset(CreateServiceW(manager.get(), wanted.name.c_str(), wanted.display_name.c_str(), SERVICE_ALL_ACCESS,
                                 service_type, SERVICE_AUTO_START, SERVICE_ERROR_IGNORE, wanted.path.c_str(), nullptr, nullptr,
                                 nullptr, nullptr, nullptr));
    return service ? ERROR_SUCCESS : GetLastError();
}

}

uint32_t install_service(const std::wstring& name, const std::wstring& display_name, const std::wstring& arguments)
{
    const ServiceDescription wanted{name, display_name, binary_path(arguments)};
    if (wanted.path.empty())
        return ERROR_FILENAME_EXCED_RANGE;
    const InstallerPrivileges privileges;
    const ServiceHandle manager(OpenSCManagerW(nullptr, nullptr, SC_MANAGER_CONNECT | SC_MANAGER_CREATE_SERVICE));
    if (!privileges || !manager)
        return manager ? ERROR_ACCESS_DENIED : GetLastError();
    ServiceHandle service;
    DWORD error = put_in_place(manager, wanted, service);
    for (int i = 0; error == ERROR_SERVICE_MARKED_FOR_DELETE && i < deletion_polls; ++i) {
        service.reset(); // which may be all that keeps the old one
        Sleep(poll_pause_ms);
        error = put_in_place(manager, wanted, service);
    }
    if (error != ERROR_SUCCESS)
        return error;
    set_recovery(service);
    return start_service(service) && wait_until_running(service) ? ERROR_SUCCESS : ERROR_SERVICE_NOT_ACTIVE;
}

uint32_t remove_service(const std::wstring& name)
{
    const InstallerPrivileges privileges;
    const ServiceHandle manager(OpenSCManagerW(nullptr, nullptr, SC_MANAGER_CONNECT));
    if (!privileges || !manager)
        return manager ? ERROR_ACCESS_DENIED : GetLastError();
    const ServiceHandle service(OpenServiceW(manager.get(), name.c_str(), SERVICE_ALL_ACCESS));
    if (!service)
        return GetLastError();
    // One that still runs would only go at its end, and with it the chance to put another in its place.
    if (!stop_service(service))
        return ERROR_SERVICE_REQUEST_TIMEOUT;
    return DeleteService(service.get()) ? ERROR_SUCCESS : GetLastError();
}
