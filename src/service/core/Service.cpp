#include "service/core/Service.h"

#include "common/results/ErrorCodeException.h"

#include <type_traits>
#include <windows.h>

namespace {

constexpr DWORD longest_step_ms = 60000; // that a start or a stop may take without being taken for dead

bool is_pending(uint32_t state)
{
    return state == SERVICE_START_PENDING || state == SERVICE_STOP_PENDING;
}

// An exception must not keep the service manager waiting for the end of a start or stop.
template <class Step> ErrorCode result_of(Step step)
{
    try {
        if constexpr (std::is_void_v<decltype(step())>)
            step();
        else
            return step();
        return Error::Success;
    } catch (...) {
        return error_code_of_current_exception();
    }
}

}

Service::Service(std::wstring name, uint32_t accepted_controls)
    : m_name(std::move(name)), m_accepted_controls(accepted_controls)
{
}

void Service::execute(const std::wstring& command_line)
{
    MutexLock lock(m_status_lock);
    m_status_handle = RegisterServiceCtrlHandlerExW(m_name.c_str(), handler_ex, this);
    if (!m_status_handle || !report(SERVICE_START_PENDING))
        return;
    ErrorCode result = result_of([&] { return on_start(command_line); });
    if (result == Error::Success && report(SERVICE_RUNNING)) {
        lock.unlock();
        result = result_of([&] { run(); });
        lock.relock();
        report(SERVICE_STOP_PENDING);
    }
    // Before the service manager hears of the end: it may start the service again at once.
    const ErrorCode stop_result = result_of([&] { on_stop(); });
    report(SERVICE_STOPPED, result != Error::Success ? result : stop_result);
}

bool Service::report(uint32_t state, ErrorCode result)
{
    m_check_point = is_pending(state) && state == m_state ? m_check_point + 1 : 0;
    m_state = state;
    SERVICE_STATUS status{};
    status.dwServiceType = SERVICE_WIN32_SHARE_PROCESS;
    status.dwCurrentState = state;
    status.dwControlsAccepted = state == SERVICE_START_PENDING ? 0 : m_accepted_controls;
    status.dwCheckPoint = m_check_point;
    status.dwWaitHint = is_pending(state) ? longest_step_ms : 0;
    status.dwWin32ExitCode = result == Error::Success ? NO_ERROR : ERROR_SERVICE_SPECIFIC_ERROR;
    status.dwServiceSpecificExitCode = result;
    return SetServiceStatus(static_cast<SERVICE_STATUS_HANDLE>(m_status_handle), &status);
}

DWORD Service::handler_ex(DWORD control, DWORD event_type, void* event_data, void* service)
{
    Service& self = *static_cast<Service*>(service);
    MutexLock lock(self.m_status_lock);
    if (self.m_state != SERVICE_RUNNING)
        return NO_ERROR;
    if (control == SERVICE_CONTROL_STOP || control == SERVICE_CONTROL_SHUTDOWN || control == SERVICE_CONTROL_PRESHUTDOWN)
        self.report(SERVICE_STOP_PENDING); // Windows waits for this answer, not for the end of the work
    result_of([&] { self.on_control(control, event_type, event_data); });
    return NO_ERROR;
}
