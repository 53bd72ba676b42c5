// WindowsService.h
// A service of a program under test, as its user and the service manager see it. It is removed at the end.
#pragma once

#include "common/threads/ScopedHandle.h"
#include "tests/support/StartProgram.h"

#include <cstdio>
#include <filesystem>
#include <memory>
#include <string>
#include <windows.h>

class WindowsService {
public:
    static constexpr DWORD patience_ms = 30000;
    static constexpr DWORD patience_with_program_ms = 90000; // which waits a minute for a service that is stopping

    struct CloseService {
        void operator()(SC_HANDLE handle) const { CloseServiceHandle(handle); }
    };
    using Handle = std::unique_ptr<std::remove_pointer_t<SC_HANDLE>, CloseService>;

    WindowsService(std::wstring name, std::filesystem::path program)
        : m_name(std::move(name)), m_program(std::move(program))
    {
    }
    ~WindowsService() { run(L"-remove"); }
    WindowsService(const WindowsService&) = delete;
    WindowsService& operator=(const WindowsService&) = delete;

    static std::filesystem::path folder_of_tests()
    {
        wchar_t path[MAX_PATH];
        GetModuleFileNameW(nullptr, path, MAX_PATH);
        return std::filesystem::path(path).parent_path();
    }

    const std::filesystem::path& program() const { return m_program; }

    // Runs the program to its end and answers its exit code.
    DWORD run(const std::wstring& arguments) const
    {
        const std::wstring command = L'"' + m_program.wstring() + L"\" " + arguments;
        STARTUPINFOW startup{};
        startup.cb = sizeof startup;
        PROCESS_INFORMATION process{};
        if (!start_program(command, FALSE, startup, process))
            return DWORD(-1);
        const ScopedHandle thread(process.hThread), owner(process.hProcess);
        DWORD exit_code = DWORD(-1);
        if (WaitForSingleObject(process.hProcess, patience_with_program_ms) != WAIT_OBJECT_0) {
            std::printf("%ls hangs\n", command.c_str());
            TerminateProcess(process.hProcess, DWORD(-1)); // or it might remove the next test's service
        }
        GetExitCodeProcess(process.hProcess, &exit_code);
        return exit_code;
    }

    Handle open() const { return Handle(OpenServiceW(m_manager.get(), m_name.c_str(), SERVICE_ALL_ACCESS)); }

    SERVICE_STATUS_PROCESS status() const
    {
        SERVICE_STATUS_PROCESS status{};
        DWORD size;
        QueryServiceStatusEx(open().get(), SC_STATUS_PROCESS_INFO, reinterpret_cast<BYTE*>(&status), sizeof status, &size);
        return status;
    }

    // The status when the state is reached, or the last one before patience ended.
    SERVICE_STATUS_PROCESS status_when(DWORD state) const
    {
        SERVICE_STATUS_PROCESS now = status();
        for (DWORD waited = 0; waited < patience_ms && now.dwCurrentState != state; waited += 10) {
            Sleep(10);
            now = status();
        }
        return now;
    }

    // The service manager takes no order while it starts another service, or has not noticed yet that this one was killed.
    bool start() const
    {
        const ULONGLONG begin = GetTickCount64();
        while (!StartServiceW(open().get(), 0, nullptr)) {
            const DWORD error = GetLastError();
            const bool is_busy = error == ERROR_SERVICE_DATABASE_LOCKED || error == ERROR_SERVICE_ALREADY_RUNNING;
            if (!is_busy || GetTickCount64() - begin > patience_ms) {
                std::printf("the service manager answers error %lu to the start\n", error);
                return false;
            }
            Sleep(10);
        }
        return status_when(SERVICE_RUNNING).dwCurrentState == SERVICE_RUNNING;
    }

    bool stop() const
    {
        SERVICE_STATUS status;
        return ControlService(open().get(), SERVICE_CONTROL_STOP, &status)
            && status_when(SERVICE_STOPPED).dwCurrentState == SERVICE_STOPPED;
    }

    // As a power failure would. The service manager may still show the last state.
    bool kill() const
    {
        const ScopedHandle process(OpenProcess(PROCESS_TERMINATE | SYNCHRONIZE, FALSE, status().dwProcessId));
        return TerminateProcess(process.get(), 1) && WaitForSingleObject(process.get(), patience_ms) == WAIT_OBJECT_0;
    }

private:
    const std::wstring m_name;
    const std::filesystem::path m_program;
    const Handle m_manager{OpenSCManagerW(nullptr, nullptr, SC_MANAGER_ALL_ACCESS)};
};
