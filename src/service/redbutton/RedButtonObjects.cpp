#include "service/redbutton/RedButtonObjects.h"

#include "common/paths/Paths.h"
#include "common/threads/Mutex.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/CryptoObjectManager.h"

#include <algorithm>
#include <future>
#include <map>
#include <system_error>

namespace {

using ObjectPointer = std::shared_ptr<CryptoObject>;

std::wstring path_of(const CryptoObject& object)
{
    CryptoObjectSettings settings;
    object.get_settings(settings);
    return settings.path;
}

// X:, \\server or a partition's device name.
std::wstring storage_of(const CryptoObject& object)
{
    const std::wstring path = path_of(object);
    if (object.kind() != CryptoObjectKind::Container)
        return path;
    const std::wstring drive = drive_of_path(path);
    return drive.empty() ? path.substr(0, path.find(L'\\', 2)) : drive;
}

// The objects of each storage, in the order in which their turns come.
class Storages {
public:
    explicit Storages(const std::vector<ObjectPointer>& objects)
    {
        for (const ObjectPointer& object : objects)
            if (object->is_mounted())
                m_drives[drive_of(*object)] = object;
        for (const ObjectPointer& object : objects)
            add(object);
        for (auto& [storage, turns] : m_storages)
            std::ranges::stable_sort(turns, {}, &Turn::order);
    }

    // On all storages at once, and on each of them one after another: every step for all objects before the next step.
    template <class... Steps> void for_each(Steps... steps) const
    {
        std::vector<std::future<void>> threads; // whose end their destructors wait for
        for (const auto& [storage, turns] : m_storages) {
            const auto run = [&turns = turns, steps...] { (take(steps, turns), ...); };
            try {
                threads.push_back(std::async(std::launch::async, run));
            } catch (const std::system_error&) {
                run(); // no thread is left
            }
        }
    }

private:
    struct Turn {
        ObjectPointer object;
        std::tuple<bool, int, int> order; // what is away last, the innermost first, then the key that is had most quickly
    };

    template <class Step> static void take(Step step, const std::vector<Turn>& turns)
    {
        for (const Turn& turn : turns) {
            try {
                step(*turn.object);
            } catch (const std::exception&) {
                // The next one may get through.
            }
        }
    }

    static std::wstring drive_of(const CryptoObject& object)
    {
        CryptoObjectSettings settings;
        object.get_settings(settings);
        return {static_cast<wchar_t>(settings.letter), L':'};
    }

    // What lies on another object's drive belongs to that one's storage.
    void add(const ObjectPointer& object)
    {
        std::wstring storage = storage_of(*object);
        int depth = 0;
        for (auto outer = m_drives.find(storage); outer != m_drives.end(); outer = m_drives.find(storage)) {
            storage = storage_of(*outer->second);
            if (++depth > 'Z' - 'A')
                break;
        }
        const bool is_away = object->state() == CryptoObjectState_NoAccess;
        const int delay = object->has_running_task() ? 2 : object->is_mounted();
        m_storages[storage].push_back({object, {is_away, -depth, delay}});
    }

    std::map<std::wstring, ObjectPointer> m_drives;
    std::map<std::wstring, std::vector<Turn>> m_storages;
};

// Answers what there was of them.
std::vector<WipeTarget> destroy_keys(const std::vector<ObjectPointer>& objects)
{
    const UserIdentity service = UserIdentity::of_service();
    const Storages storages(objects);
    const Mutex lock;
    std::map<const CryptoObject*, WipeTarget> found;
    const auto destroy_key = [&](CryptoObject& object) {
        if (!object.destroy_key(service))
            return;
        const bool is_file = object.kind() == CryptoObjectKind::Container;
        const MutexLock change(lock);
        // Its user may have a link among the file's folders lead elsewhere by now.
        found[&object] = is_file ? WipeTarget{path_of(object), WipeTarget::File, nullptr, object.token()}
                                 : WipeTarget{path_of(object), WipeTarget::Partition};
    };
    storages.for_each(destroy_key, [&](CryptoObject& object) {
        object.end_header_changes();
        destroy_key(object); // what was just being written
    });
    std::vector<WipeTarget> targets;
    for (const auto& [object, target] : found)
        targets.push_back(target);
    return targets;
}

}

std::vector<WipeTarget> close_or_destroy_objects(uint8_t options, CryptoObjectManager& disks, CryptoObjectManager& containers)
{
    const bool destroys = options & RedButtonCryptoObjectsConfig::DestroyAll;
    if (!destroys && !(options & RedButtonCryptoObjectsConfig::CloseAll))
        return {};
    std::vector<ObjectPointer> objects = containers.objects();
    std::ranges::copy(disks.objects(), std::back_inserter(objects));
    // Without its object a half-converted system partition could never be decrypted.
    std::erase_if(objects, [](const ObjectPointer& object) { return object->kind() == CryptoObjectKind::SystemDisk; });

    std::vector<WipeTarget> left;
    if (destroys)
        left = destroy_keys(objects);
    else
        Storages(objects).for_each([service = UserIdentity::of_service()](CryptoObject& object) { object.close_at_once(service); });
    for (CryptoObjectManager* manager : {&containers, &disks}) {
        if (destroys)
            manager->forget(objects);
        else
            manager->save();
    }
    return left;
}
