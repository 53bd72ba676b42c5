#include "crypto/certificates/CertStoreID.h"

#include "common/text/TextConversion.h"

#include <windows.h>

#include <wincrypt.h>

#include <algorithm>
#include <stdexcept>

namespace {
std::wstring wide_name(const std::string& ansi_name)
{
    std::wstring name;
    ansi_to_wide(ansi_name, name);
    return name;
}
}

CertStoreID::CertStoreID(int kind, const std::wstring& name)
{
    switch (kind) {
    case LdapStore:
        m_provider = Ldap;
        m_flags = 0;
        m_name = L"ldap://" + name + L"?userCertificate";
        break;
    case MemoryStore:
        m_provider = Memory;
        m_flags = 0;
        break;
    default:
        m_provider = System;
        m_flags = kind == LocalMachineStore ? CERT_SYSTEM_STORE_LOCAL_MACHINE : CERT_SYSTEM_STORE_CURRENT_USER;
        m_name = name;
    }
    cut_name();
}

CertStoreID::CertStoreID(int kind, const std::string& ansi_name) : CertStoreID(kind, wide_name(ansi_name)) {}

// Like the fixed buffer of the systems that read the record: up to a terminator, at most so long.
void CertStoreID::cut_name()
{
    m_name.resize(std::min({m_name.size(), m_name.find(L'\0'), MaxNameLength}));
}

uint32_t CertStoreID::open_flags(bool writable) const
{
    const uint32_t existing = m_provider == Memory ? 0 : CERT_STORE_OPEN_EXISTING_FLAG; // one in memory is always new
    return m_flags | existing | CERT_STORE_DEFER_CLOSE_UNTIL_LAST_FREE_FLAG | (writable ? 0 : CERT_STORE_READONLY_FLAG);
}

const wchar_t* CertStoreID::store_para() const
{
    if (m_provider != Memory && m_provider != System && m_provider != Ldap)
        throw std::logic_error("Unsupported store provider.");
    return m_provider == Memory ? nullptr : m_name.c_str();
}

std::wstring CertStoreID::localized_name() const
{
    if (m_provider != System)
        throw std::logic_error("Wrong store provider. Must be ProvUser");
    const wchar_t* localized = CryptFindLocalizedName(m_name.c_str());
    return localized ? localized : m_name;
}

void CertStoreID::write(FormatStream& stream) const
{
    stream.write_u32(m_provider);
    stream.write_u32(m_flags);
    stream.write_wstring(m_name);
}

void CertStoreID::read(FormatStream& stream)
{
    m_provider = stream.read_u32();
    m_flags = stream.read_u32();
    m_name = stream.read_wstring();
    cut_name();
}
