#include "service/core/CommandLine.h"

#include <algorithm>
#include <cwchar>

namespace {

constexpr const wchar_t* white_space = L" \t\n\v\f\r";

}

CommandLine::CommandLine(const std::wstring& text, std::wstring prefixes) : m_text(text), m_prefixes(std::move(prefixes))
{
    size_t position = 0;
    while ((position = text.find_first_not_of(white_space, position)) != text.npos) {
        const bool quoted = text[position] == L'"';
        position += quoted;
        const size_t end = quoted ? text.find(L'"', position) : text.find_first_of(white_space, position);
        m_words.push_back(text.substr(position, end - position));
        position = end == text.npos ? text.size() : end + quoted;
        m_ends.push_back(position);
        const bool is_separated = position == text.size() || std::wcschr(white_space, text[position]);
        m_is_well_formed &= !quoted || (end != text.npos && is_separated);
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
    for (size_t i = 1; i < std::min(m_words.size(), most_words); ++i) {
        const std::wstring& word = m_words[i];
        if (word.empty() || m_prefixes.find(word.front()) == m_prefixes.npos)
            continue;
        with_value |= word.find(L':') != word.npos;
        const bool right_size = with_value || word.size() == name.size() + 1;
        if (right_size && compare(word.c_str() + 1, name.data(), name.size()) == 0)
            return i;
    }
    return 0;
}

std::wstring CommandLine::text_behind(size_t word) const
{
    return m_text.substr(std::min(m_text.find_first_not_of(white_space, m_ends[word]), m_text.size()));
}
