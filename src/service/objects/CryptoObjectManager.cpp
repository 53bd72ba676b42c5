#include "service/objects/CryptoObjectManager.h"

#include "common/paths/Paths.h"
#include "service/log/Logger.h"
#include "service/objects/rights/ObjectRights.h"
#include "service/objects/lists/Recovery.h"
#include "storage/volumes/DriveLetters.h"

#include <stdexcept>
#include <windows.h>

CryptoObjectManager::CryptoObjectManager(Factory factory, const std::wstring& group_name, CryptoObject::KeyManagement& keys,
                                         uint32_t first_id)
    : m_factory(std::move(factory)), m_keys(keys), m_enough_of_scripts(CreateWaitableTimerW(nullptr, TRUE, nullptr)),
      m_list(first_id), m_file(group_name, [this] {
          const MutexLock lock(m_lock);
          return m_list.settings();
      })
{
}

CryptoObjectManager::~CryptoObjectManager()
{
    close_down();
}

void CryptoObjectManager::close_down()
{
    m_file.stop();
    // Ending tasks tell the manager and may change its list.
    MutexLock lock(m_lock);
    const std::vector<ObjectPointer> objects = m_list.last_opened_first();
    lock.unlock();
    for (const ObjectPointer& object : objects)
        object->close_down();
    save(); // the shares of what was just unmounted
    m_file.leave();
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
    load_list(token, list_path);
    if (!m_file.may_be_written())
        return Error::Success; // or every mounted object would be taken for a forgotten one
    const auto find_listed = [this](const Guid& guid) {
        const MutexLock lock(m_lock);
        return m_list.find_by_guid(guid);
    };
    CryptoObject::Recovery({[this](CryptoObjectKind kind) { return m_factory(kind, nullptr); }, find_listed,
                            [this](const ObjectPointer& object) { return forget({object}); }})
        .take_up_unfinished_work();
    return Error::Success;
}

void CryptoObjectManager::load_list(const UserToken& token, const std::wstring& path)
{
    const MutexLock lock(m_lock);
    std::vector<CryptoObjectSettings> stored;
    m_file.load(path, stored);
    const std::vector<UnfinishedWork> unfinished = WorkJournal::read();
    for (const CryptoObjectSettings& settings : stored) {
        if (m_list.take_left(settings))
            continue;
        ObjectPointer object = m_factory(settings.kind, &m_observer);
        if (!object)
            continue;
        // What a killed service was at has to be read now, all else on servers when its user logs on.
        const bool is_unfinished = std::ranges::find(unfinished, settings.guid, &UnfinishedWork::guid) != unfinished.end();
        if (is_unfinished || !is_on_server(settings.path))
            object->import_params(token, m_list.next_id(), settings);
        else
            object->import_unread(token, m_list.next_id(), settings);
        if (object->state() != CryptoObjectState_Idle) // else there is nothing left of it
            m_list.merge_or_insert(object);
    }
}

void CryptoObjectManager::find_system_disk(const UserToken& token)
{
    const MutexLock lock(m_lock);
    const auto is_system_disk = [](const CryptoObject& object) { return object.kind() == CryptoObjectKind::SystemDisk; };
    const ObjectPointer object = m_list.find_if(is_system_disk) ? nullptr : m_factory(CryptoObjectKind::SystemDisk, &m_observer);
    if (object && object->init({}, token, m_list.next_id(), L"", 0, false) == Error::Success)
        m_list.insert(object);
}

ErrorCode CryptoObjectManager::save_and_tell()
{
    const ErrorCode result = save();
    const MutexLock lock(m_lock);
    if (m_events) {
        ObjectListEvent event;
        event.count = m_list.objects().size();
        m_events->handle_event(event);
    }
    return result;
}

bool CryptoObjectManager::is_taken(MutexLock& lock, const std::wstring& path) const
{
    if (m_list.find_present_by_path(path))
        return true;
    const std::vector<ObjectPointer> objects = m_list.objects();
    lock.unlock();
    const bool is_there = std::any_of(objects.begin(), objects.end(), [&path](const ObjectPointer& object) {
        return object->has_path(path) && object->find_at(path) == Error::Success;
    });
    lock.relock();
    return is_there || m_list.find_present_by_path(path);
}

ErrorCode CryptoObjectManager::create(const Requester& requester, const CryptoObjectCreateParams& params, uint32_t& id,
                                      std::shared_ptr<Task>& task)
{
    if (!ObjectRights::may_make(params.kind, params.path, requester))
        return Error::AccessDenied;
    std::shared_ptr<Task> created; // its end may tell this manager: not with the lock held
    MutexLock lock(m_lock);
    // A second creation on a partition would replace the only header of what is encrypted there.
    if (params.kind != CryptoObjectKind::Container && is_taken(lock, params.path))
        return Error::AlreadyExists;
    // Nor do the filter driver and the backup of the boot sectors serve two drives.
    const auto is_system_disk = [](const CryptoObject& object) {
        return object.kind() == CryptoObjectKind::SystemDisk && object.state() != CryptoObjectState_NoAccess;
    };
    if (params.kind == CryptoObjectKind::SystemDisk && m_list.find_if(is_system_disk))
        return Error::AlreadyExists;
    if (!m_list.has_room_for(params.for_everybody ? UserIdentity::any_user() : requester.identity))
        return Error::TooMany;
    const ObjectPointer object = m_factory(params.kind, &m_observer);
    if (!object)
        return Error::OutOfMemory;
    id = m_list.next_id();
    ErrorCode result = object->create(requester.identity, requester.token, id, params, created);
    if (result == Error::Success)
        result = m_list.insert(object);
    if (result == Error::Success)
        task = std::move(created);
    return result;
}

