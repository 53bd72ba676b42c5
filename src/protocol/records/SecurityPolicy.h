// SecurityPolicy.h
// What the administrators decided for one user: permissions, the master certificates that can open
// the user's new objects, and when that changed last. A digest closes the stored form.
#pragma once

#include "common/values/DateTime.h"
#include "crypto/certificates/Cert.h"
#include "protocol/records/Permissions.h"

class SecurityPolicy {
public:
    SecurityPolicy() : m_changed(DateTime::now()) {}

    void clear() { *this = {}; }
    void set_permissions(const Permissions& permissions);
    ErrorCode add_certificate(const Cert& certificate); // Busy when an equal one is there
    void remove_certificate(const CertID& id);

    const Permissions& permissions() const { return m_permissions; }
    const CertList& certificates() const { return m_certificates; }
    const DateTime& changed() const { return m_changed; }

    void write(FormatStream& stream) const;
    void read(FormatStream& stream); // raises DigestMismatch when the record was changed

private:
    Permissions m_permissions;
    CertList m_certificates;
    DateTime m_changed;
};
