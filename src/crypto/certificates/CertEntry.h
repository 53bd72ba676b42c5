// CertEntry.h
// How key containers and messages refer to a certificate.
#pragma once

#include "crypto/certificates/CertID.h"

class Cert;

// The old form of a CertEntry, still used in messages: the certificate's names and its validity.
struct CertKeyEntry {
    CertID id;
    CertBlob subject; // encoded name
    FILETIME valid_from{};
    FILETIME valid_to{};

    void assign_from_cert(const Cert& cert);

    std::wstring subject_text() const; // the whole name
    std::wstring subject_cn() const;   // its last common name
    std::string valid_from_text() const; // local time, "31.12.2030 23:59:59"
    std::string valid_to_text() const;

    void write_old(FormatStream& stream) const;
    void read_old(FormatStream& stream); // leaves what a CertEntry adds
};

enum class KeyIdType : uint8_t {
    None = 0,
    Extension = 1, // the certificate names its key itself
    Computed = 2,  // the system derived the identifier from the key
};

// With its key identifier a certificate is found again after it was renewed with the same key.
struct CertEntry : CertKeyEntry {
    std::vector<uint8_t> key_id;
    KeyIdType key_id_type = KeyIdType::None;

    void assign_from_cert(const Cert& cert);

    bool has_key_id() const { return !key_id.empty(); }

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);
};
