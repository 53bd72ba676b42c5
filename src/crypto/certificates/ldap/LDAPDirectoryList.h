// LDAPDirectoryList.h
// The directories that a user may search for certificates, each name once.
#pragma once

#include "common/streams/FormatStream.h"
#include "crypto/certificates/ldap/LDAPAccount.h"

#include <list>

struct LDAPDirectoryInfo {
    std::wstring name;        // compared exactly
    std::wstring server;      // host name or address
    std::wstring search_base; // empty: the server's default
    LDAPAccount account;      // without a login the account of the settings counts
    std::wstring extra_text;  // kept for the programs that edit the list

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const LDAPDirectoryInfo& other) const = default;
};

class LDAPDirectoryList {
public:
    ErrorCode insert(const LDAPDirectoryInfo& directory); // Busy when the name is taken
    ErrorCode update(const std::wstring& name, const LDAPDirectoryInfo& directory);
    ErrorCode find(const std::wstring& name, LDAPDirectoryInfo& directory) const;
    void remove(const std::wstring& name);
    void clear() { m_directories.clear(); }

    bool empty() const { return m_directories.empty(); }
    size_t size() const { return m_directories.size(); }
    auto begin() const { return m_directories.begin(); }
    auto end() const { return m_directories.end(); }

    void write(FormatStream& stream) const;
    void add(FormatStream& stream); // inserts every directory that the stream holds

    bool operator==(const LDAPDirectoryList& other) const = default;

private:
    std::list<LDAPDirectoryInfo> m_directories;
};

// Whether the address names a server, with or without "ldap://"; a port is not allowed.
bool is_valid_ldap_url(const std::wstring& address);
