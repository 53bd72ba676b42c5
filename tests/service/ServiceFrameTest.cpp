#include "common/results/ErrorCode.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

#include <vector>

namespace {

// The stand-in service beside this program.
class ServiceFrame : public testing::Test {
protected:
    WindowsService service{L"frame_service", WindowsService::folder_of_tests() / "frame_service.exe"};
};

}

TEST_F(ServiceFrame, InstallsRunsStopsAndRemovesTheService)
{
    ASSERT_EQ(service.run(L"-install -drv_name  \"My driver\""), 0u);
    std::vector<uint64_t> buffer(1000);
    auto& config = *reinterpret_cast<QUERY_SERVICE_CONFIGW*>(buffer.data());
    DWORD size;
    ASSERT_TRUE(QueryServiceConfigW(service.open().get(), &config, DWORD(buffer.size() * 8), &size));
    EXPECT_EQ(config.lpBinaryPathName, L'"' + service.program().wstring() + L"\" -drv_name  \"My driver\"");
    EXPECT_EQ(config.dwStartType, DWORD(SERVICE_AUTO_START));

    EXPECT_EQ(service.status_when(SERVICE_RUNNING).dwControlsAccepted, DWORD(SERVICE_ACCEPT_STOP));
    EXPECT_TRUE(service.stop());
    EXPECT_EQ(service.status().dwWin32ExitCode, 0u);

    EXPECT_EQ(service.run(L"/REMOVE"), 0u);
    EXPECT_FALSE(service.open());
}

TEST_F(ServiceFrame, ReplacesAnInstalledServiceThatStillRuns)
{
    ASSERT_EQ(service.run(L"-install first"), 0u);
    const WindowsService::Handle list_of_services = service.open(); // under which a deleted one would keep its name
    EXPECT_EQ(service.run(L"-install second"), 0u);
    EXPECT_EQ(service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
}

TEST_F(ServiceFrame, ReplacesAServiceThatIsJustStopping)
{
    ASSERT_EQ(service.run(L"-install first"), 0u);
    service.status_when(SERVICE_RUNNING);
    SERVICE_STATUS status;
    ASSERT_TRUE(ControlService(service.open().get(), SERVICE_CONTROL_STOP, &status));
    EXPECT_EQ(service.run(L"-install second"), 0u);
    EXPECT_EQ(service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
}

TEST_F(ServiceFrame, TellsTheServiceManagerOfEveryEnd)
{
    struct End {
        const wchar_t* name;
        DWORD win32_exit_code;
        ErrorCode exit_code;
        bool was_built = true;
    };
    const End ends[] = {
        {L"refuses", ERROR_SERVICE_SPECIFIC_ERROR, Error::LimitReached},
        {L"throws", ERROR_SERVICE_SPECIFIC_ERROR, Error::Network},
        {L"unbuildable", ERROR_SERVICE_SPECIFIC_ERROR, Error::OutOfMemory, false},
        {L"breaks", ERROR_SERVICE_SPECIFIC_ERROR, Error::Failure},
        {L"leaves", NO_ERROR, Error::Success},
    };
    for (const End& end : ends) {
        SCOPED_TRACE(testing::PrintToString(end.name));
        const std::filesystem::path last_deed = service.program().wstring() + L".stopped";
        std::filesystem::remove(last_deed);
        service.run(std::wstring(L"-install ") + end.name);
        const SERVICE_STATUS_PROCESS status = service.status_when(SERVICE_STOPPED);
        EXPECT_EQ(std::filesystem::exists(last_deed), end.was_built) << "the next service may have started already";
        EXPECT_EQ(status.dwCurrentState, DWORD(SERVICE_STOPPED));
        EXPECT_EQ(status.dwWin32ExitCode, end.win32_exit_code);
        EXPECT_EQ(status.dwServiceSpecificExitCode, end.exit_code);
    }
}

TEST_F(ServiceFrame, RefusesToInstallWithATooLongCommandLine)
{
    EXPECT_EQ(service.run(L"-install " + std::wstring(772, L'x')), 1u);
    EXPECT_FALSE(service.open());
}

TEST_F(ServiceFrame, FailsWhenAUserStartsItsProgram)
{
    EXPECT_EQ(service.run(L""), 1u);
}
