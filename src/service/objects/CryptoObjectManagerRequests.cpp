// What users ask of one encrypted object in the manager's list.
#include "common/files/SystemFile.h"
#include "common/paths/Paths.h"
#include "service/log/Logger.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/rights/ObjectRights.h"

#include <windows.h>

ErrorCode CryptoObjectManager::find_for(const Requester& requester, uint32_t id, ObjectPointer& object) const
{
    const MutexLock lock(m_lock);
    object = m_list.find(id);
    return object && ObjectRights(*object, requester).may_use() ? Error::Success : Error::NotFound;
}

template <class Operation>
ErrorCode CryptoObjectManager::with_settled(const Requester& requester, uint32_t id, Operation operation)
{
    MutexLock lock(m_lock);
    ObjectPointer object;
    do {
        const ErrorCode result = find_for(requester, id, object);
        if (result != Error::Success)
            return result;
    } while (let_update_end(lock, *object)); // by then it may be another's, or gone
    return operation(*object, ObjectRights(*object, requester));
}

ErrorCode CryptoObjectManager::find_for_protector(const Requester& requester, uint32_t id, ObjectPointer& object)
{
    return with_settled(requester, id, [&](CryptoObject& settled, const ObjectRights& rights) {
        object = settled.shared_from_this();
        return rights.may_change_protection() ? Error::Success : Error::AccessDenied;
    });
}

ErrorCode CryptoObjectManager::begin_mount(CryptoObject& object, const Requester& requester, char letter, const KeyMaterial& key,
                                           std::shared_ptr<Task>& task)
{
    if (object.state() == CryptoObjectState_Closed)
        object.set_user_token(requester.identity, requester.token);
    return object.mount(requester.identity, letter, key, task);
}

ErrorCode CryptoObjectManager::mount(const Requester& requester, uint32_t id, char letter, const KeyMaterial& key,
                                     std::shared_ptr<Task>& task)
{
    return with_settled(requester, id, [&](CryptoObject& object, const ObjectRights& rights) {
        return rights.may_open_first() ? begin_mount(object, requester, letter, key, task) : Error::AccessDenied;
    });
}

ErrorCode CryptoObjectManager::mount_by_computer_certs(const Requester& requester, uint32_t id, char letter,
                                                       std::shared_ptr<Task>& task)
{
    ObjectPointer object;
    KeyContainerCertList certificates;
    KeyMaterial key;
    ErrorCode result = find_for(requester, id, object);
    if (result == Error::Success)
        result = object->get_key_containers(nullptr, &certificates);
    if (result == Error::Success)
        result = m_keys.recover(certificates, key);
    if (result != Error::Success)
        return result;
    return with_settled(requester, id, [&](CryptoObject& settled, const ObjectRights&) { // the key is the object's own
        return begin_mount(settled, requester, letter, key, task);
    });
}

ErrorCode CryptoObjectManager::unmount(const Requester& requester, uint32_t id, bool force, std::shared_ptr<Task>& task)
{
    return with_settled(requester, id, [&](CryptoObject& object, const ObjectRights& rights) {
        return object.unmount(requester.identity, force && rights.may_force_closing(), task);
    });
}

ErrorCode CryptoObjectManager::remove(const Requester& requester, uint32_t id, RemovalMethod method, uint32_t wipe_algorithm,
                                      std::shared_ptr<Task>& task)
{
    return with_settled(requester, id, [&](CryptoObject& object, const ObjectRights& rights) {
        return rights.may_remove() ? object.remove(requester.identity, method, wipe_algorithm, task) : Error::AccessDenied;
    });
}

ErrorCode CryptoObjectManager::remove_from_list(const Requester& requester, uint32_t id)
{
    // No question: everybody takes out only an own entry, and where there is none nothing changes.
    ObjectPointer object;
    MutexLock lock(m_lock);
    do {
        object = m_list.find(id);
    } while (object && let_update_end(lock, *object));
    if (!object || object->remove_user(requester.identity) != Error::Success)
        return Error::NotFound;
    const bool is_forgotten = object->people().users().empty();
    if (is_forgotten) {
        m_list.take_out(id);
        m_list.remember_left(*object);
    }
    lock.unlock();
    const ErrorCode result = save_and_tell();
    if (!is_forgotten)
        return result;
    CryptoObjectSettings settings;
    object->get_settings(settings);
    Logger::instance().log_user(2401015, requester.identity, L"Cryptoobject '%ls' %c: removed from user's list.",
                                settings.path.c_str(), settings.letter ? settings.letter : ' ');
    object->close_down(); // runs its script, which may ask the service something
    return result;
}

