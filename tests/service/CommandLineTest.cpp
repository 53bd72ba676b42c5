#include "service/core/CommandLine.h"

#include <gtest/gtest.h>

TEST(CommandLine, FindsASwitchHoweverItIsWritten)
{
    struct Case {
        const wchar_t* text;
        size_t position;
    };
    const Case cases[] = {
        {L"tovex.exe -install", 1},
        {L"tovex.exe /INSTALL", 1},
        {L"  \"C:\\Program Files\\tovex.exe\"   other  -Install  ", 2},
        {L"tovex.exe \"-install\"", 1},
        {L"tovex.exe -install:quietly", 1},
        {L"tovex.exe -installed", 0},
        {L"tovex.exe -name:value -installed", 2}, // after a colon the beginning is enough
        {L"tovex.exe install", 0},
        {L"-install", 0},
        {L"tovex.exe", 0},
        {L"", 0},
    };
    for (const Case& test : cases) {
        SCOPED_TRACE(testing::PrintToString(test.text));
        EXPECT_EQ(CommandLine(test.text, L"-/").find_switch(L"install"), test.position);
    }
    EXPECT_EQ(CommandLine(L"tovex.exe -INSTALL", L"-/").find_switch(L"-install"), 1u);
    EXPECT_EQ(CommandLine(L"tovex.exe -INSTALL", L"-/").find_switch(L"install", true), 0u);
    EXPECT_EQ(CommandLine(L"tovex.exe -", L"-/").find_switch(L""), 0u);
}

TEST(CommandLine, LooksAtAHundredArgumentsOnly)
{
    std::wstring text = L"tovex.exe";
    for (int i = 1; i < 99; ++i)
        text += L" x";
    EXPECT_EQ(CommandLine(text + L" -remove", L"-").find_switch(L"remove"), 99u);
    EXPECT_EQ(CommandLine(text + L" x -remove", L"-").find_switch(L"remove"), 0u);
}
