#include "crypto/certificates/ldap/LDAPAccount.h"

LDAPAccount& LDAPAccount::operator=(const LDAPAccount& other)
{
    if (this != &other) {
        wipe();
        login = other.login;
        password = other.password;
    }
    return *this;
}

void LDAPAccount::wipe()
{
    // Volatile, or the compiler leaves out writes to a text that nobody reads again.
    volatile wchar_t* text = password.data();
    for (const wchar_t filler : {L'\xAA', L'\x55', L'*'}) {
        for (size_t i = 0; i < password.size(); ++i)
            text[i] = filler;
    }
}
