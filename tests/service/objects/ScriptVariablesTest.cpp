#include "service/objects/drives/ScriptVariables.h"

#include <gtest/gtest.h>

TEST(ScriptVariables, StandForTheirValuesOnly)
{
    ScriptVariables variables;
    variables.add(L"L", L"E");
    variables.add(L"L", L"second");
    variables.add(L"Long", std::wstring(300, L'x'));
    variables.add(L"Self", L"$L");
    static constexpr struct { const wchar_t* line; const wchar_t* expanded; } cases[] = {
        {L"copy $L:\\data", L"copy E:\\data"},
        {L"$$L", L"$L"},
        {L"$$$L", L"$E"},
        {L"$X L", L"$X L"},
        {L"$l", L"$l"},
        {L"$Long", L"Eong"},
        {L"$Self$L", L"$LE"},
        {L"100$", L"100$"},
        {L"", L""},
    };
    for (const auto& one : cases)
        EXPECT_EQ(variables.expand(one.line), one.expanded);
}
