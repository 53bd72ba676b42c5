#include "service/objects/StorageTurns.h"

#include "common/paths/Paths.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <cwctype>
#include <future>
#include <map>
#include <system_error>

namespace {

using ObjectPointer = std::shared_ptr<CryptoObject>;

// X:, \\server or a partition's device name.
std::wstring storage_of(const CryptoObject& object)
{
    CryptoObjectSettings settings;
    object.get_settings(settings);
    const std::wstring& path = settings.path;
    if (object.kind() != CryptoObjectKind::Container)
        return path;
    std::wstring drive = drive_of_path(path);
    if (drive.empty())
        return path.substr(0, path.find(L'\\', 2));
    drive[0] = std::towupper(drive[0]);
    return drive;
}

// What lies on one storage, and what is done with each: every step for all objects before the next step.
class Turns {
public:
    struct Turn {
        ObjectPointer object;
        std::tuple<bool, int, int> order; // what is away last, the innermost first, then the key that is had most quickly
    };

    void add(Turn turn) { m_turns.push_back(std::move(turn)); }

    // Returns when every turn has ended.
    void take(const std::vector<ObjectStep>& steps)
    {
        std::ranges::stable_sort(m_turns, {}, &Turn::order);
        std::vector<std::future<void>> threads; // whose end their destructors wait for
        std::chrono::milliseconds patience = LongestTurn;
        size_t begun = 0;
        do {
            begun = m_next;
            try {
                threads.push_back(std::async(std::launch::async, [&] { take_next_ones(steps); }));
            } catch (const std::system_error&) {
                return take_next_ones(steps); // no thread is left
            }
            while (threads.back().wait_for(patience) != std::future_status::ready && m_next != begun)
                begun = m_next;
            patience = std::max(patience / 2, ShortestPatience); // somebody may have a thousand that do not answer
        } while (m_next < steps.size() * m_turns.size());
    }

private:
    static constexpr std::chrono::milliseconds LongestTurn{1000}, ShortestPatience{10};

    void take_next_ones(const std::vector<ObjectStep>& steps)
    {
        for (size_t next; (next = m_next++) < steps.size() * m_turns.size();) {
            try {
                steps[next / m_turns.size()](*m_turns[next % m_turns.size()].object);
            } catch (const std::exception&) {
                // The next one may get through.
            }
        }
    }

    std::vector<Turn> m_turns;
    std::atomic<size_t> m_next = 0; // of all turns with all steps
};

class Storages {
public:
    explicit Storages(const std::vector<ObjectPointer>& objects)
    {
        for (const ObjectPointer& object : objects)
            if (object->has_volume())
                m_drives[drive_of(*object)] = object;
        for (const ObjectPointer& object : objects)
            add(object);
    }

    // On all of them at once.
    void take_turns(const std::vector<ObjectStep>& steps)
    {
        std::vector<std::future<void>> threads;
        for (auto& [storage, turns] : m_storages) {
            try {
                threads.push_back(std::async(std::launch::async, [&turns = turns, &steps] { turns.take(steps); }));
            } catch (const std::system_error&) {
                turns.take(steps); // no thread is left
            }
        }
    }

private:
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
        m_storages[storage].add({object, {is_away, -depth, delay}});
    }

    std::map<std::wstring, ObjectPointer> m_drives;
    std::map<std::wstring, Turns> m_storages;
};

}

void take_turns(const std::vector<ObjectPointer>& objects, const std::vector<ObjectStep>& steps)
{
    Storages(objects).take_turns(steps);
}
