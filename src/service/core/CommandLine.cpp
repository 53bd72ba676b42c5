#include "service/core/CommandLine.h"

#include <algorithm>
#include <cwchar>

CommandLine::CommandLine(const std::wstring& text, std::wstring prefixes) : m_prefixes(std::move(prefixes))
{
    size_t position = 0;
    while (m_arguments.size() < most_arguments && (position = text.find_first_not_of(L' ', position)) != text.npos) {
        const bool quoted = text[position] == L'"';
        position += quoted;
        const size_t end = std::min(text.find(quoted ? L'"' : L' ', position), text.size());
        m_arguments.push_back(text.substr(position, end - position));
        position = std::min(end + 1, text.size());
    }
}

size_t CommandLine::find_switch(std::wstring_view name, bool case_sensitive) const
{
    if (!name.empty() && m_prefixes.find(name.front()) != m_prefixes.npos)
        name.remove_prefix(1);
    if (name.empty())
        return 0;
    const auto compare = case_sensitive ? std::wcsncmp : _wcsnicmp;
    bool with_value = false;
    for (size_t i = 1; i < m_arguments.size(); ++i) {
        const std::wstring& argument = m_arguments[i];
        if (argument.empty() || m_prefixes.find(argument.front()) == m_prefixes.npos)
            continue;
        with_value |= argument.find(L':') != argument.npos;
        const bool right_size = with_value || argument.size() == name.size() + 1;
        if (right_size && compare(argument.c_str() + 1, name.data(), name.size()) == 0)
            return i;
    }
    return 0;
}
