#include "service/objects/CryptoObject.h"

#include "common/paths/Paths.h"
#include "common/streams/StreamBuffer.h"
#include "common/users/Impersonation.h"
#include "crypto/ciphers/Gost3411.h"
#include "service/objects/CipherNames.h"
#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/drives/ConversionWatch.h"
#include "service/objects/protection/StoredProtection.h"
#include "service/objects/tasks/TaskCreate.h"
#include "service/objects/tasks/TaskMount.h"
#include "service/objects/tasks/TaskRemove.h"
#include "service/objects/tasks/TaskUnmount.h"
#include "service/objects/tasks/TaskUpdate.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>
#include <shared_mutex>

CryptoObject::CryptoObject(CryptoObjectKind kind, std::unique_ptr<Backend> backend, Observer* observer)
    : m_kind(kind), m_backend(std::move(backend)), m_observer(observer),
      m_protection(std::make_unique<StoredProtection>(*this))
{
}

CryptoObject::~CryptoObject() = default;

void CryptoObject::close_down()
{
    end_task();
    if (m_state == CryptoObjectState_Opened)
        unmount_now(UserIdentity::of_service(), true);
}

CryptoObject::KeyManagement& CryptoObject::key_management() const
{
    return m_observer ? m_observer->key_management() : KeyManagement::nobody();
}

ErrorCode CryptoObject::create(const UserIdentity& requester, const UserToken& token, uint32_t id,
                               const CryptoObjectCreateParams& params, std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Idle)
        return Error::Busy;
    const ErrorCode result = m_guid.generate();
    if (result != Error::Success)
        return result;
    m_header.guid = m_guid;
    if (params.validate() == Error::Success)
        m_path = params.path; // from now on nobody else may create there
    change_users([&](UserList& users) {
        users.add(params.for_everybody || m_kind == CryptoObjectKind::SystemDisk ? UserIdentity::any_user() : requester);
    });
    take_token(requester, token);
    m_id = id;
    task = begin_task<TaskCreate>(CryptoObjectState_Creating, requester, params);
    return Error::Success;
}

ErrorCode CryptoObject::init(const UserIdentity& owner, const UserToken& token, uint32_t id, const std::wstring& path,
                             char letter, bool auto_mount)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Idle)
        return Error::Busy;
    change_users([&](UserList& users) { users.add(owner); });
    take_token(owner, token);
    m_script_owner = owner;
    m_id = id;
    m_path = path;
    m_letter = letter;
    m_auto_mount = auto_mount;
    return open_as_closed(path);
}

ErrorCode CryptoObject::import_params(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Idle)
        return Error::Busy;
    take_settings(token, id, settings);
    if (m_backend->probe(m_path, m_header) != Error::Success
        && m_backend->find_by_guid(m_guid, m_path) != Error::Success) {
        set_state(CryptoObjectState_NoAccess);
        return Error::NotFound;
    }
    return open_as_closed(m_path);
}

ErrorCode CryptoObject::import_unread(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Idle)
        return Error::Busy;
    take_settings(token, id, settings);
    set_state(CryptoObjectState_NoAccess);
    return Error::Success;
}

void CryptoObject::take_settings(const UserToken& token, uint32_t id, const CryptoObjectSettings& settings)
{
    // Only its owner's token is not the service's own.
    take_token(settings.owners.empty() ? UserIdentity() : *settings.owners.begin(), token);
    m_id = id;
    m_guid = m_header.guid = settings.guid;
    change_users([&](UserList& users) { users = settings.owners; });
    m_path = settings.path;
    m_letter = settings.letter;
    m_label = settings.label;
    m_auto_mount = settings.auto_mount;
    m_mount_script = settings.mount_script;
    m_unmount_script = settings.unmount_script;
    m_shares = settings.shares;
    m_script_owner = settings.script_owner;
    m_key_digest = settings.key_digest;
    m_protection_digest = settings.protection_digest;
    m_key_holders = settings.key_holders;
}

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
    const MutexLock lock(m_lock);
    if (m_guid == Guid())
        m_guid = header.guid; // of storage that is being added
    if (header.guid != m_guid)
        return Error::OtherObject; // exchanged after it was probed
    m_header = std::move(header);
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

void CryptoObject::set_state(CryptoObjectState state)
{
    {
        const std::lock_guard lock(m_state_lock);
        m_state = state;
    }
    m_state_changed.notify_all();
}

bool CryptoObject::in_state(std::initializer_list<CryptoObjectState> states) const
{
    return std::find(states.begin(), states.end(), m_state) != states.end();
}

