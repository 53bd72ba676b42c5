#include "common/system/ProgramOptions.h"

#include "common/memory/LocalMemory.h"

#include <windows.h>
#include <shellapi.h>

std::vector<std::wstring> program_arguments()
{
    int count = 0;
    const LocalMemory<wchar_t*> arguments(CommandLineToArgvW(GetCommandLineW(), &count));
    return count > 0 ? std::vector<std::wstring>(arguments.get() + 1, arguments.get() + count) : std::vector<std::wstring>();
}

wchar_t ProgramOptions::next()
{
    m_value.clear();
    if (m_index == m_arguments.size())
        return End;
    const std::wstring& argument = m_arguments[m_index];
    if (m_letter == 0 && (argument.size() < 2 || argument[0] != L'-'))
        return End;
    if (argument == L"--") {
        ++m_index;
        return End;
    }
    const wchar_t letter = argument[++m_letter];
    const bool is_last = m_letter + 1 == argument.size();
    const size_t found = letter == L':' ? m_letters.npos : m_letters.find(letter);
    const bool takes_value = found != m_letters.npos && m_letters[found + 1] == L':'; // behind the end stands a NUL
    if (takes_value && !is_last)
        m_value = argument.substr(m_letter + 1);
    if (takes_value || is_last) {
        ++m_index;
        m_letter = 0;
    }
    if (found == m_letters.npos)
        return Unknown;
    if (takes_value && is_last) {
        if (m_index == m_arguments.size())
            return Unknown;
        m_value = m_arguments[m_index++];
    }
    return letter;
}
