#include "crypto/keys/KeyContainerCert.h"

#include "common/memory/SecretBytes.h"
#include "crypto/certificates/CertStore.h"
#include "crypto/keys/Cipher.h"

namespace {
// A certificate that was renewed with the same key has another serial number, maybe another issuer.
bool find_cert(const CertStore& store, const CertEntry& entry, Cert& cert)
{
    const int result = store.find_by_id(entry.id, cert);
    if (result == CertStore::NotFound && entry.has_key_id())
        return store.find_by_key_id(entry.key_id, cert) == CertStore::Found;
    return result == CertStore::Found;
}
}

ErrorCode KeyContainerCert::encrypt(const CertList& certificates, const KeyMaterial& key)
{
    if (certificates.empty())
        return Error::NothingAvailable;
    clear();

    // The group gets its key only when every certificate has wrapped it.
    std::vector<CertEntry> entries;
    SecretBytes data(key.data(), key.data() + key.length());
    for (const Cert& cert : certificates) {
        entries.emplace_back().assign_from_cert(cert);
        const auto cipher = Cipher::create(cert);
        if (!cipher)
            return Error::UnsupportedCertificate;
        if (const ErrorCode result = cipher->wrap(data); result != Error::Success)
            return result;
    }
    m_wrapped_key.assign(data.begin(), data.end());
    m_entries = std::move(entries);
    return Error::Success;
}

ErrorCode KeyContainerCert::decrypt(const CertStoreID& store, KeyMaterial& key) const
{
    if (m_wrapped_key.empty())
        return Error::NotConnected;
    if (m_entries.empty()) // a key that no certificate wrapped would lie open
        return Error::NothingAvailable;
    CertList certificates;
    if (const ErrorCode result = find_certs(store, certificates); result != Error::Success)
        return result;

    SecretBytes data(m_wrapped_key.begin(), m_wrapped_key.end());
    for (auto cert = certificates.rbegin(); cert != certificates.rend(); ++cert) {
        const auto cipher = Cipher::create(*cert);
        if (!cipher)
            return Error::UnsupportedCertificate;
        if (const ErrorCode result = cipher->unwrap(data); result != Error::Success)
            return result;
    }
    key.assign(data.data(), data.size());
    return Error::Success;
}

ErrorCode KeyContainerCert::find_certs(const CertStoreID& store_id, CertList& found) const
{
    found.clear();
    CertStore store;
    if (store.open(store_id, false) != 0)
        return Error::Failure;
    for (const CertEntry& entry : m_entries) {
        Cert cert;
        if (!find_cert(store, entry, cert) || !cert.can_open_keys())
            return Error::NothingAvailable;
        found.push_back(cert);
    }
    return Error::Success;
}

void KeyContainerCert::clear()
{
    m_entries.clear();
    m_wrapped_key.clear();
}

void KeyContainerCert::write(IOStream& stream) const
{
    write_as(stream, &CertEntry::write);
}

void KeyContainerCert::read(IOStream& stream)
{
    read_as(stream, &CertEntry::read);
}

void KeyContainerCert::write_old(IOStream& stream) const
{
    write_as(stream, &CertEntry::write_old);
}

void KeyContainerCert::read_old(IOStream& stream)
{
    read_as(stream, &CertEntry::read_old);
}

void KeyContainerCert::write_as(IOStream& stream, EntryWriter write_entry) const
{
    FormatStream format(&stream);
    format.write_count16(m_entries.size());
    for (const CertEntry& entry : m_entries)
        (entry.*write_entry)(format);
    format.write_bytes(m_wrapped_key);
}

void KeyContainerCert::read_as(IOStream& stream, EntryReader read_entry)
{
    clear();
    FormatStream format(&stream);
    for (uint16_t left = format.read_u16(); left > 0; --left)
        (m_entries.emplace_back().*read_entry)(format);
    m_wrapped_key = format.read_bytes();
}
