#include "service/log/LogTargetSyslog.h"
#include "tests/service/log/LogFiles.h"
#include "tests/service/log/SyslogReceiver.h"

#include <gtest/gtest.h>

TEST(SyslogTarget, SendsOneDatagramToEveryReceiver)
{
    LogTargetSyslog target;
    SyslogReceiver first, second;
    EXPECT_EQ(target.open(), Error::Success);
    EXPECT_EQ(target.add_address(first.address()), Error::Success);
    EXPECT_EQ(target.add_address(second.address()), Error::Success);
    target.write(log_message(7, 501001, "TOVEX service started..."), 5);
    for (SyslogReceiver* receiver : {&first, &second})
        EXPECT_EQ(receiver->receive(), "<157>Mar  3 07:20:30 pc 000007 ID:<0-5-01001> <SYSTEM>: TOVEX service started...");

    target.write(log_message(8, 1001, std::string(1024, 'x')), 0);
    const std::string cut = first.receive();
    EXPECT_EQ(cut.size(), 1024u);
    EXPECT_TRUE(cut.starts_with("<152>"));

    target.clear_addresses();
    target.write(log_message(9, 501001, "nobody listens"), 5);
    EXPECT_EQ(first.receive(100), "");
}

TEST(SyslogTarget, RefusesNamesAndANinthReceiver)
{
    LogTargetSyslog target;
    EXPECT_EQ(target.add_address("logs.example.org"), Error::InvalidArgument);
    for (int i = 0; i < 8; ++i)
        EXPECT_EQ(target.add_address("127.0.0.1"), Error::Success);
    EXPECT_EQ(target.add_address("127.0.0.1"), Error::LimitReached);
}
