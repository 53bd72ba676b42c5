#include "service/objects/CryptoObjectManager.h"

#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"
#include "service/log/Logger.h"
#include "service/objects/lists/Recovery.h"
#include "service/objects/lists/StoredList.h"
#include "service/objects/tasks/TaskUnmountAll.h"

#include <algorithm>
#include <stdexcept>

namespace {

ErrorCode run_to_end(Task& task)
{
    try {
        task.start();
    } catch (const std::runtime_error&) {
        return Error::Failure;
    }
    task.join();
    return task.stages().progress().error();
}

}

CryptoObjectManager::CryptoObjectManager(Factory factory, const std::wstring& group_name, CryptoObject::KeyManagement& keys,
                                         uint32_t first_id)
    : m_factory(std::move(factory)), m_group_name(group_name), m_keys(keys), m_next_id(first_id)
{
}

CryptoObjectManager::~CryptoObjectManager()
{
    close_down();
}

void CryptoObjectManager::close_mounted()
{
    MutexLock lock(m_lock);
    const std::vector<ObjectPointer> objects = last_opened_first();
    lock.unlock();
    for (const ObjectPointer& object : objects) // what its user's logoff is closing may lie on the drive of the next one
        if (object->is_open() || object->state() == CryptoObjectState_Closing)
            object->close_down();
    save(); // the shares of what was just unmounted
}

void CryptoObjectManager::close_down()
{
    m_saver.stop();
    // Ending tasks tell the manager and may change its list.
    MutexLock lock(m_lock);
    const std::vector<ObjectPointer> objects = last_opened_first();
    lock.unlock();
    for (const ObjectPointer& object : objects)
        object->close_down();
    save(); // the shares of what was just unmounted
    lock.relock();
    m_list_was_read = false; // the next service may use the file already
}

void CryptoObjectManager::set_events_handler(EventsHandler& handler)
{
    const MutexLock lock(m_lock);
    if (m_events)
        throw std::runtime_error("Events handler already defined");
    m_events = &handler;
}

ErrorCode CryptoObjectManager::load(const UserToken& token, const std::wstring& list_path)
{
    MutexLock lock(m_lock);
    m_list_path = list_path;
    load_list(token);
    const bool was_read = m_list_was_read;
    lock.unlock();
    if (!was_read)
        return Error::Success; // or every mounted object would be taken for a forgotten one
    const auto find_listed = [this](const Guid& guid) {
        const MutexLock lock(m_lock);
        return find_by_guid(guid);
    };
    CryptoObject::Recovery({[this](CryptoObjectKind kind) { return make_unlisted(kind); }, find_listed,
                            [this](const ObjectPointer& object) { return forget({object}); }})
        .take_up_unfinished_work();
    return Error::Success;
}

void CryptoObjectManager::load_list(const UserToken& token)
{
    std::vector<CryptoObjectSettings> stored;
    m_list_was_read = load_object_list(m_list_path, m_group_name, stored) == Error::Success;
    const std::vector<UnfinishedWork> unfinished = WorkJournal::read();
    for (const CryptoObjectSettings& settings : stored) {
        if (settings.owners.empty() && !settings.key_digest.empty()) {
            m_left_disks.push_back(settings);
            continue;
        }
        ObjectPointer object = m_factory(settings.kind, &m_observer);
        if (!object)
            continue;
        // What a killed service was at has to be read now, all else on servers when its user logs on.
        const bool is_unfinished = std::ranges::find(unfinished, settings.guid, &UnfinishedWork::guid) != unfinished.end();
        if (is_unfinished || !is_on_server(settings.path))
            object->import_params(token, next_id(), settings);
        else
            object->import_unread(token, next_id(), settings);
        if (object->state() != CryptoObjectState_Idle) // else there is nothing left of it
            merge_or_insert(object);
    }
}

void CryptoObjectManager::find_system_disk(const UserToken& token)
{
    const MutexLock lock(m_lock);
    const auto is_system_disk = [](const CryptoObject& object) { return object.kind() == CryptoObjectKind::SystemDisk; };
    const ObjectPointer object = find_if(is_system_disk) ? nullptr : m_factory(CryptoObjectKind::SystemDisk, &m_observer);
    if (object && object->init({}, token, next_id(), L"", 0, false) == Error::Success)
        insert(object);
}

