// ObjectList.h
// The encrypted objects that a manager keeps, in the order of entry, which is the stored order. Ids hold while the service
// runs. The manager's lock guards all of it.
#pragma once

#include "service/objects/CryptoObject.h"

#include <algorithm>
#include <vector>

class ObjectList {
public:
    using Pointer = std::shared_ptr<CryptoObject>;

    static constexpr size_t MostObjects = 10000;
    static constexpr size_t MostOfOneUser = 1000; // so that nobody fills the list for all

    explicit ObjectList(uint32_t first_id) : m_next_id(first_id) {}

    const std::vector<Pointer>& objects() const { return m_objects; }
    // A container's file may lie in another one, which must be closed after it: what is still to be written to the inner
    // one would be lost.
    std::vector<Pointer> last_opened_first() const;

    // Null when there is none.
    template <class Test> Pointer find_if(Test test) const;
    Pointer find(uint32_t id) const;
    Pointer find_by_guid(const Guid& guid) const;
    Pointer find_by_path(const std::wstring& path) const; // the one whose storage is there, if any
    Pointer find_present_by_path(const std::wstring& path) const;

    uint32_t next_id();
    bool has_room_for(const UserIdentity& user) const;
    bool has_room_for(const UserList& users) const; // for each of them

    // TooMany, or AlreadyExists.
    ErrorCode insert(const Pointer& object);
    // Storage that is listed already gets the object's users instead; `object` is the listed one then. AlreadyExists when
    // they are all there, Busy when something is being done with it.
    ErrorCode merge_or_insert(Pointer& object);
    Pointer take_out(uint32_t id); // null when it was not there
    void take_out(const std::vector<Pointer>& objects);

    // A half converted disk that nobody has in the list any more: its key stays known.
    void remember_left(const CryptoObject& disk);

    // What is stored: the objects, but for those that are not made yet, and behind them the disks that were left, as entries
    // without a user.
    std::vector<CryptoObjectSettings> settings() const;
    bool take_left(const CryptoObjectSettings& stored); // false for the entry of an object

private:
    std::vector<Pointer> m_objects;
    std::vector<CryptoObjectSettings> m_left_disks;
    uint32_t m_next_id;
};

template <class Test> ObjectList::Pointer ObjectList::find_if(Test test) const
{
    const auto found = std::ranges::find_if(m_objects, [&test](const Pointer& object) { return test(*object); });
    return found == m_objects.end() ? nullptr : *found;
}
