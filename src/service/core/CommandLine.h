// CommandLine.h
// The switches of a program's command line, as its user typed them: -install, /remove, -name:value.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class CommandLine {
public:
    // Every character of `prefixes` may begin a switch.
    CommandLine(const std::wstring& text, std::wstring prefixes);

    // The position of the argument, or 0. From the first argument with a colon on, a switch only has to
    // begin with the name.
    size_t find_switch(std::wstring_view name, bool case_sensitive = false) const;

private:
    static constexpr size_t most_arguments = 100; // the program included, the rest is not looked at

    std::wstring m_prefixes;
    std::vector<std::wstring> m_arguments;
};
