// What an object does with its storage: it finds and reads it, knows its key again, and takes it away.
#include "common/paths/Paths.h"
#include "common/streams/StreamBuffer.h"
#include "common/users/Impersonation.h"
#include "crypto/ciphers/Gost3411.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/protection/StoredProtection.h"
#include "storage/volumes/VolumeInformation.h"

ErrorCode CryptoObject::open_as_closed(const std::wstring& path)
{
    const ErrorCode result = open_header(path);
    set_state(result == Error::Success ? CryptoObjectState_Closed : CryptoObjectState_NoAccess);
    return result;
}

ErrorCode CryptoObject::open_header(const std::wstring& path)
{
    CryptoHeaderInfo header;
    const ErrorCode result = m_backend->read_header(path, header);
    if (result != Error::Success)
        return result;
    uint32_t media_type = Backend::Fixed;
    if (m_kind == CryptoObjectKind::Disk)
        m_backend->media_type(path, media_type);
    const MutexLock lock(m_lock);
    if (m_guid == Guid())
        m_guid = header.guid; // of storage that is being added
    if (header.guid != m_guid)
        return Error::OtherObject; // exchanged after it was probed
    m_header = std::move(header);
    m_is_removable = media_type == Backend::Removable;
    remember_protection();
    m_path = path;
    m_converted = m_header.data_type == Encrypted ? m_header.data_size : 0;
    return Error::Success;
}

ErrorCode CryptoObject::open_storage(const std::wstring& path)
{
    const MutexLock no_change = m_protection->hold();
    const ErrorCode result = find_at(path);
    return result == Error::Success ? open_header(path) : result;
}

ErrorCode CryptoObject::find_at(const std::wstring& path) const
{
    const MutexLock no_change = m_protection->hold();
    return m_backend->probe(path, wanted_header());
}

CryptoHeaderInfo CryptoObject::wanted_header() const
{
    CryptoHeaderInfo wanted;
    wanted.guid = m_guid;
    return wanted;
}

bool CryptoObject::has_lost_storage()
{
    wait_while(CryptoObjectState_Updating);
    if (m_state == CryptoObjectState_Closed && find_at(path()) != Error::Success) {
        const MutexLock lock(m_lock);
        if (m_state == CryptoObjectState_Closed)
            set_state(CryptoObjectState_NoAccess);
    }
    return m_state == CryptoObjectState_NoAccess;
}

ErrorCode CryptoObject::set_location(const std::wstring& path)
{
    if (!has_lost_storage())
        return Error::Busy;
    const ErrorCode result = open_storage(path);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    if (m_state == CryptoObjectState_NoAccess)
        set_state(CryptoObjectState_Closed);
    return Error::Success;
}

ErrorCode CryptoObject::set_key_containers(const UserToken& writer, const KeyContainerPassword& password,
                                           const KeyContainerCertList& certificates)
{
    return m_protection->set(writer, password, certificates);
}

ErrorCode CryptoObject::change_protection(const UserToken& writer, const CertStoreID& store,
                                          const std::list<CertID>& kept, const CertList& added, bool change_password,
                                          const std::wstring& password)
{
    return m_protection->change(writer, store, kept, added, change_password, password);
}

ErrorCode CryptoObject::get_key_containers(KeyContainerPassword* password, KeyContainerCertList* certificates) const
{
    return m_protection->get(password, certificates);
}

void CryptoObject::write_changed_header()
{
    m_protection->write_changed_header();
}

void CryptoObject::end_header_changes()
{
    if (m_state == CryptoObjectState_Creating || m_state == CryptoObjectState_Removing)
        end_task();
    const MutexLock last_change = m_protection->hold();
}

ErrorCode CryptoObject::destroy_key(const UserIdentity& requester, const UserToken& writer)
{
    close_at_once(requester);
    if (m_state == CryptoObjectState_Removing)
        return Error::Success; // what is left of it
    if (m_state == CryptoObjectState_Creating) // an unfinished container's file goes with its task
        return m_kind == CryptoObjectKind::Disk ? Error::Success : Error::NotFound;
    if (m_state == CryptoObjectState_Idle)
        return Error::NotFound;
    const bool is_file = m_kind == CryptoObjectKind::Container;
    ErrorCode result = is_file ? find_as(writer) : find_at(path());
    if (result != Error::Success)
        return is_file && result == Error::AccessDenied ? result : ErrorCode(Error::NotFound);
    const UserToken service;
    const Impersonation user(is_file ? writer : service);
    if (is_file && user.refused())
        return Error::AccessDenied;
    if (is_file)
        SetFileAttributesW(path().c_str(), FILE_ATTRIBUTE_NORMAL); // a read-only one goes like all others
    result = m_backend->erase_own_header(path(), wanted_header());
    if (result == Error::OtherObject)
        return Error::NotFound;
    return is_file && (result == Error::AccessDenied || result == Error::Busy) ? result : ErrorCode(Error::Success);
}

ErrorCode CryptoObject::find_as(const UserToken& user) const
{
    const std::shared_ptr<void> later(nullptr, [this](void*) { m_backend->set_user_token(m_people.served_token()); });
    m_backend->set_user_token(user ? std::make_shared<const UserToken>(user) : std::make_shared<const UserToken>());
    return find_at(path());
}

bool CryptoObject::knows_key() const
{
    const MutexLock lock(m_lock);
    return !m_key_digest.empty();
}

ErrorCode CryptoObject::check_key(const KeyMaterial& key) const
{
    // No container is converted, and somebody may have opened a forged copy before its owner came.
    if (m_kind == CryptoObjectKind::Container)
        return Error::Success;
    const MutexLock lock(m_lock);
    return m_key_digest.empty() || m_key_digest == digest_of_key(m_guid, key) ? Error::Success : Error::WrongKey;
}

void CryptoObject::remember_key(const KeyDigest& digest)
{
    const MutexLock lock(m_lock);
    m_key_digest = digest;
}

bool CryptoObject::is_removable() const
{
    const MutexLock lock(m_lock);
    return m_is_removable;
}

bool CryptoObject::is_half_converted() const
{
    const MutexLock lock(m_lock);
    return m_kind == CryptoObjectKind::Disk && m_header.is_transforming();
}

void CryptoObject::remember_protection()
{
    StreamBuffer bytes;
    m_header.password.write(bytes);
    m_header.certs.write(bytes);
    Gost3411Context digest;
    gost3411_init(digest);
    gost3411_update(digest, bytes.bytes().data(), bytes.bytes().size());
    m_protection_digest.resize(Gost3411Size);
    gost3411_final(digest, m_protection_digest.data());
}

bool CryptoObject::is_same_storage(const CryptoObject& read) const
{
    if (read.state() == CryptoObjectState_NoAccess || !read.has_guid(m_guid))
        return false;
    CryptoObjectSettings own, found;
    get_settings(own);
    read.get_settings(found);
    if (!own.protection_digest.empty() && own.protection_digest == found.protection_digest)
        return true;
    // On a server it may have got another password since any of its users was last here.
    const std::wstring& path = found.path;
    const Impersonation reader(*read.people().served_token());
    return path == own.path && is_on_server(path) && is_full_path(path) && means_the_same_to_all(path) == true;
}