bool CryptoObject::is_transitional(CryptoObjectState state)
{
    switch (state) {
    case CryptoObjectState_Creating:
    case CryptoObjectState_Opening:
    case CryptoObjectState_Closing:
    case CryptoObjectState_Removing:
    case CryptoObjectState_Updating: return true;
    default: return false;
    }
}

ErrorCode CryptoObject::add_user(const UserIdentity& user)
{
    UserList users;
    users.add(user);
    return add_users(users);
}

ErrorCode CryptoObject::add_users(const UserList& users)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened, CryptoObjectState_NoAccess}))
        return Error::Busy;
    ErrorCode result = Error::Busy;
    change_users([&](UserList& own) {
        for (const UserIdentity& user : users)
            if (own.add(user) == Error::Success)
                result = Error::Success;
    });
    return result;
}

ErrorCode CryptoObject::remove_user(const UserIdentity& user)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened, CryptoObjectState_NoAccess}))
        return Error::Busy;
    change_users([&](UserList& users) { users.remove(user); });
    return Error::Success;
}

bool CryptoObject::has_lost_storage()
{
    wait_while_updating();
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

ErrorCode CryptoObject::set_user_token(const UserIdentity& user, const UserToken& token)
{
    const MutexLock lock(m_lock);
    if (in_state({CryptoObjectState_Creating, CryptoObjectState_Removing}))
        return Error::Busy;
    take_token(user, token);
    return Error::Success;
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
    m_script_owner = user;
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

ErrorCode CryptoObject::auto_mount(const UserIdentity& requester, const KeyMaterial& key, std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    return mount(requester, m_letter, key, task);
}

ErrorCode CryptoObject::mount(const UserIdentity& requester, char letter, const KeyMaterial& key,
                              std::shared_ptr<Task>& task)
{
    if (key.length() == 0)
        return Error::NothingAvailable;
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Closed)
        return Error::Busy;
    task = begin_task<TaskMount>(CryptoObjectState_Opening, requester, letter, key);
    return Error::Success;
}

ErrorCode CryptoObject::unmount(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Opened)
        return Error::Busy;
    task = begin_task<TaskUnmount>(CryptoObjectState_Closing, requester, force);
    return Error::Success;
}

ErrorCode CryptoObject::update(std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened, CryptoObjectState_NoAccess}))
        return Error::Busy;
    task = begin_task<TaskUpdate>(CryptoObjectState_Updating);
    return Error::Success;
}

ErrorCode CryptoObject::remove(const UserIdentity& requester, RemovalMethod method, uint32_t wipe_algorithm,
                               std::shared_ptr<Task>& task)
{
    const MutexLock lock(m_lock);
    if (m_state != CryptoObjectState_Closed)
        return Error::NotReady;
    task = begin_task<TaskRemove>(CryptoObjectState_Removing, requester, method, wipe_algorithm);
    return Error::Success;
}

void CryptoObject::close_at_once(const UserIdentity& requester)
{
    if (is_mounted()) {
        detach(requester, true);
        const MutexLock lock(m_lock);
        return set_state(CryptoObjectState_Closed);
    }
    MutexLock lock(m_lock);
    const std::shared_ptr<Task> opening = m_state == CryptoObjectState_Opening ? m_task.lock() : nullptr;
    lock.unlock();
    if (opening)
        opening->stages().cancel(); // one that refuses has its volume already
    remove_volume(true);
}

ErrorCode CryptoObject::destroy_key(const UserIdentity& requester, const UserToken& writer)
{
    close_at_once(requester);
    if (m_state == CryptoObjectState_Removing)
        return Error::Success; // what is left of it
    if (m_state == CryptoObjectState_Creating) // an unfinished container's file goes with its task
        return m_kind == CryptoObjectKind::Disk ? Error::Success : Error::NotFound;
    if (m_state == CryptoObjectState_Idle || find_at(path()) != Error::Success)
        return Error::NotFound;
    const bool is_file = m_kind == CryptoObjectKind::Container;
    const UserToken service;
    const Impersonation user(is_file ? writer : service);
    if (is_file && user.refused())
        return Error::AccessDenied;
    if (is_file)
        SetFileAttributesW(path().c_str(), FILE_ATTRIBUTE_NORMAL); // a read-only one goes like all others
    const ErrorCode result = m_backend->erase_own_header(path(), wanted_header());
    if (result == Error::OtherObject)
        return Error::NotFound;
    return is_file && result == Error::AccessDenied ? result : Error::Success;
}

void CryptoObject::end_header_changes()
{
    if (m_state == CryptoObjectState_Creating || m_state == CryptoObjectState_Removing)
        end_task();
    const MutexLock last_change = m_protection->hold();
}

