// LDAPRequest.h
// What is asked of a directory: where to look below the base, which entries, which of their attributes.
#pragma once

#include <string>
#include <vector>

class LDAPRequest {
public:
    enum Scope { BaseObject = 0, OneLevel = 1, Subtree = 2 };
    static constexpr size_t LongestFilter = 255;
    static constexpr size_t MostAttributes = 10;

    // What is beyond the limits above is raised: MalformedData for the filter.
    LDAPRequest(Scope scope, const std::wstring& filter, const std::vector<std::wstring>& attributes);
    void set_filter(const std::wstring& filter);
    void add_attr(const std::wstring& name);

    Scope scope() const { return m_scope; }
    const std::wstring& filter() const { return m_filter; }
    const std::vector<std::wstring>& attributes() const { return m_attributes; }

private:
    Scope m_scope;
    std::wstring m_filter;
    std::vector<std::wstring> m_attributes;
};

// A text as a value inside a filter. "*" keeps its meaning: any run of characters.
std::wstring ldap_filter_value(const std::wstring& text);
