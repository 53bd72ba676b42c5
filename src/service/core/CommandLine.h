// CommandLine.h
// A program's command line as its user typed it: words between white space, or in quotes. Some of them are
// switches: -install, /remove, -name:value.
#pragma once

#include <string>
#include <string_view>
#include <vector>

class CommandLine {
public:
    // Every character of `prefixes` may begin a switch.
    explicit CommandLine(const std::wstring& text, std::wstring prefixes = L"-/");

    // Whether every quote is closed and ends its word. Else words may not be what the user meant.
    bool is_well_formed() const { return m_is_well_formed; }
    const std::vector<std::wstring>& words() const { return m_words; } // the program first

    // The position of the word, or 0. From the first word with a colon on, a switch only has to begin with the name.
    size_t find_switch(std::wstring_view name, bool case_sensitive = false) const;

    // What follows the word, as it was typed.
    std::wstring text_behind(size_t word) const;

private:
    static constexpr size_t most_words = 100; // that are looked at for switches, the program included

    std::wstring m_text;
    std::wstring m_prefixes;
    std::vector<std::wstring> m_words;
    std::vector<size_t> m_ends; // of the words in the text
    bool m_is_well_formed = true;
};
