#include "service/objects/CryptoObject.h"

#include "service/objects/CryptoObjectInterfaces.h"
#include "service/objects/drives/ConversionWatch.h"
#include "service/objects/protection/StoredProtection.h"
#include "service/objects/tasks/TaskCreate.h"
#include "service/objects/tasks/TaskMount.h"
#include "service/objects/tasks/TaskRemove.h"
#include "service/objects/tasks/TaskUnmount.h"
#include "service/objects/tasks/TaskUpdate.h"

#include <algorithm>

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
    const bool is_everybodys = params.for_everybody || m_kind == CryptoObjectKind::SystemDisk;
    m_people.set_user(is_everybodys ? UserIdentity::any_user() : requester);
    serve(requester, token);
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
    m_people.set_user(owner);
    m_people.set_script_author(owner);
    serve(owner, token);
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

void CryptoObject::serve(const UserIdentity& user, const UserToken& token)
{
    m_people.set_served(user, token);
    m_backend->set_user_token(m_people.served_token());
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
    return m_people.add_users(users);
}

ErrorCode CryptoObject::remove_user(const UserIdentity& user)
{
    const MutexLock lock(m_lock);
    if (!in_state({CryptoObjectState_Closed, CryptoObjectState_Opened, CryptoObjectState_NoAccess}))
        return Error::Busy;
    m_people.remove_user(user);
    return Error::Success;
}

ErrorCode CryptoObject::set_user_token(const UserIdentity& user, const UserToken& token)
{
    const MutexLock lock(m_lock);
    if (in_state({CryptoObjectState_Creating, CryptoObjectState_Removing}))
        return Error::Busy;
    serve(user, token);
    return Error::Success;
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
    m_people.set_opener(requester); // who may leave before it is open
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

bool CryptoObject::is_open() const
{
    const MutexLock lock(m_lock);
    return m_state == CryptoObjectState_Opened || (m_state == CryptoObjectState_Updating && m_volume);
}

bool CryptoObject::has_volume() const
{
    const MutexLock lock(m_lock);
    return m_volume.has_value();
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

void CryptoObject::wait_while(CryptoObjectState state) const
{
    std::unique_lock lock(m_state_lock);
    m_state_changed.wait(lock, [&] { return m_state != state; });
}
