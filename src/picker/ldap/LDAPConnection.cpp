#include "picker/ldap/LDAPConnection.h"

#include "common/system/ComputerNames.h"
#include "common/text/TextConversion.h"

#include <algorithm>
#include <lm.h>
#include <stdexcept>
#include <winber.h>

namespace {

constexpr ULONG entries_per_page = 100;

struct FreeMessage {
    void operator()(LDAPMessage* message) const { ldap_msgfree(message); }
};
using Message = std::unique_ptr<LDAPMessage, FreeMessage>;

// The interface takes no constant texts, though it changes none.
PWCHAR text(const std::wstring& value)
{
    return const_cast<PWCHAR>(value.c_str());
}

std::wstring take_text(PWCHAR memory)
{
    const std::wstring value = memory ? memory : L"";
    ldap_memfreeW(memory);
    return value;
}

std::vector<std::string> read_values(LDAP* connection, LDAPMessage* message, const std::wstring& name)
{
    const std::unique_ptr<berval*, decltype(&ldap_value_free_len)> values(
        ldap_get_values_lenW(connection, message, text(name)), ldap_value_free_len);
    std::vector<std::string> result;
    for (berval** value = values.get(); value && *value; ++value)
        result.emplace_back((*value)->bv_val, (*value)->bv_len);
    return result;
}

LDAPEntry read_entry(LDAP* connection, LDAPMessage* message)
{
    LDAPEntry entry{take_text(ldap_get_dnW(connection, message)), {}};
    BerElement* position = nullptr;
    for (PWCHAR name = ldap_first_attributeW(connection, message, &position); name;
         name = ldap_next_attributeW(connection, message, position)) {
        LDAPAttribute& attribute = entry.attributes.emplace_back();
        attribute.name = take_text(name);
        attribute.values = read_values(connection, message, attribute.name);
    }
    if (position)
        ber_free(position, 0);
    return entry;
}

LDAPConnection::Page read_page(LDAP* connection, LDAPMessage* page)
{
    const ULONG count = ldap_count_entries(connection, page);
    LDAPConnection::Page entries;
    LDAPMessage* message = nullptr;
    while (entries.size() < count) {
        message = message ? ldap_next_entry(connection, message) : ldap_first_entry(connection, page);
        if (!message)
            throw std::runtime_error(entries.empty() ? "ldap_first_entry() error" : "ldap_next_entry() error");
        entries.push_back(read_entry(connection, message));
    }
    return entries;
}

}

LDAPDomainCalls ldap_domain_calls;

ErrorCode ldapResultToErrorCode(uint32_t result)
{
    switch (result) {
    case LDAP_SUCCESS:
    case LDAP_NO_RESULTS_RETURNED: return Error::Success; // the normal end of a search
    case LDAP_REFERRAL: return Error::InvalidArgument;
    case LDAP_NO_SUCH_ATTRIBUTE: return Error::NotFound;
    case LDAP_INAPPROPRIATE_AUTH:
    case LDAP_INVALID_CREDENTIALS: return Error::AuthenticationFailed;
    case LDAP_BUSY: return Error::Busy;
    case LDAP_UNAVAILABLE:
    case LDAP_SERVER_DOWN:
    case LDAP_CONNECT_ERROR: return Error::NoDomain;
    case LDAP_RESULTS_TOO_LARGE: return Error::OutOfMemory;
    case LDAP_FILTER_ERROR: return Error::MalformedData;
    default: return Error::Failure;
    }
}

ErrorCode LDAPConnection::connect(const std::wstring& host, const std::wstring& user, const std::wstring& password)
{
    m_connection.reset(ldap_initW(text(host), LDAP_PORT));
    if (!m_connection)
        return ldapResultToErrorCode(LdapGetLastError());

    ULONG version = LDAP_VERSION3, no_limit = 0;
    ULONG result = ldap_set_optionW(m_connection.get(), LDAP_OPT_PROTOCOL_VERSION, &version);
    if (result == LDAP_SUCCESS)
        result = ldap_set_optionW(m_connection.get(), LDAP_OPT_SIZELIMIT, &no_limit);
    if (result == LDAP_SUCCESS)
        result = ldap_connect(m_connection.get(), nullptr);
    if (result == LDAP_SUCCESS)
        result = user.empty() ? ldap_domain_calls.bind_as_user(m_connection.get(), nullptr, nullptr, LDAP_AUTH_NEGOTIATE)
                              : ldap_bind_sW(m_connection.get(), text(user), text(password), LDAP_AUTH_SIMPLE);
    if (result != LDAP_SUCCESS)
        m_connection.reset();
    return ldapResultToErrorCode(result);
}

