// LDAPConnection.h
// A connection to one directory server, opened, used and closed by one thread. Nothing here has a
// time limit: a server that hangs keeps the thread for as long.
#pragma once

#include "common/results/ErrorCode.h"
#include "picker/ldap/LDAPEntry.h"
#include "picker/ldap/LDAPRequest.h"

#include <functional>
#include <memory>
#include <windows.h>

#include <dsgetdc.h>
#include <winldap.h>

// What works only for a computer in a domain, as a table that a test can replace.
struct LDAPDomainCalls {
    decltype(&ldap_bind_sW) bind_as_user = ldap_bind_sW;
    decltype(&ldap_get_optionW) get_option = ldap_get_optionW;
    decltype(&DsGetDcNameW) find_controller = DsGetDcNameW;
};
extern LDAPDomainCalls ldap_domain_calls; // not to be changed while a connection is open

class LDAPConnection {
public:
    // `host` may end in a port, "server:3268". Without a user name the Windows user logs in.
    ErrorCode connect(const std::wstring& host, const std::wstring& user = {}, const std::wstring& password = {});
    ErrorCode connectToOwnDomain(); // as the Windows user

    // All entries, in the server's order. After a failure those that came before it.
    ErrorCode pagedSearch(const std::wstring& base_dn, const LDAPRequest& request, std::vector<LDAPEntry>& entries);

    // The same, page after page, until `take` answers false.
    using Page = std::vector<LDAPEntry>;
    ErrorCode pagedSearch(const std::wstring& base_dn, const LDAPRequest& request,
                          const std::function<bool(Page&&)>& take);

    // The DNS name of the forest to which a domain belongs; an empty name is the own domain's.
    ErrorCode findDomainController(const std::wstring& domain, std::wstring& forest);

private:
    uint32_t searchPages(const std::wstring& base_dn, const LDAPRequest& request, const std::function<bool(Page&&)>& take);

    struct Unbind {
        void operator()(LDAP* connection) const { ldap_unbind(connection); }
    };
    std::unique_ptr<LDAP, Unbind> m_connection;
};

ErrorCode ldapResultToErrorCode(uint32_t result);
