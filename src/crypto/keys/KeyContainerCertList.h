// KeyContainerCertList.h
// Groups of certificates of which any single one opens the key.
#pragma once

#include "crypto/keys/KeyContainerCert.h"

#include <utility>

class KeyContainerCertList {
public:
    // One group per certificate in place of what the list held. A failure leaves it empty.
    ErrorCode encrypt(const CertList& certificates, const KeyMaterial& key);
    ErrorCode encrypt_by_ids(const std::list<std::pair<CertStoreID, CertID>>& ids, const KeyMaterial& key);

    // One more group per certificate; NothingAvailable without one. A failure adds nothing.
    ErrorCode add_certs(const CertList& certificates, const KeyMaterial& key);

    // NothingAvailable when no group opens, whatever the reasons.
    ErrorCode decrypt(const CertStoreID& store, KeyMaterial& key) const;

    bool empty() const { return m_groups.empty(); }
    void clear() { m_groups.clear(); }
    size_t size() const { return m_groups.size(); }
    void append(KeyContainerCert group) { m_groups.push_back(std::move(group)); }
    void append_groups(const KeyContainerCertList& other); // those that hold a key

    // Copies the groups whose first certificate is named in `ids`.
    void filter_by_ids(const std::list<CertID>& ids, KeyContainerCertList& result) const;

    const std::vector<KeyContainerCert>& groups() const { return m_groups; }
    auto begin() const { return m_groups.begin(); }
    auto end() const { return m_groups.end(); }

    // 16-bit number of groups, then each in the current or the old form.
    void write(IOStream& stream) const;
    void read(IOStream& stream);
    void write_old(IOStream& stream) const;
    void read_old(IOStream& stream);

private:
    void write_as(IOStream& stream, void (KeyContainerCert::*write_group)(IOStream&) const) const;
    void read_as(IOStream& stream, void (KeyContainerCert::*read_group)(IOStream&));

    std::vector<KeyContainerCert> m_groups;
};

// The certificates that protect an object: the first of every group that holds a key.
void cert_entry_list_copy(const KeyContainerCertList& list, std::list<CertEntry>& result);
