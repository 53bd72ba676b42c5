#include "picker/ldap/LDAPEntry.h"

#include "common/text/TextConversion.h"

#include <algorithm>
#include <cwchar>

namespace {

std::wstring text_of(const std::string& value)
{
    std::wstring text;
    utf8_to_wchar(value.data(), value.size(), text);
    return text;
}

}

bool LDAPAttribute::isNamed(const std::wstring& wanted) const
{
    return _wcsicmp(name.substr(0, name.find(L';')).c_str(), wanted.c_str()) == 0;
}

bool LDAPAttribute::hasValue(const std::wstring& text) const
{
    return std::ranges::any_of(values, [&](const std::string& value) {
        return _wcsicmp(text_of(value).c_str(), text.c_str()) == 0;
    });
}

std::wstring LDAPAttribute::firstValue() const
{
    return values.empty() ? std::wstring() : text_of(values.front());
}

const LDAPAttribute& LDAPEntry::attribute(const std::wstring& name) const
{
    static const LDAPAttribute missing;
    const auto found = std::ranges::find_if(attributes, [&](const LDAPAttribute& attribute) { return attribute.isNamed(name); });
    return found == attributes.end() ? missing : *found;
}
