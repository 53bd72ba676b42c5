#include "client/connection/CPQtConnectionPipe.h"
#include "objshell/Program.h"
#include "tests/support/ScriptedService.h"
#include "tests/windows/WindowUser.h"

#include <gtest/gtest.h>

#include <atomic>

TEST(Connection, WaitsUntilTheServiceKnowsTheUser)
{
    std::atomic<int> greetings = 0;
    const ScriptedService service(L"tovex", [&](CPServerConnectionPipe& connection, const NetPacket&) {
        return ++greetings < 4 ? ScriptedService::send(connection, CPMErrorReply(Error::Failure))
                               : ScriptedService::send(connection, CPMSuccessReply());
    });
    CPQtConnectionPipe connection;
    EXPECT_TRUE(connectPatiently(connection, 1));
    EXPECT_EQ(greetings, 4);
}

TEST(Connection, GivesUpWithoutAServiceAndTellsWhoeverAskedForIt)
{
    WindowUser user;
    CPQtConnectionPipe connection;
    EXPECT_FALSE(connectPatiently(connection, 1));
    user.answer("Ok");
    EXPECT_FALSE(connectForUser(connection, 1));
    EXPECT_TRUE(user.last_message().startsWith(QStringLiteral("The service does not answer")));
}
