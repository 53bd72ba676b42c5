#include "service/objects/flash/FlashCreator.h"

#include "service/objects/flash/TaskCreateFlash.h"

ErrorCode FlashCreator::create(const UserIdentity& requester, const UserToken& token, const FlashCreateParams& params,
                               std::shared_ptr<Task>& task) const
{
    if (!TaskCreateFlash::has_launcher())
        return Error::NoStickLauncher;
    try {
        task = make_task<TaskCreateFlash>(requester, token, params, m_keys);
        return Error::Success;
    } catch (const std::exception&) {
        return Error::OutOfMemory;
    }
}