ErrorCode CryptoObjectManager::save()
{
    MutexLock lock(m_lock);
    const bool may_save = m_list_was_read && !m_list_path.empty();
    lock.unlock();
    return may_save ? m_saver.save() : Error::InputOutput;
}

ErrorCode CryptoObjectManager::write_list()
{
    std::vector<CryptoObjectSettings> present;
    MutexLock lock(m_lock);
    for (const ObjectPointer& object : m_objects)
        if (is_stored(*object))
            object->get_settings(present.emplace_back());
    std::ranges::copy(m_left_disks, std::back_inserter(present));
    lock.unlock();
    if (present == m_stored)
        return Error::Success;
    const ErrorCode result = save_object_list(m_list_path, m_group_name, present, m_stored.value_or(std::vector<CryptoObjectSettings>()));
    if (result == Error::Success)
        m_stored = std::move(present);
    else
        m_stored.reset(); // nobody knows what the file has now
    return result;
}

// Not before it is being made, nor after that failed.
bool CryptoObjectManager::is_stored(const CryptoObject& object)
{
    return object.state() == CryptoObjectState_Creating ? object.is_being_filled() : object.state() != CryptoObjectState_Idle;
}

ErrorCode CryptoObjectManager::save_and_tell()
{
    const ErrorCode result = save();
    const MutexLock lock(m_lock);
    if (m_events) {
        ObjectListEvent event;
        event.count = m_objects.size();
        m_events->handle_event(event);
    }
    return result;
}

