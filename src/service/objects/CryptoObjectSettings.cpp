// What is set, stored and told of an object.
#include "service/objects/CipherNames.h"
#include "service/objects/CryptoObjectInterfaces.h"

void CryptoObject::take_settings(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings)
{
    m_people.take(settings);
    // Only its owner's token is not the service's own.
    serve(settings.owners.empty() ? UserIdentity() : *settings.owners.begin(), token);
    m_id = id;
    m_guid = m_header.guid = settings.guid;
    m_path = settings.path;
    m_letter = settings.letter;
    m_label = settings.label;
    m_auto_mount = settings.auto_mount;
    m_mount_script = settings.mount_script;
    m_unmount_script = settings.unmount_script;
    m_shares = settings.shares;
    m_key_digest = settings.key_digest;
    m_protection_digest = settings.protection_digest;
}

ErrorCode CryptoObject::set_scripts(const UserIdentity& user, const std::wstring& mount_script,
                                    const std::wstring& unmount_script)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Idle, CryptoObjectState_Closed, CryptoObjectState_Opened,
                   CryptoObjectState_NoAccess}))
        return Error::Busy;
    m_mount_script = mount_script;
    m_unmount_script = unmount_script;
    m_people.set_script_author(user);
    return Error::Success;
}

ErrorCode CryptoObject::set_auto_mount(bool auto_mount)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened, CryptoObjectState_NoAccess}))
        return Error::Busy;
    m_auto_mount = auto_mount;
    return Error::Success;
}

ErrorCode CryptoObject::set_shares(const std::vector<ShareInfo>& shares)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_NoAccess}))
        return Error::Busy;
    m_shares = shares;
    return Error::Success;
}

void CryptoObject::get_info(uint16_t language, CryptoObjectInfo& info) const
{
    MutexLock lock(m_lock);
    info.id = m_id;
    info.guid = m_header.guid;
    info.kind = m_kind;
    info.state = m_state;
    info.path = m_path;
    info.version = static_cast<uint16_t>(m_header.version.major << 8 | m_header.version.minor);
    info.created = m_header.created.time;
    info.description = m_header.description;
    info.cipher_mode = m_header.cipher_mode;
    info.cipher_id = m_header.cipher_id;
    info.has_password = !m_header.password.empty();
    info.has_certificates = !m_header.certs.empty();
    info.transform = m_header.data_type;
    info.data_size = m_header.data_size;
    info.converted = m_converted;
    info.letter = m_letter;
    info.label = m_label;
    info.auto_mount = m_auto_mount;
    info.mount_script = m_mount_script;
    info.unmount_script = m_unmount_script;
    lock.unlock();
    info.cipher_name = cipher_name(language, info.cipher_id);
}

void CryptoObject::get_settings(CryptoObjectSettings& settings) const
{
    const MutexLock lock(m_lock);
    settings.guid = m_header.guid;
    settings.kind = m_kind;
    settings.path = m_path;
    settings.letter = m_letter;
    settings.label = m_label;
    settings.auto_mount = m_auto_mount;
    settings.mount_script = m_mount_script;
    settings.unmount_script = m_unmount_script;
    settings.shares = m_shares;
    settings.key_digest = m_key_digest;
    settings.protection_digest = m_protection_digest;
    m_people.give(settings);
}

std::list<CertEntry> CryptoObject::get_cert_list() const
{
    const MutexLock lock(m_lock);
    std::list<CertEntry> entries;
    cert_entry_list_copy(m_header.certs, entries);
    return entries;
}

std::vector<CertEntry> CryptoObject::get_master_cert_list() const
{
    const MutexLock lock(m_lock);
    return m_header.master.entries();
}

bool CryptoObject::has_path(const std::wstring& path) const
{
    const MutexLock lock(m_lock);
    return m_path == path;
}

bool CryptoObject::has_letter(char letter) const
{
    const MutexLock lock(m_lock);
    return m_letter == letter;
}

bool CryptoObject::has_auto_mount() const
{
    const MutexLock lock(m_lock);
    return m_auto_mount;
}

std::wstring CryptoObject::path() const
{
    const MutexLock lock(m_lock);
    return m_path;
}

char CryptoObject::letter() const
{
    const MutexLock lock(m_lock);
    return m_letter;
}