ErrorCode CryptoObjectManager::add(const Requester& requester, CryptoObjectKind kind, const std::wstring& path, char letter,
                                   bool auto_mount, uint32_t& id)
{
    Guid guid;
    const auto read_storage = [&](CryptoObject& object, uint32_t new_id) {
        const ErrorCode result = object.init(requester.identity, requester.token, new_id, path, letter, auto_mount);
        guid = object.guid();
        return result;
    };
    ErrorCode result = take_in(kind, read_storage, [&](const CryptoObject& listed) {
        id = listed.id();
        Logger::instance().log_user(2401007, requester.identity, L"Cryptoobject '%ls' has been added successfully", path.c_str());
    });
    if (result != Error::Success && result != Error::AlreadyExists)
        return result;
    MutexLock lock(m_lock);
    const ObjectPointer listed = m_list.find_by_guid(guid);
    lock.unlock();
    const bool is_elsewhere = listed && (listed->state() == CryptoObjectState_NoAccess || !listed->has_path(path));
    // A stick may carry the GUID of the system partition, and whoever reads that one starts its conversion.
    if (is_elsewhere && listed->kind() == kind && move(requester, listed->id(), path) == Error::Success) {
        id = listed->id();
        result = Error::Success;
    }
    return result == Error::Success ? save_and_tell() : result;
}

ErrorCode CryptoObjectManager::add_arrived(const Requester& requester, const Guid& guid, const std::wstring& device, uint32_t& id)
{
    if (find_id_by_guid(guid, id) == Error::Success) {
        const ErrorCode moved = set_location(id, device);
        // Else only others have it in their lists, and this user could not open it.
        ObjectPointer own;
        if (moved != Error::Success || find_for(requester, id, own) == Error::Success)
            return moved;
    }
    return add(requester, CryptoObjectKind::Disk, device, last_free_drive_letter(requester.token), true, id);
}

ErrorCode CryptoObjectManager::import_object(const UserToken& token, const CryptoObjectSettings& settings)
{
    MutexLock lock(m_lock);
    const ObjectPointer listed = m_list.find_by_guid(settings.guid);
    if (listed && listed->people().has_users(settings.owners))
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

template <class Read, class Listed>
ErrorCode CryptoObjectManager::take_in(CryptoObjectKind kind, Read read_storage, Listed on_listed)
{
    ObjectPointer object = m_factory(kind, &m_observer);
    if (!object)
        return Error::OutOfMemory;
    MutexLock lock(m_lock);
    const uint32_t new_id = m_list.next_id();
    lock.unlock(); // the path is a client's, and may lead to what never answers
    ErrorCode result = read_storage(*object, new_id);
    if (result != Error::Success)
        return result;
    lock.relock();
    ObjectPointer listed;
    do {
        listed = m_list.find_by_guid(object->guid());
    } while (listed && let_update_end(lock, *listed));
    const UserList users = object->people().users();
    if (listed && !listed->people().has_users(users) && !listed->is_same_storage(*object))
        return Error::AccessDenied;
    if (!listed && !m_list.has_room_for(users))
        return Error::TooMany;
    result = m_list.merge_or_insert(object);
    if (result == Error::Success)
        on_listed(*object);
    return result;
}

std::vector<CryptoObjectManager::ObjectPointer> CryptoObjectManager::objects() const
{
    const MutexLock lock(m_lock);
    return m_list.objects();
}

ErrorCode CryptoObjectManager::forget(const std::vector<ObjectPointer>& objects)
{
    MutexLock lock(m_lock);
    m_list.take_out(objects);
    lock.unlock();
    return save_and_tell();
}

CryptoObjectManager::ObjectPointer CryptoObjectManager::take_out(uint32_t id)
{
    const MutexLock lock(m_lock);
    return m_list.take_out(id);
}

ErrorCode CryptoObjectManager::ObserverInterface::on_create_begins(uint32_t)
{
    const ErrorCode result = m_manager.save();
    return result == Error::InputOutput && m_manager.m_file.may_be_written() ? Error::NoSpace : result;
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
    for (const ObjectPointer& object : m_manager.m_list.objects()) {
        std::shared_ptr<Task> task;
        if (object->update(task) == Error::Success)
            tasks.push_back(std::move(task));
    }
}
