// LDAPAccount.h
// How to log in to a directory.
#pragma once

#include "common/memory/Password.h"

struct LDAPAccount {
    std::wstring login; // empty: no account of its own
    Password password;

    bool operator==(const LDAPAccount& other) const = default;
};