template <class Test> CryptoObjectManager::ObjectPointer CryptoObjectManager::find_if(Test test) const
{
    const auto found = std::find_if(m_objects.begin(), m_objects.end(),
                                    [&test](const ObjectPointer& object) { return test(*object); });
    return found == m_objects.end() ? nullptr : *found;
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::find(uint32_t id) const
{
    return find_if([id](const CryptoObject& object) { return object.has_id(id); });
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::find_by_path(const std::wstring& path) const
{
    const ObjectPointer present = find_present_by_path(path);
    return present ? present : find_if([&path](const CryptoObject& object) { return object.has_path(path); });
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::find_present_by_path(const std::wstring& path) const
{
    return find_if([&path](const CryptoObject& object) {
        return object.state() != CryptoObjectState_NoAccess && object.has_path(path);
    });
}

bool CryptoObjectManager::is_taken(MutexLock& lock, const std::wstring& path) const
{
    if (find_present_by_path(path))
        return true;
    const std::vector<ObjectPointer> objects = m_objects;
    lock.unlock();
    const bool is_there = std::any_of(objects.begin(), objects.end(), [&path](const ObjectPointer& object) {
        return object->has_path(path) && object->find_at(path) == Error::Success;
    });
    lock.relock();
    return is_there || find_present_by_path(path);
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::find_by_guid(const Guid& guid) const
{
    return find_if([&guid](const CryptoObject& object) { return object.has_guid(guid); });
}

uint32_t CryptoObjectManager::next_id()
{
    while (find(m_next_id))
        ++m_next_id;
    return m_next_id++;
}

bool CryptoObjectManager::has_room_for(const UserIdentity& user) const
{
    // What is everybody's takes nobody's room, but has a share of its own.
    const auto is_own = [&user](const ObjectPointer& object) { return object->users().contains(user); };
    return static_cast<size_t>(std::ranges::count_if(m_objects, is_own)) < MostOfOneUser;
}

ErrorCode CryptoObjectManager::insert(const ObjectPointer& object)
{
    if (m_objects.size() >= MostObjects)
        return Error::TooMany;
    if (find(object->id()) || find_by_guid(object->guid()))
        return Error::AlreadyExists;
    m_objects.push_back(object);
    const auto left = std::ranges::find(m_left_disks, object->guid(), &CryptoObjectSettings::guid);
    if (left != m_left_disks.end()) {
        object->remember_key(left->key_digest);
        m_left_disks.erase(left);
    }
    return Error::Success;
}

ErrorCode CryptoObjectManager::merge_or_insert(ObjectPointer& object)
{
    const ObjectPointer same = find_by_guid(object->guid());
    if (!same)
        return insert(object);
    const ErrorCode result = same->add_users(object->users());
    object = same;
    return result == Error::Success ? Error::Success : Error::AlreadyExists;
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::take_out(uint32_t id)
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    std::erase(m_objects, object);
    return object;
}

ErrorCode CryptoObjectManager::create(const UserIdentity& requester, const UserToken& token,
                                      const CryptoObjectCreateParams& params, uint32_t& id,
                                      std::shared_ptr<Task>& task)
{
    std::shared_ptr<Task> created; // its end may tell this manager: not with the lock held
    MutexLock lock(m_lock);
    // A second creation on a partition would replace the only header of what is encrypted there.
    if (params.kind != CryptoObjectKind::Container && is_taken(lock, params.path))
        return Error::AlreadyExists;
    // Nor do the filter driver and the backup of the boot sectors serve two drives.
    const auto is_system_disk = [](const CryptoObject& object) {
        return object.kind() == CryptoObjectKind::SystemDisk && object.state() != CryptoObjectState_NoAccess;
    };
    if (params.kind == CryptoObjectKind::SystemDisk && find_if(is_system_disk))
        return Error::AlreadyExists;
    if (!has_room_for(params.for_everybody ? UserIdentity::any_user() : requester))
        return Error::TooMany;
    const ObjectPointer object = m_factory(params.kind, &m_observer);
    if (!object)
        return Error::OutOfMemory;
    id = next_id();
    ErrorCode result = object->create(requester, token, id, params, created);
    if (result == Error::Success)
        result = insert(object);
    if (result == Error::Success)
        task = std::move(created);
    return result;
}

ErrorCode CryptoObjectManager::add(const UserIdentity& requester, const UserToken& token, CryptoObjectKind kind,
                                   const std::wstring& path, char letter, bool auto_mount, uint32_t& id)
{
    Guid guid;
    const auto read_storage = [&](CryptoObject& object, uint32_t new_id) {
        const ErrorCode result = object.init(requester, token, new_id, path, letter, auto_mount);
        guid = object.guid();
        return result;
    };
    ErrorCode result = take_in(kind, read_storage, [&](const CryptoObject& listed) {
        id = listed.id();
        Logger::instance().log_user(2401007, requester, L"Cryptoobject '%ls' has been added successfully", path.c_str());
    });
    if (result != Error::Success && result != Error::AlreadyExists)
        return result;
    MutexLock lock(m_lock);
    const ObjectPointer listed = find_by_guid(guid);
    lock.unlock();
    const bool is_elsewhere = listed && (listed->state() == CryptoObjectState_NoAccess || !listed->has_path(path));
    if (is_elsewhere && move(requester, token, listed->id(), path) == Error::Success) {
        id = listed->id();
        result = Error::Success;
    }
    return result == Error::Success ? save_imported() : result;
}

ErrorCode CryptoObjectManager::import_object(const UserToken& token, const CryptoObjectSettings& settings)
{
    MutexLock lock(m_lock);
    const ObjectPointer listed = find_by_guid(settings.guid);
    if (listed && listed->has_users(settings.owners))
        return Error::AlreadyExists;
    lock.unlock();
    const auto read_storage = [&](CryptoObject& object, uint32_t new_id) {
        if (!listed && is_on_server(settings.path))
            return object.import_unread(token, new_id, settings);
        // An object whose storage is away stays in the list.
        const ErrorCode result = object.import_params(token, new_id, settings);
        return object.state() == CryptoObjectState_Idle ? result : Error::Success;
    };
    return take_in(settings.kind, read_storage, [](const CryptoObject&) {});
}

ErrorCode CryptoObjectManager::save_imported()
{
    return save_and_tell();
}

template <class Read, class Listed>
ErrorCode CryptoObjectManager::take_in(CryptoObjectKind kind, Read read_storage, Listed on_listed)
{
    ObjectPointer object = m_factory(kind, &m_observer);
    if (!object)
        return Error::OutOfMemory;
    MutexLock lock(m_lock);
    const uint32_t new_id = next_id();
    lock.unlock(); // the path is a client's, and may lead to what never answers
    ErrorCode result = read_storage(*object, new_id);
    if (result != Error::Success)
        return result;
    lock.relock();
    const ObjectPointer listed = find_by_guid(object->guid());
    if (listed && !listed->has_users(object->users()) && !listed->is_same_storage(*object))
        return Error::AccessDenied;
    if (!listed && !std::ranges::all_of(object->users(), [this](const UserIdentity& user) { return has_room_for(user); }))
        return Error::TooMany;
    result = merge_or_insert(object);
    if (result == Error::Success)
        on_listed(*object);
    return result;
}

void CryptoObjectManager::remember_left(const CryptoObject& disk)
{
    CryptoObjectInfo info; // without a header when it has been away since the service runs
    CryptoObjectSettings settings, left;
    disk.get_info(English, info);
    disk.get_settings(settings);
    if (settings.kind != CryptoObjectKind::Disk || info.transform == Encrypted || settings.key_digest.empty())
        return;
    left.guid = settings.guid;
    left.kind = settings.kind;
    left.key_digest = settings.key_digest;
    m_left_disks.push_back(left);
    if (m_left_disks.size() > MostOfOneUser)
        m_left_disks.erase(m_left_disks.begin());
}

ErrorCode CryptoObjectManager::remove_from_list(const UserIdentity& requester, uint32_t id)
{
    ObjectPointer forgotten;
    ErrorCode result = with_settled(id, [&](CryptoObject& object) {
        if (object.remove_user(requester) != Error::Success)
            return Error::NotFound;
        if (!object.users().empty())
            return Error::Success;
        forgotten = take_out(id);
        remember_left(object);
        return Error::Success;
    });
    if (result == Error::Success)
        result = save_and_tell();
    if (!forgotten)
        return result;
    CryptoObjectSettings settings;
    forgotten->get_settings(settings);
    Logger::instance().log_user(2401015, requester, L"Cryptoobject '%ls' %c: removed from user's list.",
                                settings.path.c_str(), settings.letter ? settings.letter : ' ');
    forgotten->close_down(); // runs its script, which may ask the service something
    return result;
}

std::vector<CryptoObjectManager::ObjectPointer> CryptoObjectManager::objects() const
{
    const MutexLock lock(m_lock);
    return m_objects;
}

ErrorCode CryptoObjectManager::forget(const std::vector<ObjectPointer>& objects)
{
    MutexLock lock(m_lock);
    std::erase_if(m_objects, [&](const ObjectPointer& object) { return std::ranges::find(objects, object) != objects.end(); });
    lock.unlock();
    return save_and_tell();
}

bool CryptoObjectManager::may_use(const CryptoObject& object, const UserIdentity& requester,
                                  const Permissions& permissions)
{
    return permissions.test(Permissions::SeeAllObjects) || object.has_user(requester);
}

ErrorCode CryptoObjectManager::check_access(const UserIdentity& requester, const Permissions& permissions,
                                            uint32_t id) const
{
    return with_object(id, [&](CryptoObject& object) {
        return may_use(object, requester, permissions) ? Error::Success : Error::NotFound;
    });
}

bool CryptoObjectManager::may_protect(const UserIdentity& requester, uint32_t id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    return object && object->may_protect(requester);
}

bool CryptoObjectManager::is_opener(const UserIdentity& requester, uint32_t id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    return object && object->is_opener(requester);
}

ErrorCode CryptoObjectManager::check_key(uint32_t id, const KeyMaterial& key) const
{
    return with_object(id, [&](CryptoObject& object) { return object.check_key(key); });
}

bool CryptoObjectManager::believes_any_key(uint32_t id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    return object && object->is_half_converted() && !object->knows_key();
}

template <class Operation> ErrorCode CryptoObjectManager::with_object(uint32_t id, Operation operation) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    return object ? operation(*object) : Error::NotFound;
}

template <class Operation>
ErrorCode CryptoObjectManager::with_settled(uint32_t id, Operation operation)
{
    MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    if (object)
        let_update_end(lock, *object);
    if (!object || find(id) != object)
        return Error::NotFound;
    return operation(*object);
}

template <class Operation> ErrorCode CryptoObjectManager::with_storage(uint32_t id, Operation operation) const
{
    MutexLock lock(m_lock);
    const ObjectPointer object = find(id);
    lock.unlock();
    return object ? operation(*object) : Error::NotFound;
}

ErrorCode CryptoObjectManager::mount(const UserIdentity& requester, const UserToken& token, uint32_t id, char letter,
                                     const KeyMaterial& key, std::shared_ptr<Task>& task)
{
    return with_settled(id, [&](CryptoObject& object) {
        if (object.state() == CryptoObjectState_Closed)
            object.set_user_token(requester, token);
        return object.mount(requester, letter, key, task);
    });
}

ErrorCode CryptoObjectManager::unmount(const UserIdentity& requester, uint32_t id, bool force,
                                       std::shared_ptr<Task>& task)
{
    return with_settled(id, [&](CryptoObject& object) { return object.unmount(requester, force, task); });
}

ErrorCode CryptoObjectManager::remove(const UserIdentity& requester, uint32_t id, RemovalMethod method,
                                      uint32_t wipe_algorithm, std::shared_ptr<Task>& task)
{
    return with_settled(id, [&](CryptoObject& object) { return object.remove(requester, method, wipe_algorithm, task); });
}

ErrorCode CryptoObjectManager::unmount_all(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task)
{
    task = make_task<TaskUnmountAll>(requester, *this, force);
    return Error::Success;
}

ErrorCode CryptoObjectManager::set_auto_mount(uint32_t id, bool auto_mount)
{
    return save_after(with_settled(id, [&](CryptoObject& object) { return object.set_auto_mount(auto_mount); }));
}

ErrorCode CryptoObjectManager::set_scripts(const UserIdentity& requester, uint32_t id,
                                           const std::wstring& mount_script, const std::wstring& unmount_script)
{
    return save_after(with_settled(
        id, [&](CryptoObject& object) { return object.set_scripts(requester, mount_script, unmount_script); }));
}

ErrorCode CryptoObjectManager::set_location(uint32_t id, const std::wstring& path)
{
    MutexLock lock(m_lock);
    if (const ObjectPointer there = find_present_by_path(path))
        return there->has_id(id) ? Error::Success : Error::AlreadyExists;
    lock.unlock();
    return save_after(with_storage(id, [&](CryptoObject& object) { return object.set_location(path); }));
}

ErrorCode CryptoObjectManager::move(const UserIdentity& requester, const UserToken& token, uint32_t id,
                                    const std::wstring& path)
{
    MutexLock lock(m_lock);
    const bool is_known = find_present_by_path(path) != nullptr;
    lock.unlock();
    const auto look_there = [&](CryptoObject& object) {
        if (!object.has_lost_storage())
            return Error::Busy;
        const ObjectPointer found = make_unlisted(object.kind());
        const ErrorCode result = found->init(requester, token, 0, path, 0, false);
        if (result != Error::Success)
            return result;
        return found->has_guid(object.guid()) ? object.set_user_token(requester, token) : Error::OtherObject;
    };
    const ErrorCode result = is_known ? Error::Success : with_storage(id, look_there);
    return result == Error::Success ? set_location(id, path) : result;
}

ErrorCode CryptoObjectManager::set_key_containers(const UserToken& writer, uint32_t id,
                                                  const KeyContainerPassword& password,
                                                  const KeyContainerCertList& certificates)
{
    return with_storage(
        id, [&](CryptoObject& object) { return object.set_key_containers(writer, password, certificates); });
}

ErrorCode CryptoObjectManager::change_protection(const UserToken& writer, uint32_t id, const std::list<CertID>& kept,
                                                 const CertList& added, bool change_password,
                                                 const std::wstring& password)
{
    const CertStoreID computer(LocalMachineStore, L"MY");
    return with_storage(id, [&](CryptoObject& object) {
        return object.change_protection(writer, computer, kept, added, change_password, password);
    });
}

ErrorCode CryptoObjectManager::get_info(const UserIdentity& requester, const Permissions& permissions, uint32_t id,
                                        uint16_t language, CryptoObjectInfo& info) const
{
    return with_object(id, [&](CryptoObject& object) {
        if (!may_use(object, requester, permissions))
            return Error::NotFound;
        object.get_info(language, info);
        return Error::Success;
    });
}

ErrorCode CryptoObjectManager::get_info_by_letter(char letter, uint16_t language, CryptoObjectInfo& info) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find_if([letter](const CryptoObject& listed) {
        return listed.has_letter(letter) && listed.is_open();
    });
    if (!object)
        return Error::NotFound;
    object->get_info(language, info);
    info.state = CryptoObjectState_Opened;
    return Error::Success;
}

ErrorCode CryptoObjectManager::get_info_by_path(const std::wstring& path, uint16_t language,
                                                CryptoObjectInfo& info) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find_by_path(path);
    if (!object)
        return Error::NotFound;
    object->get_info(language, info);
    if (object->is_open())
        info.state = CryptoObjectState_Opened;
    return Error::Success;
}

void CryptoObjectManager::list(const UserIdentity& requester, const Permissions& permissions, uint16_t language,
                               uint32_t start, uint32_t count, std::vector<CryptoObjectInfo>& page,
                               uint32_t& total) const
{
    const MutexLock lock(m_lock);
    page.clear();
    total = 0;
    for (const ObjectPointer& object : m_objects) {
        if (!may_use(*object, requester, permissions))
            continue;
        if (total >= start && page.size() < count)
            object->get_info(language, page.emplace_back());
        ++total;
    }
}

ErrorCode CryptoObjectManager::get_cert_list(uint32_t id, std::list<CertEntry>& certificates) const
{
    return with_object(id, [&](CryptoObject& object) {
        certificates = object.get_cert_list();
        return Error::Success;
    });
}

ErrorCode CryptoObjectManager::get_master_cert_list(uint32_t id, std::vector<CertEntry>& certificates) const
{
    return with_object(id, [&](CryptoObject& object) {
        certificates = object.get_master_cert_list();
        return Error::Success;
    });
}

ErrorCode CryptoObjectManager::get_key_containers(uint32_t id, KeyContainerPassword* password,
                                                  KeyContainerCertList* certificates) const
{
    return with_storage(id, [&](CryptoObject& object) { return object.get_key_containers(password, certificates); });
}

ErrorCode CryptoObjectManager::find_id_by_path(const std::wstring& path, uint32_t& id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find_by_path(path);
    if (!object)
        return Error::NotFound;
    id = object->id();
    return Error::Success;
}

ErrorCode CryptoObjectManager::find_id_by_guid(const Guid& guid, uint32_t& id) const
{
    const MutexLock lock(m_lock);
    const ObjectPointer object = find_by_guid(guid);
    if (!object)
        return Error::NotFound;
    id = object->id();
    return Error::Success;
}

bool CryptoObjectManager::has_object_at(const std::wstring& path) const
{
    MutexLock lock(m_lock);
    return is_taken(lock, path);
}

bool CryptoObjectManager::has_auto_mount_objects() const
{
    const MutexLock lock(m_lock);
    return find_if([](const CryptoObject& object) { return object.has_auto_mount(); }) != nullptr;
}

bool CryptoObjectManager::other_user_logged_on(const CryptoObject& object, const UserIdentity& user,
                                               const IsLoggedOn& is_logged_on) const
{
    const UserList users = object.users();
    return std::any_of(users.begin(), users.end(), [&](const UserIdentity& other) {
        return !(other == user) && is_logged_on(other);
    });
}

void CryptoObjectManager::let_update_end(MutexLock& lock, const CryptoObject& object)
{
    while (object.state() == CryptoObjectState_Updating) {
        lock.unlock();
        object.wait_while_updating();
        lock.relock();
    }
}

std::vector<CryptoObjectManager::ObjectPointer> CryptoObjectManager::last_opened_first() const
{
    std::vector<ObjectPointer> objects = m_objects;
    std::ranges::stable_sort(objects, std::greater(), [](const ObjectPointer& object) { return object->opening(); });
    return objects;
}

template <class Work> void CryptoObjectManager::for_each_settled(MutexLock& lock, Work work, bool only_open)
{
    std::vector<ObjectPointer> objects = last_opened_first();
    std::stable_partition(objects.begin(), objects.end(),
                          [](const ObjectPointer& object) { return object->state() != CryptoObjectState_Updating; });
    for (const ObjectPointer& object : objects) {
        if (only_open && !object->is_open())
            continue; // its storage may never answer
        let_update_end(lock, *object);
        work(*object);
    }
}

void CryptoObjectManager::give_user_token(const UserIdentity& user, const UserToken& token,
                                          const IsLoggedOn& is_logged_on, std::list<std::shared_ptr<Task>>& updates)
{
    const MutexLock lock(m_lock);
    // An update that is going on looks again by itself: a logon does not wait for a server that does not answer.
    for (const auto& [object, old_token] : objects_only_for(user, is_logged_on)) {
        std::shared_ptr<Task> update;
        if (object->set_user_token(user, token) == Error::Success && object->state() == CryptoObjectState_NoAccess
            && object->update(update) == Error::Success)
            updates.push_back(std::move(update));
    }
}

ErrorCode CryptoObjectManager::unmount_mounted(const UserIdentity& requester, bool force, const Chosen& is_chosen)
{
    ErrorCode first_failure = Error::Success;
    MutexLock lock(m_lock);
    for_each_settled(lock, [&](CryptoObject& object) {
        std::shared_ptr<Task> task;
        if (!is_chosen(object) || object.unmount(requester, force, task) != Error::Success)
            return;
        lock.unlock();
        const ErrorCode result = run_to_end(*task);
        lock.relock();
        if (first_failure == Error::Success)
            first_failure = result;
    }, true);
    return first_failure;
}

CryptoObjectManager::ObjectsOfUser CryptoObjectManager::objects_only_for(const UserIdentity& user,
                                                                      const IsLoggedOn& is_logged_on) const
{
    const MutexLock lock(m_lock);
    ObjectsOfUser objects;
    for (const ObjectPointer& object : m_objects)
        if (object->has_user(user) && !other_user_logged_on(*object, user, is_logged_on))
            objects.emplace_back(object, object->token());
    return objects;
}

void CryptoObjectManager::close_left_objects(const UserIdentity& user, const ObjectsOfUser& objects)
{
    // Whoever is back has brought another token, and may have opened the object again.
    const auto is_left = [&](const CryptoObject& object) {
        return std::ranges::any_of(objects, [&](const ObjectsOfUser::value_type& left) {
            return left.first.get() == &object && left.second == object.token();
        });
    };
    unmount_mounted(user, true, is_left);
    UserToken service;
    if (service.open_current() != Error::Success)
        service.close();
    MutexLock lock(m_lock);
    for_each_settled(lock, [&](CryptoObject& object) {
        if (!is_left(object))
            return;
        object.close_at_once(user); // what was just being opened, or could not be closed
        object.set_user_token(user, service);
    });
}

ErrorCode CryptoObjectManager::ObserverInterface::on_create_begins(uint32_t)
{
    const ErrorCode result = m_manager.save();
    const MutexLock lock(m_manager.m_lock);
    return result == Error::InputOutput && m_manager.m_list_was_read ? Error::NoSpace : result;
}

void CryptoObjectManager::ObserverInterface::on_create_finished(uint32_t id, ErrorCode result)
{
    if (result == Error::Success)
        m_manager.save_and_tell();
    else if (const ObjectPointer failed = m_manager.take_out(id); failed && m_manager.save() == Error::Success)
        WorkJournal::end(failed->guid(), UnfinishedWork::Creating);
}

void CryptoObjectManager::ObserverInterface::on_mount_finished(uint32_t, ErrorCode result)
{
    m_manager.save_after(result);
}

void CryptoObjectManager::ObserverInterface::on_unmount_finished(uint32_t, ErrorCode result)
{
    m_manager.save_after(result);
}

void CryptoObjectManager::ObserverInterface::on_remove_finished(uint32_t id, ErrorCode result)
{
    if (result != Error::Success)
        return;
    const ObjectPointer removed = m_manager.take_out(id);
    // Until the list is without the object, a service that follows has to know that it is gone.
    if (m_manager.save_and_tell() == Error::Success && removed)
        WorkJournal::end(removed->guid(), UnfinishedWork::Removing);
}

void CryptoObjectManager::UpdateInterface::collect_update_tasks(std::list<std::shared_ptr<Task>>& tasks)
{
    const MutexLock lock(m_manager.m_lock);
    for (const ObjectPointer& object : m_manager.m_objects) {
        std::shared_ptr<Task> task;
        if (object->update(task) == Error::Success)
            tasks.push_back(std::move(task));
    }
}
