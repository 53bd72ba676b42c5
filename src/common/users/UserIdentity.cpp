#include "common/users/UserIdentity.h"

#include "common/system/ComputerNames.h"
#include "common/users/UserToken.h"

#include <algorithm>
#include <cwchar>
#include <cwctype>
#include <memory>
#include <stdexcept>

#define SECURITY_WIN32
#include <windows.h>
#include <ntsecapi.h>
#include <security.h>

namespace {

bool same_text(const std::wstring& a, const std::wstring& b)
{
    return CompareStringOrdinal(a.c_str(), -1, b.c_str(), -1, TRUE) == CSTR_EQUAL;
}

std::wstring to_text(const LSA_UNICODE_STRING& text)
{
    return text.Buffer ? std::wstring(text.Buffer, text.Length / sizeof(wchar_t)) : std::wstring();
}

// What the system remembers of the logon: "DOMAIN.EXAMPLE\account" for an account of a DNS domain.
unsigned long ask_logon_session(std::wstring& name)
{
    UserToken user;
    TOKEN_STATISTICS token{};
    DWORD size = 0;
    SECURITY_LOGON_SESSION_DATA* found = nullptr;
    if (user.open_current() != Error::Success || !GetTokenInformation(user.handle(), TokenStatistics, &token, sizeof token, &size)
        || LsaGetLogonSessionData(&token.AuthenticationId, &found) != 0 || !found)
        return ERROR_NO_SUCH_DOMAIN;
    const std::unique_ptr<SECURITY_LOGON_SESSION_DATA, decltype(&LsaFreeReturnBuffer)> session(found, LsaFreeReturnBuffer);
    const std::wstring domain = to_text(session->DnsDomainName);
    if (domain.empty())
        return ERROR_NONE_MAPPED;
    name = domain + L'\\' + to_text(session->UserName);
    return ERROR_SUCCESS;
}

unsigned long ask_system(int form, std::wstring& name)
{
    ULONG size = 32767;
    name.resize(size);
    if (!GetUserNameExW(static_cast<EXTENDED_NAME_FORMAT>(form), name.data(), &size)) {
        // The domain's controller cannot be asked: a laptop on the road, or an account of the cloud.
        const DWORD error = GetLastError();
        return form == NameDnsDomain && error == ERROR_NO_SUCH_DOMAIN ? ask_logon_session(name) : error;
    }
    name.resize(std::wcslen(name.c_str()));
    return ERROR_SUCCESS;
}

ErrorCode assign_account(UserIdentity& user, const std::wstring& account, uint32_t location_type)
{
    const size_t separator = account.find(L'\\');
    if (separator == std::wstring::npos)
        return Error::Failure;
    user = {account.substr(separator + 1), account.substr(0, separator), location_type};
    return Error::Success;
}

}

ErrorCode UserIdentity::current()
{
    return current(ask_system);
}

ErrorCode UserIdentity::current(NameQuery query)
{
    try {
        std::wstring account;
        switch (query(NameDnsDomain, account)) {
        case ERROR_SUCCESS: return assign_account(*this, account, Dns);
        case ERROR_NONE_MAPPED: break; // no account of a DNS domain
        case ERROR_NO_SUCH_DOMAIN: return Error::NoDomain;
        default: return Error::Failure;
        }
        if (query(NameSamCompatible, account) != ERROR_SUCCESS)
            return Error::Failure;
        return assign_account(*this, account, Sam);
    } catch (...) {
        return Error::Failure;
    }
}

const UserIdentity& UserIdentity::any_user()
{
    static const UserIdentity user{L"AnyUser", L"", Sam};
    return user;
}

UserIdentity UserIdentity::of_service()
{
    std::wstring computer;
    if (computer_dns_name(computer) != Error::Success)
        computer = L"localhost"; // a missing name stops nothing
    return {L"SYSTEM", computer, Sam};
}

bool UserIdentity::operator==(const UserIdentity& other) const
{
    return has_name(other.name) && has_domain(other.domain, other.location_type);
}

bool UserIdentity::has_name(const std::wstring& text) const
{
    return same_text(name, text);
}

bool UserIdentity::has_domain(const std::wstring& text, uint32_t type) const
{
    return location_type == type && same_text(domain, text);
}

std::wstring UserIdentity::short_domain() const
{
    return location_type == Dns ? domain.substr(0, domain.find(L'.')) : domain;
}

void UserIdentity::to_lower()
{
    for (std::wstring* text : {&name, &domain})
        std::transform(text->begin(), text->end(), text->begin(), std::towlower);
}

void UserIdentity::write(FormatStream& stream) const
{
    stream.write_wstring(name);
    stream.write_wstring(domain);
    stream.write_u8(static_cast<uint8_t>(location_type));
}

void UserIdentity::read(FormatStream& stream)
{
    name = stream.read_wstring();
    domain = stream.read_wstring();
    const uint8_t type = stream.read_u8();
    if (type > LastLocationType)
        throw std::runtime_error("Wrong user location type.");
    location_type = type;
}

ErrorCode UserList::add(const UserIdentity& user)
{
    if (contains(user))
        return Error::Busy;
    m_users.push_back(user);
    return Error::Success;
}

void UserList::add_all(const UserList& other)
{
    if (this == &other)
        return;
    for (const UserIdentity& user : other)
        add(user);
}

void UserList::remove(const UserIdentity& user)
{
    const auto found = std::find(m_users.begin(), m_users.end(), user);
    if (found != m_users.end())
        m_users.erase(found);
}

bool UserList::contains(const UserIdentity& user) const
{
    return std::find(m_users.begin(), m_users.end(), user) != m_users.end();
}

UserList::Iterator UserList::at(size_t index) const
{
    return m_users.begin() + static_cast<ptrdiff_t>(std::min(index, m_users.size()));
}

void UserList::write(FormatStream& stream) const
{
    stream.write_u32(static_cast<uint32_t>(m_users.size()));
    for (const UserIdentity& user : m_users)
        user.write(stream);
}

void UserList::read(FormatStream& stream)
{
    m_users.clear();
    // The announced count reserves nothing: the data may end long before it.
    for (uint32_t count = stream.read_u32(); count > 0; --count) {
        UserIdentity user;
        user.read(stream);
        m_users.push_back(std::move(user));
    }
}
