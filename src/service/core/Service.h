// Service.h
// A Windows service between the service manager and its own work. The service's object reacts to
// controls only while it runs; start-up, shut-down and every control exclude each other.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"

#include <string>

class Service {
public:
    Service(std::wstring name, uint32_t accepted_controls);
    virtual ~Service() = default;
    Service(const Service&) = delete;
    Service& operator=(const Service&) = delete;

    // Runs the service from its start to its stop and tells the service manager. A failure reaches
    // it as the service's own exit code.
    void execute(const std::wstring& command_line);

protected:
    virtual ErrorCode on_start(const std::wstring& command_line) = 0;
    virtual void run() = 0; // returns when the service is to stop
    virtual void on_stop() = 0; // also after a start that failed half-way
    virtual void on_control(uint32_t control, uint32_t event_type, void* event_data) = 0;

    void* status_handle() const { return m_status_handle; } // device notifications are registered with it

private:
    static unsigned long __stdcall handler_ex(unsigned long control, unsigned long event_type, void* event_data,
                                              void* service);
    bool report(uint32_t state, ErrorCode result = Error::Success);

    std::wstring m_name;
    uint32_t m_accepted_controls;
    Mutex m_status_lock; // held during start-up, shut-down and a control
    uint32_t m_state = 0;
    uint32_t m_check_point = 0;
    void* m_status_handle = nullptr; // closed by the system
};
