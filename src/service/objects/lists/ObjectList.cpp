#include "service/objects/lists/ObjectList.h"

#include "common/settings/ProductInfo.h"

#include <functional>

namespace {

// Not before it is being made, nor after that failed.
bool is_stored(const CryptoObject& object)
{
    return object.state() == CryptoObjectState_Creating ? object.is_being_filled() : object.state() != CryptoObjectState_Idle;
}

}

std::vector<ObjectList::Pointer> ObjectList::last_opened_first() const
{
    std::vector<Pointer> objects = m_objects;
    std::ranges::stable_sort(objects, std::greater(), [](const Pointer& object) { return object->opening(); });
    return objects;
}

ObjectList::Pointer ObjectList::find(uint32_t id) const
{
    return find_if([id](const CryptoObject& object) { return object.has_id(id); });
}

ObjectList::Pointer ObjectList::find_by_guid(const Guid& guid) const
{
    return find_if([&guid](const CryptoObject& object) { return object.has_guid(guid); });
}

ObjectList::Pointer ObjectList::find_by_path(const std::wstring& path) const
{
    const Pointer present = find_present_by_path(path);
    return present ? present : find_if([&path](const CryptoObject& object) { return object.has_path(path); });
}

ObjectList::Pointer ObjectList::find_present_by_path(const std::wstring& path) const
{
    return find_if([&path](const CryptoObject& object) {
        return object.state() != CryptoObjectState_NoAccess && object.has_path(path);
    });
}

uint32_t ObjectList::next_id()
{
    while (find(m_next_id))
        ++m_next_id;
    return m_next_id++;
}

bool ObjectList::has_room_for(const UserIdentity& user) const
{
    // What is everybody's takes nobody's room, but has a share of its own.
    const auto is_own = [&user](const Pointer& object) { return object->people().users().contains(user); };
    return static_cast<size_t>(std::ranges::count_if(m_objects, is_own)) < MostOfOneUser;
}

bool ObjectList::has_room_for(const UserList& users) const
{
    return std::ranges::all_of(users, [this](const UserIdentity& user) { return has_room_for(user); });
}

ErrorCode ObjectList::insert(const Pointer& object)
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

ErrorCode ObjectList::merge_or_insert(Pointer& object)
{
    const Pointer same = find_by_guid(object->guid());
    if (!same)
        return insert(object);
    const UserList users = object->people().users();
    object = same;
    if (same->add_users(users) == Error::Success)
        return Error::Success;
    return same->people().has_users(users) ? Error::AlreadyExists : Error::Busy;
}

ObjectList::Pointer ObjectList::take_out(uint32_t id)
{
    const Pointer object = find(id);
    std::erase(m_objects, object);
    return object;
}

void ObjectList::take_out(const std::vector<Pointer>& objects)
{
    std::erase_if(m_objects, [&](const Pointer& object) { return std::ranges::find(objects, object) != objects.end(); });
}

void ObjectList::remember_left(const CryptoObject& disk)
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

std::vector<CryptoObjectSettings> ObjectList::settings() const
{
    std::vector<CryptoObjectSettings> settings;
    for (const Pointer& object : m_objects)
        if (is_stored(*object))
            object->get_settings(settings.emplace_back());
    std::ranges::copy(m_left_disks, std::back_inserter(settings));
    return settings;
}

bool ObjectList::take_left(const CryptoObjectSettings& stored)
{
    if (!stored.owners.empty() || stored.key_digest.empty())
        return false;
    m_left_disks.push_back(stored);
    return true;
}
