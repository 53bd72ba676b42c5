#include "crypto/keys/KeyContainerCertList.h"

#include "crypto/certificates/CertStore.h"

#include <algorithm>

ErrorCode KeyContainerCertList::encrypt(const CertList& certificates, const KeyMaterial& key)
{
    clear();
    std::vector<KeyContainerCert> groups(certificates.size());
    auto group = groups.begin();
    for (const Cert& cert : certificates) {
        if (const ErrorCode result = group++->encrypt({cert}, key); result != Error::Success)
            return result;
    }
    m_groups = std::move(groups);
    return Error::Success;
}

ErrorCode KeyContainerCertList::encrypt_by_ids(const std::list<std::pair<CertStoreID, CertID>>& ids, const KeyMaterial& key)
{
    CertList certificates;
    for (const auto& [store_id, cert_id] : ids) {
        CertStore store;
        if (store.open(store_id, false) != 0)
            return Error::Failure;
        if (store.find_by_id(cert_id, certificates.emplace_back()) != CertStore::Found)
            return Error::NothingAvailable;
    }
    return encrypt(certificates, key);
}

ErrorCode KeyContainerCertList::add_certs(const CertList& certificates, const KeyMaterial& key)
{
    if (certificates.empty())
        return Error::NothingAvailable;
    KeyContainerCertList added;
    const ErrorCode result = added.encrypt(certificates, key);
    append_groups(added);
    return result;
}

ErrorCode KeyContainerCertList::decrypt(const CertStoreID& store, KeyMaterial& key) const
{
    const bool opened = std::any_of(m_groups.begin(), m_groups.end(), [&](const KeyContainerCert& group) {
        return group.decrypt(store, key) == Error::Success;
    });
    return opened ? Error::Success : Error::NothingAvailable;
}

void KeyContainerCertList::append_groups(const KeyContainerCertList& other)
{
    const std::vector<KeyContainerCert> added = other.m_groups; // the list may be appended to itself
    std::copy_if(added.begin(), added.end(), std::back_inserter(m_groups),
                 [](const KeyContainerCert& group) { return !group.empty(); });
}

void KeyContainerCertList::filter_by_ids(const std::list<CertID>& ids, KeyContainerCertList& result) const
{
    std::vector<KeyContainerCert> kept;
    std::copy_if(m_groups.begin(), m_groups.end(), std::back_inserter(kept), [&](const KeyContainerCert& group) {
        return !group.entries().empty() && std::find(ids.begin(), ids.end(), group.entries().front().id) != ids.end();
    });
    result.m_groups = std::move(kept);
}

void KeyContainerCertList::write(IOStream& stream) const
{
    write_as(stream, &KeyContainerCert::write);
}

void KeyContainerCertList::read(IOStream& stream)
{
    read_as(stream, &KeyContainerCert::read);
}

void KeyContainerCertList::write_old(IOStream& stream) const
{
    write_as(stream, &KeyContainerCert::write_old);
}

void KeyContainerCertList::read_old(IOStream& stream)
{
    read_as(stream, &KeyContainerCert::read_old);
}

void KeyContainerCertList::write_as(IOStream& stream, void (KeyContainerCert::*write_group)(IOStream&) const) const
{
    FormatStream(&stream).write_count16(m_groups.size());
    for (const KeyContainerCert& group : m_groups)
        (group.*write_group)(stream);
}

void KeyContainerCertList::read_as(IOStream& stream, void (KeyContainerCert::*read_group)(IOStream&))
{
    clear();
    for (uint16_t left = FormatStream(&stream).read_u16(); left > 0; --left)
        (m_groups.emplace_back().*read_group)(stream);
}

void cert_entry_list_copy(const KeyContainerCertList& list, std::list<CertEntry>& result)
{
    result.clear();
    for (const KeyContainerCert& group : list) {
        if (!group.empty() && !group.entries().empty())
            result.push_back(group.entries().front());
    }
}
