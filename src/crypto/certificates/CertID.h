// CertID.h
// Names a certificate by its issuer and its serial number.
#pragma once

#include "crypto/certificates/CertBlob.h"

#include <string>

struct CertID {
    CertBlob issuer; // encoded name, as in the certificate
    CertBlob serial; // least significant byte first

    CertID() = default;
    CertID(const CERT_NAME_BLOB& raw_issuer, const CRYPT_INTEGER_BLOB& raw_serial)
        : issuer(raw_issuer), serial(raw_serial) {}

    // For searches by issuer and serial number; a view that ends with this record.
    CERT_INFO to_cert_info() const;

    std::wstring issuer_text() const; // the whole name
    std::wstring issuer_cn() const;   // its last common name
    std::string serial_text() const;  // "0102 0304 05", most significant byte first
    std::wstring description() const;

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const CertID& other) const = default;
};
