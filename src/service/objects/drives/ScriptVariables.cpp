#include "service/objects/drives/ScriptVariables.h"

namespace {

constexpr size_t LongestValue = 255;

}

void ScriptVariables::add(const std::wstring& name, const std::wstring& value)
{
    if (value.size() <= LongestValue)
        m_variables.emplace_back(L"$" + name, value);
}

std::wstring ScriptVariables::expand(const std::wstring& text) const
{
    std::wstring expanded = text;
    for (size_t position = 0;;) {
        size_t nearest = std::wstring::npos;
        const std::pair<std::wstring, std::wstring>* found = nullptr;
        for (const auto& variable : m_variables) {
            const size_t place = expanded.find(variable.first, position);
            if (place < nearest) {
                nearest = place;
                found = &variable;
            }
        }
        if (!found)
            return expanded;
        expanded.replace(nearest, found->first.size(), found->second);
        position = nearest + found->second.size();
    }
}