ErrorCode CryptoObject::unmount_now(const UserIdentity& requester, bool force)
{
    run_unmount_script();
    if (m_state == CryptoObjectState_Closed) // by close_at_once, which has put its shares aside
        return Error::Success;
    const ErrorCode result = detach(requester, force);
    if (result != Error::Success)
        return result;
    const MutexLock lock(m_lock);
    // Storage that a killed service left attached may not have let its header be read.
    set_state(m_header.version == Version() ? CryptoObjectState_NoAccess : CryptoObjectState_Closed);
    return Error::Success;
}

void CryptoObject::write_changed_header()
{
    m_protection->write_changed_header();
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
    settings = {m_header.guid, m_users,      m_kind,         m_path,           m_letter,
                m_label,       m_auto_mount, m_mount_script, m_unmount_script, m_shares,
                m_script_owner, m_key_digest, m_protection_digest, m_key_holders};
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

ErrorCode CryptoObject::get_key_containers(KeyContainerPassword* password, KeyContainerCertList* certificates) const
{
    return m_protection->get(password, certificates);
}

bool CryptoObject::has_path(const std::wstring& path) const
{
    const MutexLock lock(m_lock);
    return m_path == path;
}

bool CryptoObject::is_open() const
{
    const MutexLock lock(m_lock);
    return m_state == CryptoObjectState_Opened || (m_state == CryptoObjectState_Updating && m_volume);
}

bool CryptoObject::was_opened_by(const UserIdentity& user) const
{
    const MutexLock lock(m_lock);
    return m_key_holders.contains(user);
}

bool CryptoObject::may_protect(const UserIdentity& user) const
{
    const MutexLock lock(m_lock);
    return m_protectors.contains(user);
}

bool CryptoObject::is_opener(const UserIdentity& user) const
{
    const MutexLock lock(m_lock);
    return m_opener == user;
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

bool CryptoObject::is_half_converted() const
{
    const MutexLock lock(m_lock);
    return m_kind == CryptoObjectKind::Disk && m_header.is_transforming();
}

bool CryptoObject::has_letter(char letter) const
{
    const MutexLock lock(m_lock);
    return m_letter == letter;
}

bool CryptoObject::has_user(const UserIdentity& user) const
{
    const std::shared_lock lock(m_users_lock);
    return m_users.contains(user) || m_users.contains_any_user();
}

bool CryptoObject::has_users(const UserList& users) const
{
    return std::ranges::all_of(users, [this](const UserIdentity& user) { return has_user(user); });
}

UserList CryptoObject::users() const
{
    const std::shared_lock lock(m_users_lock);
    return m_users;
}

bool CryptoObject::has_auto_mount() const
{
    const MutexLock lock(m_lock);
    return m_auto_mount;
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
    const Impersonation reader(*read.token());
    return path == own.path && is_on_server(path) && is_full_path(path) && means_the_same_to_all(path) == true;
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

const char* CryptoObject::state_name(CryptoObjectState state)
{
    static constexpr const char* names[] = {
        "CryptoObjectState_Idle",    "CryptoObjectState_Creating", "CryptoObjectState_Closed",
        "CryptoObjectState_Opening", "CryptoObjectState_Opened",   "CryptoObjectState_Closing",
        "CryptoObjectState_Removing", "CryptoObjectState_Updating", "CryptoObjectState_NoAccess"};
    return static_cast<size_t>(state) < std::size(names) ? names[state] : "UNKNOWN";
}

void CryptoObject::end_task()
{
    std::unique_lock waiting(m_state_lock, std::defer_lock);
    while (is_transitional(m_state)) {
        MutexLock lock(m_lock);
        const std::shared_ptr<Task> task = m_task.lock();
        lock.unlock();
        if (task)
            task->cancel();
        waiting.lock();
        m_state_changed.wait_for(waiting, std::chrono::milliseconds(10), [this] { return !is_transitional(m_state); });
        waiting.unlock();
    }
}

void CryptoObject::wait_while_updating() const
{
    std::unique_lock lock(m_state_lock);
    m_state_changed.wait(lock, [this] { return m_state != CryptoObjectState_Updating; });
}

void CryptoObject::take_token(const UserIdentity& user, const UserToken& token)
{
    m_token_user = user;
    m_token = token ? std::make_shared<const UserToken>(token) : std::make_shared<const UserToken>();
    m_backend->set_user_token(m_token);
}

void CryptoObject::add_key_holder(const UserIdentity& user)
{
    m_key_holders.add(user);
    m_protectors.add(user);
}

std::shared_ptr<const UserToken> CryptoObject::token() const
{
    const MutexLock lock(m_lock);
    return m_token;
}
