#include "crypto/certificates/ldap/LDAPDirectoryList.h"

#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <cwchar>

namespace {
auto named(const std::wstring& name)
{
    return [&name](const LDAPDirectoryInfo& directory) { return directory.name == name; };
}
}

void LDAPDirectoryInfo::write(FormatStream& stream) const
{
    for (const std::wstring* text : {&name, &server, &search_base, &account.login})
        stream.write_wstring(*text);
    account.password.write(stream);
    stream.write_wstring(extra_text);
}

void LDAPDirectoryInfo::read(FormatStream& stream)
{
    for (std::wstring* text : {&name, &server, &search_base, &account.login})
        *text = stream.read_wstring();
    account.password.read(stream);
    extra_text = stream.read_wstring();
}

ErrorCode LDAPDirectoryList::insert(const LDAPDirectoryInfo& directory)
{
    if (std::any_of(begin(), end(), named(directory.name)))
        return Error::Busy;
    m_directories.push_back(directory);
    return Error::Success;
}

ErrorCode LDAPDirectoryList::update(const std::wstring& name, const LDAPDirectoryInfo& directory)
{
    const auto found = std::find_if(m_directories.begin(), m_directories.end(), named(name));
    if (found == m_directories.end())
        return Error::NotFound;
    // A list with two equal names could be stored, but never read again.
    if (directory.name != name && std::any_of(begin(), end(), named(directory.name)))
        return Error::Busy;
    *found = directory;
    return Error::Success;
}

ErrorCode LDAPDirectoryList::find(const std::wstring& name, LDAPDirectoryInfo& directory) const
{
    const auto found = std::find_if(begin(), end(), named(name));
    if (found == end())
        return Error::NotFound;
    directory = *found;
    return Error::Success;
}

void LDAPDirectoryList::remove(const std::wstring& name)
{
    const auto found = std::find_if(begin(), end(), named(name));
    if (found != end())
        m_directories.erase(found);
}

void LDAPDirectoryList::write(FormatStream& stream) const
{
    stream.write_u32(uint32_t(m_directories.size()));
    for (const LDAPDirectoryInfo& directory : m_directories)
        directory.write(stream);
}

void LDAPDirectoryList::add(FormatStream& stream)
{
    for (uint32_t left = stream.read_u32(); left > 0; --left) {
        LDAPDirectoryInfo directory;
        directory.read(stream);
        if (const ErrorCode result = insert(directory); result != Error::Success)
            throw ErrorCodeException(result, "LDAPDirectoryList::add() failed");
    }
}

bool is_valid_ldap_url(const std::wstring& address)
{
    static constexpr std::wstring_view Prefix = L"ldap://";
    const bool has_prefix = _wcsnicmp(address.c_str(), Prefix.data(), Prefix.size()) == 0;
    return address.find_first_of(L"\"#&%'*,:;<>?[]^`{}| ", has_prefix ? Prefix.size() : 0) == std::wstring::npos;
}
