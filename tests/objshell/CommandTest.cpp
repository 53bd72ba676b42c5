#include "objshell/Command.h"

#include <gtest/gtest.h>

TEST(Command, TakesTheLastJobOfTheCommandLine)
{
    struct Case {
        std::vector<std::wstring> arguments;
        Command::Job job;
        std::wstring path;
        uint32_t object = 0;
        std::vector<std::wstring> files = {};
    };
    const Case cases[] = {
        {{L"-m", L"A", L"-u", L"B"}, Command::CloseContainer, L"B"},
        {{L"-u", L"B", L"-m", L"A"}, Command::OpenContainer, L"A"},
        {{L"-dC:/мой größe.ovk"}, Command::OpenContainerAndShow, L"C:\\мой größe.ovk"},
        {{L"-i123"}, Command::OpenDisk, L"", 123}, // as the service starts it
        {{L"-i", L"abc"}, Command::OpenDisk, L""},
        {{L"-a"}, Command::AutoMount, L""},
        {{L"-w", L"a/b", L"-m", L"*"}, Command::Wipe, L"", 0, {L"a/b", L"-m", L"*"}},
        {{L"-w", L"--", L"-a"}, Command::Wipe, L"", 0, {L"-a"}},
        {{L"-aw"}, Command::Wipe, L""},
    };
    for (const Case& one : cases) {
        const std::optional<Command> command = readCommand(one.arguments);
        ASSERT_TRUE(command) << testing::PrintToString(one.arguments);
        EXPECT_EQ(command->job, one.job);
        EXPECT_EQ(command->path.toStdWString(), one.path);
        EXPECT_EQ(command->object, one.object);
        EXPECT_EQ(command->files, one.files);
    }
    for (const std::vector<std::wstring>& wrong : {std::vector<std::wstring>{}, {L"-x"}, {L"-m"}, {L"-a", L"-u"}, {L"a"}, {L"-:"}})
        EXPECT_FALSE(readCommand(wrong)) << testing::PrintToString(wrong);
}
