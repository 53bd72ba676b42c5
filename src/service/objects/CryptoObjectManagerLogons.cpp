// What becomes of the encrypted objects when users come and go, and when the service ends.
#include "common/paths/Paths.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/tasks/TaskUnmountAll.h"

#include <cwctype>
#include <stdexcept>
#include <windows.h>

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

bool is_open_on(const CryptoObject& inner, const CryptoObject& outer)
{
    const std::wstring drive = drive_of_path(inner.path());
    return inner.has_volume() && !drive.empty() && outer.has_letter(static_cast<char>(std::towupper(drive[0])));
}

// The chosen ones as they are closed. What is being updated may never answer: it comes last, but for the drives on which it lies.
std::vector<ObjectList::Pointer> in_turn(const ObjectList& list, const std::function<bool(const CryptoObject&)>& is_chosen)
{
    std::vector<ObjectList::Pointer> objects, late;
    for (const ObjectList::Pointer& object : list.last_opened_first()) {
        if (!is_chosen(*object))
            continue;
        const auto lies_on_it = [&](const ObjectList::Pointer& inner) { return is_open_on(*inner, *object); };
        if (object->state() == CryptoObjectState_Updating || std::ranges::any_of(late, lies_on_it))
            late.push_back(object);
        else
            objects.push_back(object);
    }
    objects.insert(objects.end(), late.begin(), late.end());
    return objects;
}

}

bool CryptoObjectManager::let_update_end(MutexLock& lock, const CryptoObject& object)
{
    bool has_waited = false;
    for (; object.state() == CryptoObjectState_Updating; has_waited = true) {
        lock.unlock();
        object.wait_while(CryptoObjectState_Updating);
        lock.relock();
    }
    return has_waited;
}

template <class Work> void CryptoObjectManager::for_each_settled(MutexLock& lock, const Chosen& is_chosen, Work work, bool only_open)
{
    for (const ObjectPointer& object : in_turn(m_list, is_chosen)) {
        if (only_open && !object->has_volume())
            continue; // its storage may never answer
        let_update_end(lock, *object);
        work(*object);
    }
}

ErrorCode CryptoObjectManager::unmount_mounted(const UserIdentity& requester, bool force, const Chosen& is_chosen, bool at_logoff)
{
    ErrorCode first_failure = Error::Success;
    MutexLock lock(m_lock);
    for_each_settled(lock, is_chosen, [&](CryptoObject& object) {
        // Its file may lie on the drive of the next one.
        if (at_logoff && is_chosen(object) && object.state() == CryptoObjectState_Opening) {
            lock.unlock(); // the driver may wait for a server
            object.close_at_once(requester);
            lock.relock();
        }
        while (at_logoff && is_chosen(object) && object.state() == CryptoObjectState_Closing) {
            lock.unlock();
            object.wait_while(CryptoObjectState_Closing);
            lock.relock();
            let_update_end(lock, object);
        }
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

ErrorCode CryptoObjectManager::unmount_all(const UserIdentity& requester, bool force, std::shared_ptr<Task>& task)
{
    task = make_task<TaskUnmountAll>(requester, *this, force);
    return Error::Success;
}

void CryptoObjectManager::leave_scripts_after(std::chrono::milliseconds patience)
{
    LARGE_INTEGER due;
    due.QuadPart = -patience.count() * 10000; // from now on, in 100 ns
    SetWaitableTimer(m_enough_of_scripts.get(), &due, 0, nullptr, nullptr, FALSE);
}

void CryptoObjectManager::close_mounted()
{
    MutexLock lock(m_lock);
    const std::vector<ObjectPointer> objects = m_list.last_opened_first();
    lock.unlock();
    for (const ObjectPointer& object : objects) // what is just being opened or closed may lie on the drive of the next one
        if (object->state() == CryptoObjectState_Opening)
            object->close_at_once(UserIdentity::of_service()); // the others do not wait for its script
        else if (object->is_open() || object->has_volume())
            object->close_down();
    save(); // the shares of what was just unmounted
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

CryptoObjectManager::ObjectsOfUser CryptoObjectManager::objects_only_for(const UserIdentity& user,
                                                                      const IsLoggedOn& is_logged_on) const
{
    const MutexLock lock(m_lock);
    ObjectsOfUser objects;
    for (const ObjectPointer& object : m_list.objects()) {
        UserList users = object->people().users();
        const CryptoObjectState state = object->state();
        // Who sees all objects opens others' too.
        if (object->is_open() || state == CryptoObjectState_Opening || state == CryptoObjectState_Closing)
            users.add(object->people().opener());
        const bool is_anothers = std::ranges::any_of(
            users, [&](const UserIdentity& other) { return !(other == user) && is_logged_on(other); });
        if (!is_anothers && (users.contains(user) || users.contains_any_user()))
            objects.emplace_back(object, object->people().served_token());
    }
    return objects;
}

void CryptoObjectManager::close_left_objects(const UserIdentity& user, const ObjectsOfUser& objects)
{
    // Whoever is back has brought another token, and may have opened the object again.
    const auto is_left = [&](const CryptoObject& object) {
        return std::ranges::any_of(objects, [&](const ObjectsOfUser::value_type& left) {
            return left.first.get() == &object && left.second == object.people().served_token();
        });
    };
    unmount_mounted(user, true, is_left, true);
    UserToken service;
    if (service.open_current() != Error::Success)
        service.close();
    MutexLock lock(m_lock);
    for_each_settled(lock, is_left, [&](CryptoObject& object) {
        if (!is_left(object))
            return;
        object.close_at_once(user); // what was just being opened, or could not be closed
        object.set_user_token(user, service);
    });
}
