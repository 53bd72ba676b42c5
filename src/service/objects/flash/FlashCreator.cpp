#include "service/objects/flash/FlashCreator.h"

#include "service/objects/rights/ObjectRights.h"
#include "service/objects/flash/TaskCreateFlash.h"

ErrorCode FlashCreator::create(const Requester& requester, const FlashCreateParams& params, std::shared_ptr<Task>& task) const
{
    if (!ObjectRights::may_make_flash(requester))
        return Error::AccessDenied;
    if (!TaskCreateFlash::has_launcher())
        return Error::NoStickLauncher;
    try {
        task = make_task<TaskCreateFlash>(requester.identity, requester.token, params, m_keys);
        return Error::Success;
    } catch (const std::exception&) {
        return Error::OutOfMemory;
    }
}
