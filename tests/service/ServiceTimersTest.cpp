#include "tests/support/ServiceInProcess.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TerminalSessions.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

namespace {

struct WatchedTimer final : Vtimer {
    void on_expired() override
    {
        thread = ScopedHandle(OpenThread(THREAD_QUERY_INFORMATION, FALSE, GetCurrentThreadId()));
        SetEvent(expired.get());
        if (hangs)
            Sleep(INFINITE);
    }

    bool hangs = false;
    ScopedHandle thread; // on which it has expired
    const ScopedHandle expired{CreateEventW(nullptr, FALSE, FALSE, nullptr)};
};

}

TEST(ServiceTimers, ExpireOnAThreadThatEndsWithTheService)
{
    const struct {
        const char* what;
        bool is_stopped;
        bool hangs;
        DWORD exit_code;
    } cases[] = {
        {"a stop", true, false, 0},
        {"an end without one", false, false, 0},
        {"a timer that never returns", true, true, 1},
    };
    const TerminalSessions nobody("7 empty\n");
    for (const auto& expected : cases) {
        SCOPED_TRACE(expected.what);
        const TemporaryFolder folder;
        WatchedTimer timer;
        timer.hangs = expected.hangs;
        std::optional<ServiceInProcess> service(std::in_place);
        ASSERT_EQ(service->start(folder / L"tovex.ini"), Error::Success);
        service->tovex.timers().start(timer, 3);
        ASSERT_EQ(WaitForSingleObject(timer.expired.get(), WindowsService::patience_ms), WAIT_OBJECT_0);
        if (expected.is_stopped)
            service->stop();
        else
            service.reset();
        DWORD exit_code = STILL_ACTIVE;
        GetExitCodeThread(timer.thread.get(), &exit_code);
        EXPECT_EQ(exit_code, expected.exit_code);
    }
}
