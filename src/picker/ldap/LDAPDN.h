// LDAPDN.h
// Building distinguished names from their components, "CN=Users,DC=example,DC=net".
#pragma once

#include <string>

class LDAPDN {
public:
    explicit LDAPDN(const std::wstring& text = {}) : m_text(text) {}

    const std::wstring& text() const { return m_text; }

    // Both answer the number of characters inserted, commas included.
    size_t insertRDN(const std::wstring& component, size_t position);
    size_t prependRDN(const std::wstring& component) { return insertRDN(component, 0); }

    void insertBeforeDomain(const std::wstring& component) { insertRDN(component, domain_position()); }

    // Replaces the domain components by the labels of a DNS name.
    void setDomain(const std::wstring& dns_name);

private:
    size_t domain_position() const;

    std::wstring m_text;
};
