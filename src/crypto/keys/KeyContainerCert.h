// KeyContainerCert.h
// A group of certificates that protect a key together: the key is wrapped for each in turn, so
// the private keys of all are needed to open it.
// Two stored forms exist without a marker, the enclosing record says which one follows. The old
// form has no key identifiers.
#pragma once

#include "common/streams/IOStream.h"
#include "crypto/certificates/Cert.h"
#include "crypto/certificates/CertStoreID.h"
#include "crypto/keys/KeyMaterial.h"

class KeyContainerCert final : public IOStreamable {
public:
    // A failure leaves the group empty; only an empty list of certificates leaves it as it was.
    ErrorCode encrypt(const CertList& certificates, const KeyMaterial& key);

    // NothingAvailable when a certificate or its private key is not in the store.
    ErrorCode decrypt(const CertStoreID& store, KeyMaterial& key) const;

    // The group's certificates in wrapping order, each with a private key that can open.
    ErrorCode find_certs(const CertStoreID& store, CertList& found) const;

    bool empty() const { return m_wrapped_key.empty(); }
    void clear();

    const std::vector<CertEntry>& entries() const { return m_entries; }
    const std::vector<uint8_t>& wrapped_key() const { return m_wrapped_key; }

    void write(IOStream& stream) const override;
    void read(IOStream& stream) override;
    void write_old(IOStream& stream) const;
    void read_old(IOStream& stream);

private:
    using EntryWriter = void (CertEntry::*)(FormatStream&) const;
    using EntryReader = void (CertEntry::*)(FormatStream&);
    void write_as(IOStream& stream, EntryWriter write_entry) const;
    void read_as(IOStream& stream, EntryReader read_entry);

    std::vector<CertEntry> m_entries;
    std::vector<uint8_t> m_wrapped_key;
};