ErrorCode LDAPConnection::connectToOwnDomain()
{
    std::string domain;
    std::wstring host;
    if (computer_dns_domain(domain) != Error::Success || ansi_to_wide(domain, host) != 0)
        return Error::Failure;
    return connect(host);
}

ErrorCode LDAPConnection::pagedSearch(const std::wstring& base_dn, const LDAPRequest& request,
                                      std::vector<LDAPEntry>& entries)
{
    entries.clear();
    return pagedSearch(base_dn, request, [&](Page&& page) {
        std::ranges::move(page, std::back_inserter(entries));
        return true;
    });
}

ErrorCode LDAPConnection::pagedSearch(const std::wstring& base_dn, const LDAPRequest& request,
                                      const std::function<bool(Page&&)>& take)
{
    size_t taken = 0;
    uint32_t result = searchPages(base_dn, request, [&](Page&& page) {
        taken += page.size();
        return take(std::move(page));
    });
    if (result == LDAP_SUCCESS || result == LDAP_NO_RESULTS_RETURNED)
        return Error::Success;

    // The server may have named another one that does not answer for it. It still has its own entries.
    ULONG none = 0; // the option is a switch, and on Windows a number as well
    if (ldap_set_optionW(m_connection.get(), LDAP_OPT_REFERRALS, LDAP_OPT_OFF) == LDAP_SUCCESS
        || ldap_set_optionW(m_connection.get(), LDAP_OPT_REFERRALS, &none) == LDAP_SUCCESS)
        result = searchPages(base_dn, request, [&](Page&& page) {
            const size_t known = std::min(taken, page.size());
            taken -= known;
            page.erase(page.begin(), page.begin() + known);
            return page.empty() || take(std::move(page));
        });
    return ldapResultToErrorCode(result);
}

// LDAP_SUCCESS when `take` has had enough.
uint32_t LDAPConnection::searchPages(const std::wstring& base_dn, const LDAPRequest& request,
                                     const std::function<bool(Page&&)>& take)
{
    std::vector<PWCHAR> attributes;
    for (const std::wstring& name : request.attributes())
        attributes.push_back(text(name));
    attributes.push_back(nullptr);

    auto abandon = [this](PLDAPSearch search) { ldap_search_abandon_page(m_connection.get(), search); };
    const std::unique_ptr<std::remove_pointer_t<PLDAPSearch>, decltype(abandon)> search(
        ldap_search_init_pageW(m_connection.get(), text(base_dn), request.scope(), text(request.filter()),
                               attributes.data(), FALSE, nullptr, nullptr, 0, 0, nullptr),
        abandon);
    if (!search)
        return LDAP_OTHER;
    for (;;) {
        ULONG total = 0;
        LDAPMessage* message = nullptr;
        const ULONG result =
            ldap_get_next_page_s(m_connection.get(), search.get(), nullptr, entries_per_page, &total, &message);
        const Message page(message);
        if (result != LDAP_SUCCESS)
            return result;
        if (!take(read_page(m_connection.get(), page.get())))
            return LDAP_SUCCESS;
    }
}

ErrorCode LDAPConnection::findDomainController(const std::wstring& domain, std::wstring& forest)
{
    ULONG flags = 0;
    if (ldap_domain_calls.get_option(m_connection.get(), LDAP_OPT_GETDSNAME_FLAGS, &flags) != LDAP_SUCCESS)
        return Error::Failure;
    DOMAIN_CONTROLLER_INFOW* controller = nullptr;
    if (ldap_domain_calls.find_controller(nullptr, domain.empty() ? nullptr : domain.c_str(), nullptr, nullptr,
                                          flags | DS_RETURN_FLAT_NAME, &controller) != ERROR_SUCCESS)
        return Error::Failure;
    forest = controller->DnsForestName ? controller->DnsForestName : L"";
    NetApiBufferFree(controller);
    return forest.empty() ? Error::Failure : Error::Success;
}
