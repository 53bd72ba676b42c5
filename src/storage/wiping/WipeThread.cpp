#include "storage/wiping/WipeThread.h"

#include "common/paths/Paths.h"
#include "common/users/Impersonation.h"
#include "storage/volumes/MountPoints.h"
#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/PartitionWiper.h"
#include "storage/wiping/Place.h"
#include "storage/wiping/TreeWiper.h"

#include <optional>
#include <utility>

ErrorCode WipeThread::Unwatched::ask(const TaskQuestion&, int& answer)
{
    answer = TaskQuestion::Delete;
    return Error::Success;
}

void WipeThread::start()
{
    m_thread.start([this] { run(); });
}

void WipeThread::run()
{
    ErrorCode error = Error::Success;
    const auto algorithm = WipeAlgorithm::create(WipeAlgorithmId::GOST, error);
    if (!algorithm)
        return;
    std::vector<const WipeTarget*> targets, left;
    for (const WipeTarget& target : m_targets)
        targets.push_back(&target);
    for (const bool is_patient : {false, true}) {
        for (const WipeTarget* target : targets) {
            try {
                if (!m_controller.is_cancelled() && !wipe(*target, *algorithm, is_patient))
                    left.push_back(target);
            } catch (const std::exception&) {
                // Short of memory, say: the next one may need less.
            }
        }
        targets = std::exchange(left, {});
    }
}

bool WipeThread::wipe(const WipeTarget& target, const WipeAlgorithm& algorithm, bool is_patient)
{
    std::optional<Impersonation> owner;
    if (target.owner && *target.owner && owner.emplace(*target.owner).refused())
        return true;
    std::wstring path = target.path, place;
    if (target.without_links) {
        path = target.without_links(path);
        if (path.empty() || (!is_on_server(path) && !is_place_of_path(place = place_of(path), path)))
            return true;
    }
    bool is_gone = true;
    switch (target.kind) {
    case WipeTarget::File:
        FileWipeBackend(path).make_writable();
        FileWiper(algorithm, place).wipe(path, &m_controller);
        break;
    case WipeTarget::Partition: {
        std::wstring volume;
        get_volume_guid_path(path, volume);
        if (target.volume.empty() || volume == target.volume)
            PartitionWiper(algorithm).wipe(path, &m_controller);
        break;
    }
    case WipeTarget::Tree:
        TreeWiper(algorithm, is_patient, place).wipe(path, &m_controller, [&](const std::wstring&, ErrorCode) {
            is_gone = false;
            return true;
        });
        break;
    }
    return is_gone;
}
