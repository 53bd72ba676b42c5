// LDAPClient.h
// Finds users, and the certificates that they have, in one directory. Every query opens a connection of
// its own. It answers an ErrorCode, and the output changes only with Success. A search text that is too
// long and a broken answer are raised.
#pragma once

#include "common/results/ErrorCode.h"
#include "picker/ldap/LDAPEntry.h"

#include <QMetaType>

class LDAPConnection;
class LDAPRequest;

// Names of entries are "host/DN", or the DN alone when the client has no host.
struct ADNode {
    enum Kind { None = 0, User = 1, Container = 2 };

    Kind kind = None; // a User has certificates, a Container has entries below it
    std::wstring name;
    std::wstring dn;
    std::vector<std::string> certificates; // encoded
};
Q_DECLARE_METATYPE(ADNode)

struct ADUser {
    std::wstring name;
    std::wstring dn;
    std::wstring mail;
    std::vector<std::string> certificates; // encoded, when these were searched for
};

struct ADAdminUser : ADUser {
    std::wstring account;
};

class LDAPClient {
public:
    enum SearchMode { ByAccount = 0, ByMail = 1 };

    explicit LDAPClient(const std::wstring& host = {}) : m_host(host) {} // empty: the computer's own domain
    void setHost(const std::wstring& host) { m_host = host; }

    // The users with certificates and the containers directly below an entry.
    ErrorCode readCatalog(const std::wstring& dn, std::vector<ADNode>& nodes) const;

    // "*" in the text stands for any characters. An empty base is the root of the host's forest; without
    // a user name the Windows user logs in.
    ErrorCode findByNameOrMail(const std::wstring& base_dn, const std::wstring& user, const std::wstring& password,
                               const std::wstring& text, std::vector<ADUser>& users) const;
    ErrorCode findByNameOrMail(const std::wstring& base_dn, const std::wstring& text, std::vector<ADUser>& users) const
    {
        return findByNameOrMail(base_dn, {}, {}, text, users);
    }
    ErrorCode findByAccountOrMail(const std::wstring& dn, SearchMode mode, const std::wstring& text,
                                  std::vector<ADUser>& users) const;
    ErrorCode findAdministrators(const std::wstring& base_dn, std::vector<ADAdminUser>& admins) const;

    // Always in the computer's own domain.
    ErrorCode readName(const std::wstring& dn, std::wstring& name) const;

private:
    ErrorCode connect(LDAPConnection& connection, const std::wstring& user = {}, const std::wstring& password = {}) const;
    ErrorCode searchInDirectory(const std::wstring& base_dn, const std::wstring& user, const std::wstring& password,
                                const LDAPRequest& request, std::vector<LDAPEntry>& entries) const;
    std::wstring location_of(const LDAPEntry& entry) const;

    std::wstring m_host;
};
