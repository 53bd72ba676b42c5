#include "picker/ldap/LDAPRequest.h"

#include "common/results/ErrorCodeException.h"

#include <stdexcept>

LDAPRequest::LDAPRequest(Scope scope, const std::wstring& filter, const std::vector<std::wstring>& attributes)
    : m_scope(scope)
{
    set_filter(filter);
    for (const std::wstring& name : attributes)
        add_attr(name);
}

void LDAPRequest::set_filter(const std::wstring& filter)
{
    if (filter.size() > LongestFilter)
        throw ErrorCodeException(Error::MalformedData, "LDAPRequest::set_filter: filter too big");
    m_filter = filter;
}

void LDAPRequest::add_attr(const std::wstring& name)
{
    if (m_attributes.size() == MostAttributes)
        throw std::runtime_error("LDAPRequest::add_attr: Too many attributes");
    m_attributes.push_back(name);
}

std::wstring ldap_filter_value(const std::wstring& text)
{
    std::wstring value;
    for (const wchar_t character : text) {
        switch (character) {
        case L'\\': value += L"\\5c"; break;
        case L'(': value += L"\\28"; break;
        case L')': value += L"\\29"; break;
        default: value += character;
        }
    }
    return value;
}