ErrorCode CryptoObjectManager::set_auto_mount(const Requester& requester, uint32_t id, bool auto_mount)
{
    return save_after(with_settled(
        requester, id, [&](CryptoObject& object, const ObjectRights&) { return object.set_auto_mount(auto_mount); }));
}

ErrorCode CryptoObjectManager::set_scripts(const Requester& requester, uint32_t id, const std::wstring& mount_script,
                                           const std::wstring& unmount_script)
{
    ObjectPointer object;
    const ErrorCode result = find_for(requester, id, object);
    if (result != Error::Success)
        return result;
    const std::wstring file = object->kind() == CryptoObjectKind::Container ? object->path() : L"";
    if (!file.empty() && !ObjectRights::may_write_file(file, requester))
        return Error::AccessDenied;
    return save_after(with_settled(requester, id, [&](CryptoObject& settled, const ObjectRights&) {
        const bool was_moved = !file.empty() && settled.path() != file;
        return was_moved ? Error::Busy : settled.set_scripts(requester.identity, mount_script, unmount_script);
    }));
}

ErrorCode CryptoObjectManager::set_location(uint32_t id, const std::wstring& path)
{
    MutexLock lock(m_lock);
    if (const ObjectPointer there = m_list.find_present_by_path(path))
        return there->has_id(id) ? Error::Success : Error::AlreadyExists;
    const ObjectPointer object = m_list.find(id);
    lock.unlock(); // the path may lead to what never answers
    return object ? save_after(object->set_location(path)) : Error::NotFound;
}

bool CryptoObjectManager::is_in_its_place(const CryptoObject& object) const
{
    const std::wstring path = object.path();
    if (is_on_server(path)) // which may be anybody's, and is not shown the computer's own account
        return false;
    ObjectPointer found;
    const ErrorCode result = read_storage({UserIdentity::of_service(), UserToken()}, object.kind(), path, found);
    // Whoever can read a file can keep all others from it, or from all but its first bytes.
    if (result == Error::AccessDenied || result == Error::MalformedData)
        return path_exists(path);
    return result == Error::Success && found->has_guid(object.guid());
}

ErrorCode CryptoObjectManager::move(const Requester& requester, uint32_t id, const std::wstring& path)
{
    ObjectPointer object, found;
    ErrorCode result = find_for(requester, id, object);
    if (result != Error::Success)
        return result;
    MutexLock lock(m_lock);
    const bool is_known = m_list.find_present_by_path(path) != nullptr;
    lock.unlock();
    if (is_known)
        return set_location(id, path);
    const bool is_elsewhere = CompareStringOrdinal(path.c_str(), -1, object->path().c_str(), -1, TRUE) != CSTR_EQUAL;
    if (is_elsewhere && is_in_its_place(*object))
        return Error::Busy;
    result = object->has_lost_storage() ? read_storage(requester, object->kind(), path, found) : Error::Busy;
    if (result == Error::Success)
        result = found->has_guid(object->guid()) ? object->set_user_token(requester.identity, requester.token) : Error::OtherObject;
    return result == Error::Success ? set_location(id, path) : result;
}

ErrorCode CryptoObjectManager::set_key_containers(const Requester& requester, uint32_t id, const KeyContainerPassword& password,
                                                  const KeyContainerCertList& certificates)
{
    ObjectPointer object;
    const ErrorCode result = find_for_protector(requester, id, object);
    if (result != Error::Success)
        return result;
    return object->set_key_containers(ObjectRights::writer(object->kind(), requester), password, certificates);
}

ErrorCode CryptoObjectManager::change_protection(const Requester& requester, uint32_t id, const std::list<CertID>& kept,
                                                 const CertList& added, bool change_password, const std::wstring& password)
{
    ObjectPointer object;
    const ErrorCode result = find_for_protector(requester, id, object);
    if (result != Error::Success)
        return result;
    const CertStoreID computer(LocalMachineStore, L"MY");
    return object->change_protection(ObjectRights::writer(object->kind(), requester), computer, kept, added, change_password, password);
}

ErrorCode CryptoObjectManager::reprotect(const Requester& requester, uint32_t id, const ProtectionChange& change)
{
    ObjectPointer object;
    KeyContainerPassword password;
    KeyContainerCertList certificates;
    ErrorCode result = find_for_protector(requester, id, object);
    if (result == Error::Success && object->state() != CryptoObjectState_Closed)
        result = Error::Busy;
    if (result == Error::Success)
        result = object->get_key_containers(&password, &certificates);
    if (result == Error::Success)
        result = change(*object, password, certificates);
    if (result != Error::Success)
        return result;
    return object->set_key_containers(ObjectRights::writer(object->kind(), requester), password, certificates);
}
