#include "service/core/ServiceInstaller.h"

#include "common/system/Privileges.h"

#include <memory>
#include <vector>
#include <windows.h>

namespace {

constexpr int start_polls = 20;
constexpr int stop_polls = 300; // closing open containers may take long
constexpr DWORD poll_pause_ms = 200;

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

}

bool install_service(const std::wstring& name, const std::wstring& display_name, const std::wstring& arguments)
{
    const std::wstring path = binary_path(arguments);
    if (path.empty())
        return false;
    remove_service(name);
    const InstallerPrivileges privileges;
    if (!privileges)
        return false;
    const ServiceHandle manager(OpenSCManagerW(nullptr, nullptr, SC_MANAGER_CREATE_SERVICE));
    if (!manager)
        return false;
    const ServiceHandle service(CreateServiceW(
        manager.get(), name.c_str(), display_name.c_str(), SERVICE_ALL_ACCESS,
        SERVICE_WIN32_SHARE_PROCESS | SERVICE_INTERACTIVE_PROCESS, SERVICE_AUTO_START, SERVICE_ERROR_IGNORE,
        path.c_str(), nullptr, nullptr, nullptr, nullptr, nullptr));
    return service && start_service(service) && wait_until_running(service);
}

void remove_service(const std::wstring& name)
{
    const InstallerPrivileges privileges;
    const ServiceHandle manager(OpenSCManagerW(nullptr, nullptr, SC_MANAGER_CONNECT));
    if (!privileges || !manager)
        return;
    const ServiceHandle service(OpenServiceW(manager.get(), name.c_str(), SERVICE_ALL_ACCESS));
    if (!service)
        return;
    // One that still runs would only go at its end, and with it the chance to put another in its place.
    if (stop_service(service))
        DeleteService(service.get());
}
