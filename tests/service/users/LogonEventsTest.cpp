#include "standins/client/ServiceClient.h"
#include "tests/support/ServiceInProcess.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TerminalSessions.h"

#include <gtest/gtest.h>

#include <thread>
#include <windows.h>

namespace {

bool is_served()
{
    try {
        ServiceClient client;
        return true;
    } catch (const ServiceRefusal&) {
        return false;
    }
}

}

TEST(LogonEvents, OpenTheServiceToAUserUntilTheLogoff)
{
    const TemporaryFolder folder;
    ServiceInProcess service;
    const auto control = [&](uint32_t code, uint32_t event = 0, DWORD session = 0) {
        WTSSESSION_NOTIFICATION data{sizeof data, session};
        service.control(code, event, &data);
    };
    {
        const TerminalSessions nobody("7 empty\n");
        ASSERT_EQ(service.start(folder / L"tovex.ini"), Error::Success);
    }
    const TerminalSessions sessions("7 empty\n8 user\n");
    std::thread server([&] { service.run(); });
    EXPECT_TRUE(is_served()) << "the user came while the service started";
    control(SERVICE_CONTROL_SESSIONCHANGE, WTS_SESSION_LOGOFF, 8);
    EXPECT_FALSE(is_served());
    for (const uint32_t event : {WTS_CONSOLE_CONNECT, WTS_SESSION_LOGON}) {
        control(SERVICE_CONTROL_SESSIONCHANGE, event, 7); // nobody is logged on there
        EXPECT_FALSE(is_served());
        control(SERVICE_CONTROL_SESSIONCHANGE, event, 8);
        EXPECT_TRUE(is_served());
        control(SERVICE_CONTROL_SESSIONCHANGE, WTS_SESSION_LOGOFF, 8);
    }
    control(SERVICE_CONTROL_STOP);
    server.join();
    service.stop();
}
