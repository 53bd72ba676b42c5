#include "picker/ldap/LDAPDN.h"

#include <algorithm>

size_t LDAPDN::domain_position() const
{
    return std::min(m_text.find(L"DC="), m_text.size());
}

size_t LDAPDN::insertRDN(const std::wstring& component, size_t position)
{
    std::wstring inserted = component;
    if (position != 0 && m_text[position - 1] != L',')
        inserted.insert(0, 1, L',');
    if (position < m_text.size() && !component.ends_with(L','))
        inserted += L',';
    m_text.insert(position, inserted);
    return inserted.size();
}

void LDAPDN::setDomain(const std::wstring& dns_name)
{
    size_t position = domain_position();
    for (size_t start = 0, end; start <= dns_name.size(); start = end + 1) {
        end = std::min(dns_name.find(L'.', start), dns_name.size());
        position += insertRDN(L"DC=" + dns_name.substr(start, end - start), position);
    }
    if (position < m_text.size())
        m_text.resize(position - 1); // at the comma before the old domain
}
