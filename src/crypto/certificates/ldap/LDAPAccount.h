// LDAPAccount.h
// How to log in to a directory. The password is overwritten when the record goes.
#pragma once

#include <string>

struct LDAPAccount {
    std::wstring login; // empty: no account of its own
    std::wstring password;

    LDAPAccount() = default;
    LDAPAccount(const LDAPAccount&) = default;
    LDAPAccount& operator=(const LDAPAccount& other);
    ~LDAPAccount() { wipe(); }

    void wipe();

    bool operator==(const LDAPAccount& other) const = default;
};
