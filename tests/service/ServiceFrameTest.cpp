#include "common/results/ErrorCode.h"
#include "common/threads/ScopedHandle.h"

#include <gtest/gtest.h>

#include <memory>
#include <windows.h>

namespace {

constexpr DWORD patience_ms = 30000;

struct CloseService {
    void operator()(SC_HANDLE handle) const { CloseServiceHandle(handle); }
};
using ServiceHandle = std::unique_ptr<std::remove_pointer_t<SC_HANDLE>, CloseService>;

// The stand-in service beside this program, as the service manager sees it.
class ServiceFrame : public testing::Test {
protected:
    ~ServiceFrame() override { run(L"-remove"); }

    static std::wstring program()
    {
        wchar_t path[MAX_PATH];
        GetModuleFileNameW(nullptr, path, MAX_PATH);
        const std::wstring test(path);
        return test.substr(0, test.rfind(L'\\') + 1) + L"frame_service.exe";
    }

    // The exit code of the program.
    static DWORD run(const std::wstring& arguments)
    {
        std::wstring command = L'"' + program() + L"\" " + arguments;
        STARTUPINFOW startup{};
        startup.cb = sizeof startup;
        PROCESS_INFORMATION process{};
        if (!CreateProcessW(nullptr, command.data(), nullptr, nullptr, FALSE, 0, nullptr, nullptr, &startup, &process))
            return DWORD(-1);
        const ScopedHandle thread(process.hThread), owner(process.hProcess);
        DWORD exit_code = DWORD(-1);
        WaitForSingleObject(process.hProcess, patience_ms);
        GetExitCodeProcess(process.hProcess, &exit_code);
        return exit_code;
    }

    ServiceHandle open() const { return ServiceHandle(OpenServiceW(manager.get(), L"frame_service", SERVICE_ALL_ACCESS)); }

    SERVICE_STATUS status_when(DWORD state) const
    {
        const ServiceHandle service = open();
        SERVICE_STATUS status{};
        for (DWORD waited = 0; waited < patience_ms; waited += 50) {
            if (!QueryServiceStatus(service.get(), &status) || status.dwCurrentState == state)
                break;
            Sleep(50);
        }
        return status;
    }

    ServiceHandle manager{OpenSCManagerW(nullptr, nullptr, SC_MANAGER_ALL_ACCESS)};
};

}

TEST_F(ServiceFrame, InstallsRunsStopsAndRemovesTheService)
{
    ASSERT_EQ(run(L"-install -drv_name  \"My driver\""), 0u);
    ServiceHandle service = open();
    ASSERT_TRUE(service);
    std::vector<uint64_t> buffer(1000);
    auto& config = *reinterpret_cast<QUERY_SERVICE_CONFIGW*>(buffer.data());
    DWORD size;
    ASSERT_TRUE(QueryServiceConfigW(service.get(), &config, DWORD(buffer.size() * 8), &size));
    EXPECT_EQ(config.lpBinaryPathName, L'"' + program() + L"\" -drv_name  \"My driver\"");
    EXPECT_EQ(config.dwStartType, DWORD(SERVICE_AUTO_START));

    EXPECT_EQ(status_when(SERVICE_RUNNING).dwControlsAccepted, DWORD(SERVICE_ACCEPT_STOP));
    SERVICE_STATUS status;
    EXPECT_TRUE(ControlService(service.get(), SERVICE_CONTROL_STOP, &status));
    status = status_when(SERVICE_STOPPED);
    EXPECT_EQ(status.dwCurrentState, DWORD(SERVICE_STOPPED));
    EXPECT_EQ(status.dwWin32ExitCode, 0u);

    service.reset();
    EXPECT_EQ(run(L"/REMOVE"), 0u);
    EXPECT_FALSE(open());
}

TEST_F(ServiceFrame, ReplacesAnInstalledServiceThatStillRuns)
{
    ASSERT_EQ(run(L"-install first"), 0u);
    EXPECT_EQ(run(L"-install second"), 0u);
    EXPECT_EQ(status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
}

TEST_F(ServiceFrame, TellsTheServiceManagerOfEveryEnd)
{
    struct End {
        const wchar_t* name;
        DWORD win32_exit_code;
        ErrorCode exit_code;
    };
    const End ends[] = {
        {L"refuses", ERROR_SERVICE_SPECIFIC_ERROR, Error::LimitReached},
        {L"throws", ERROR_SERVICE_SPECIFIC_ERROR, Error::Network},
        {L"unbuildable", ERROR_SERVICE_SPECIFIC_ERROR, Error::OutOfMemory},
        {L"breaks", ERROR_SERVICE_SPECIFIC_ERROR, Error::Failure},
        {L"leaves", NO_ERROR, Error::Success},
    };
    for (const End& end : ends) {
        SCOPED_TRACE(testing::PrintToString(end.name));
        run(std::wstring(L"-install ") + end.name);
        const SERVICE_STATUS status = status_when(SERVICE_STOPPED);
        EXPECT_EQ(status.dwCurrentState, DWORD(SERVICE_STOPPED));
        EXPECT_EQ(status.dwWin32ExitCode, end.win32_exit_code);
        EXPECT_EQ(status.dwServiceSpecificExitCode, end.exit_code);
    }
}

TEST_F(ServiceFrame, RefusesToInstallWithATooLongCommandLine)
{
    EXPECT_EQ(run(L"-install " + std::wstring(772, L'x')), 1u);
    EXPECT_FALSE(open());
}

TEST_F(ServiceFrame, FailsWhenAUserStartsItsProgram)
{
    EXPECT_EQ(run(L""), 1u);
}
