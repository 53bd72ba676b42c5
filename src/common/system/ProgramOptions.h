// ProgramOptions.h
// A program's command line as its caller wrote it: no wildcard is expanded, no letter lost. Options are single letters
// behind a "-". Several may stand together, and a value may follow its letter at once: -a -i12 -m "C:\a b".
#pragma once

#include <string>
#include <vector>

std::vector<std::wstring> program_arguments(); // without the program itself

class ProgramOptions {
public:
    static constexpr wchar_t End = L'\0';
    static constexpr wchar_t Unknown = L'?'; // or its value is missing

    // `letters` are the ones that exist, each with a ":" behind it when it takes a value.
    ProgramOptions(std::wstring letters, std::vector<std::wstring> arguments)
        : m_letters(std::move(letters)), m_arguments(std::move(arguments))
    {
    }

    // The next option. "--", or the first argument that is none, ends them.
    wchar_t next();
    const std::wstring& value() const { return m_value; } // of the last option

    // What stands behind the options.
    std::vector<std::wstring> operands() const { return {m_arguments.begin() + m_index, m_arguments.end()}; }

private:
    const std::wstring m_letters;
    const std::vector<std::wstring> m_arguments;
    size_t m_index = 0;  // the argument in work
    size_t m_letter = 0; // its last letter that was read
    std::wstring m_value;
};
