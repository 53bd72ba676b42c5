#include "service/redbutton/RedButtonObjects.h"

#include "common/threads/Mutex.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/StorageTurns.h"
#include "service/objects/rights/ObjectRights.h"
#include "service/objects/rights/RedButtonUser.h"
#include "service/redbutton/ListedPaths.h"
#include "storage/volumes/MountPoints.h"

#include <algorithm>
#include <map>
#include <set>

namespace {

using ObjectPointer = std::shared_ptr<CryptoObject>;

// What a press destroys, and what there is left to wipe of it.
class Destruction {
public:
    explicit Destruction(const RedButtonPress& press) : m_press(press), m_service(UserIdentity::of_service()) {}

    void run(const std::vector<ObjectPointer>& objects)
    {
        const auto destroy = [this](CryptoObject& object) { destroy_key(object); };
        const auto destroy_what_was_being_written = [&](CryptoObject& object) {
            if (!ObjectRights::may_be_lost(object, m_press))
                return;
            object.end_header_changes();
            destroy(object);
        };
        take_turns(objects, {destroy, destroy_what_was_being_written});
    }

    bool is_kept(const ObjectPointer& object) const
    {
        return !ObjectRights::may_be_lost(*object, m_press) || m_refused.contains(object.get());
    }

    std::vector<WipeTarget> targets() const
    {
        std::vector<WipeTarget> targets;
        for (const auto& [object, target] : m_found)
            targets.push_back(target);
        return targets;
    }

private:
    void destroy_key(CryptoObject& object)
    {
        if (!ObjectRights::may_be_lost(object, m_press))
            return object.close_at_once(m_service);
        // Nobody has a file destroyed that only another of its users could write.
        const bool is_for_others = m_press.presser.may_use_everything;
        const std::shared_ptr<const UserToken> user = object.people().served_token();
        ErrorCode result = object.destroy_key(m_service, is_for_others ? *user : m_press.token);
        // That user may not reach or write the file, perhaps on purpose. The presser then takes the key alone: until the file's
        // turn to be wiped comes somebody may have its path lead to others' files.
        const bool is_out_of_reach = result == Error::NotFound || result == Error::AccessDenied;
        const bool is_tried_again =
            is_for_others && is_out_of_reach && ObjectRights::may_administrator_take_key(object, m_press.presser.identity);
        if (is_tried_again) {
            const ErrorCode own_result = object.destroy_key(m_service, m_press.token);
            if (own_result != Error::NotFound)
                result = own_result;
        }
        const MutexLock change(m_lock);
        m_refused.erase(&object);
        if (result == Error::AccessDenied || result == Error::Busy) // it would leave the list with its key
            m_refused.insert(&object);
        else if (result == Error::Success && object.kind() == CryptoObjectKind::Disk)
            m_found[&object] = partition_target(object);
        else if (result == Error::Success && !is_tried_again)
            m_found[&object] = {.path = object.path(),
                                .owner = is_for_others ? user : std::make_shared<const UserToken>(m_press.token),
                                .without_links = path_to_destroy};
    }

    static WipeTarget partition_target(const CryptoObject& object)
    {
        WipeTarget target{object.path(), WipeTarget::Partition};
        get_volume_guid_path(target.path, target.volume);
        return target;
    }

    const RedButtonPress& m_press;
    const UserIdentity m_service;
    const Mutex m_lock; // guards what follows
    std::map<const CryptoObject*, WipeTarget> m_found;
    std::set<const CryptoObject*> m_refused;
};

}

std::vector<WipeTarget> close_or_destroy_objects(uint8_t options, const RedButtonPress& press, CryptoObjectManager& disks,
                                                 CryptoObjectManager& containers)
{
    const bool destroys = options & RedButtonCryptoObjectsConfig::DestroyAll;
    if (!destroys && !(options & RedButtonCryptoObjectsConfig::CloseAll))
        return {};
    std::vector<ObjectPointer> objects = containers.objects();
    std::ranges::copy(disks.objects(), std::back_inserter(objects));
    // Without its object a half-converted system partition could never be decrypted.
    std::erase_if(objects, [](const ObjectPointer& object) { return object->kind() == CryptoObjectKind::SystemDisk; });

    Destruction destruction(press);
    if (destroys) {
        destruction.run(objects);
        std::erase_if(objects, [&](const ObjectPointer& object) { return destruction.is_kept(object); });
    } else {
        take_turns(objects, {[system = UserIdentity::of_service()](CryptoObject& object) { object.close_at_once(system); }});
        objects.clear();
    }
    containers.forget(objects);
    disks.forget(objects);
    return destruction.targets();
}
