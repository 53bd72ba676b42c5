#include "storage/wiping/WipeThread.h"

#include "common/users/Impersonation.h"
#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/PartitionWiper.h"
#include "storage/wiping/TreeWiper.h"

#include <optional>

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
    for (const WipeTarget& target : m_targets) {
        try {
            if (algorithm && !m_controller.is_cancelled())
                wipe(target, *algorithm);
        } catch (const std::exception&) {
            // Short of memory, say: the next one may need less.
        }
    }
}

void WipeThread::wipe(const WipeTarget& target, const WipeAlgorithm& algorithm)
{
    if (target.is_safe && !target.is_safe(target.path))
        return;
    std::optional<Impersonation> owner;
    if (target.owner && *target.owner && owner.emplace(*target.owner).refused())
        return;
    switch (target.kind) {
    case WipeTarget::File:
        FileWipeBackend(target.path).make_writable();
        FileWiper(algorithm).wipe(target.path, &m_controller);
        break;
    case WipeTarget::Partition:
        PartitionWiper(algorithm).wipe(target.path, &m_controller);
        break;
    case WipeTarget::Tree:
        TreeWiper(algorithm).wipe(target.path, &m_controller, [](const std::wstring&, ErrorCode) { return true; });
        break;
    }
}
