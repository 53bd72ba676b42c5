#include "service/objects/protection/StoredProtection.h"

#include "common/users/Impersonation.h"

#include <algorithm>

ErrorCode CryptoObject::StoredProtection::get(KeyContainerPassword* password, KeyContainerCertList* certificates) const
{
    const MutexLock no_change(m_lock);
    CryptoHeaderInfo header;
    const ErrorCode result = read_own(header);
    if (result != Error::Success)
        return result;
    if (password)
        *password = header.password;
    if (certificates)
        *certificates = header.certs;
    return Error::Success;
}

ErrorCode CryptoObject::StoredProtection::set(const UserToken& writer, const KeyContainerPassword& password,
                                              const KeyContainerCertList& certificates)
{
    const MutexLock change(m_lock);
    CryptoHeaderInfo header;
    const ErrorCode result = read(header);
    return result == Error::Success ? store(writer, header, password, certificates) : result;
}

ErrorCode CryptoObject::StoredProtection::change(const UserToken& writer, const CertStoreID& store,
                                                 const std::list<CertID>& kept, const CertList& added,
                                                 bool change_password, const std::wstring& password)
{
    if (change_password && m_object.kind() == CryptoObjectKind::SystemDisk && !can_be_typed_at_start(password))
        return Error::InvalidArgument;
    const MutexLock change(m_lock);
    CryptoHeaderInfo header;
    KeyMaterial key;
    ErrorCode result = read(header);
    if (result == Error::Success)
        result = recover_key(store, header.certs, key);
    if (result == Error::Success)
        result = m_object.check_key(key);
    if (result != Error::Success)
        return result;

    KeyContainerPassword new_password;
    if (!change_password)
        new_password = header.password;
    else if (!password.empty())
        result = new_password.encrypt(password, key);
    KeyContainerCertList certificates, kept_certificates;
    if (result == Error::Success && !added.empty())
        result = certificates.encrypt(added, key);
    if (result != Error::Success)
        return result;
    header.certs.filter_by_ids(kept, kept_certificates);
    certificates.append_groups(kept_certificates);
    return this->store(writer, header, new_password, certificates);
}

ErrorCode CryptoObject::StoredProtection::recover_key(const CertStoreID& store, const KeyContainerCertList& certificates,
                                                      KeyMaterial& key) const
{
    if (certificates.empty())
        return Error::NothingAvailable;
    if (certificates.decrypt(store, key) == Error::Success && key.length() > 0)
        return Error::Success;
    const ErrorCode result = m_object.key_management().recover(certificates, key);
    return result == Error::Success ? Error::Success : Error::NothingAvailable;
}

ErrorCode CryptoObject::StoredProtection::read(CryptoHeaderInfo& header) const
{
    // A header must not come back to storage that is being made or destroyed.
    if (m_object.in_state({CryptoObjectState_Idle, CryptoObjectState_Creating, CryptoObjectState_Removing}))
        return Error::Busy;
    return read_own(header);
}

ErrorCode CryptoObject::StoredProtection::read_own(CryptoHeaderInfo& header) const
{
    const ErrorCode result = m_object.m_backend->read_header(m_object.path(), header);
    if (result == Error::NotFound) // which tells clients that the object has left the list
        return Error::NoDevice;
    if (result != Error::Success)
        return result;
    return header.guid == m_object.m_guid ? Error::Success : Error::OtherObject; // exchanged meanwhile
}

ErrorCode CryptoObject::StoredProtection::store(const UserToken& writer, const CryptoHeaderInfo& before,
                                                const KeyContainerPassword& password,
                                                const KeyContainerCertList& certificates)
{
    const bool opened_by_certificate = std::any_of(certificates.begin(), certificates.end(),
                                                   [](const KeyContainerCert& group) { return !group.empty(); });
    if (password.empty() && !opened_by_certificate)
        return Error::NothingAvailable;
    CryptoHeaderInfo changed = before;
    changed.password = password;
    changed.certs = certificates;
    const Impersonation user(writer);
    if (user.refused())
        return Error::AccessDenied;
    const ErrorCode result = replace(before, changed);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_object.m_lock);
    m_object.m_header.password = password;
    m_object.m_header.certs = certificates;
    m_object.remember_protection();
    return Error::Success;
}

ErrorCode CryptoObject::StoredProtection::replace(const CryptoHeaderInfo& before, const CryptoHeaderInfo& after) const
{
    const std::wstring storage = m_object.path();
    const ErrorCode result = m_object.m_backend->write_header(storage, after);
    if (result != Error::Success)
        m_object.m_backend->write_header(storage, before); // a part of the new one may be there
    return result;
}

void CryptoObject::StoredProtection::write_changed_header()
{
    const MutexLock change(m_lock);
    MutexLock lock(m_object.m_lock);
    if (!m_object.m_header_dirty)
        return;
    const uint32_t data_type = m_object.m_header.data_type;
    lock.unlock();
    CryptoHeaderInfo before;
    if (read_own(before) != Error::Success)
        return;
    CryptoHeaderInfo after = before;
    after.data_type = data_type;
    const Impersonation service{UserToken()};
    if (replace(before, after) != Error::Success)
        return;
    lock.relock();
    m_object.m_header_dirty = false;
}
