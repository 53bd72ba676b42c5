// MadeCertificates.h
// The certificates that make-certificates left beside the program, by their names there.
#pragma once

#include "crypto/certificates/Cert.h"

std::wstring made_path(const std::wstring& file);

// Without a private key.
Cert made_cert(const std::wstring& name);

// As many of people who all have the key of `name`, without it.
CertList many_certs(const std::wstring& name, uint8_t count);

// With its private key in a container of its own. Imports into one prefix of Wine would otherwise
// all write to the same container.
Cert imported_cert(const std::wstring& name, DWORD key_spec = AT_KEYEXCHANGE);

std::vector<uint8_t> private_key_of(const Cert& cert); // a PRIVATEKEYBLOB

// With a link to a private key of Windows' newer storage, which Wine does not have.
Cert cert_with_cng_key(const std::wstring& name);

// The personal store of the user or the computer, created when it is missing. It loses at the end
// what was added here. Under Wine the user's store shows the computer's certificates too.
class PersonalStore {
public:
    explicit PersonalStore(DWORD location = CERT_SYSTEM_STORE_CURRENT_USER);
    ~PersonalStore() { clear(); }

    void add(const Cert& cert);
    void clear();

private:
    DWORD m_location;
    CertList m_added;
};
