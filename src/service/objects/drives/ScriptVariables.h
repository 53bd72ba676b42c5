// ScriptVariables.h
// What the variables in a mount or unmount script stand for: $L is the value of "L", $$ one dollar sign.
#pragma once

#include <string>
#include <utility>
#include <vector>

class ScriptVariables {
public:
    ScriptVariables() { add(L"$", L"$"); }

    // A value of 256 characters or more is not taken. Of two equal names the first counts.
    void add(const std::wstring& name, const std::wstring& value);

    // Inserted values are not expanded again; a dollar sign before an unknown name stays.
    std::wstring expand(const std::wstring& text) const;

private:
    std::vector<std::pair<std::wstring, std::wstring>> m_variables; // the key with its dollar sign, the value
};
