#include "service/objects/ObjectsAtShutdown.h"

#include "service/objects/CryptoObjectManager.h"
#include "service/objects/StorageTurns.h"

#include <algorithm>
#include <future>

void close_for_shutdown(CryptoObjectManager& containers, CryptoObjectManager& disks, std::chrono::milliseconds patience)
{
    containers.leave_scripts_after(patience);
    disks.leave_scripts_after(patience);
    const std::future<void> closing = std::async(std::launch::async, [&] {
        containers.close_mounted(); // first: their files may lie on an encrypted disk
        disks.close_mounted();
    });
    if (closing.wait_for(patience) == std::future_status::ready)
        return;
    std::vector<std::shared_ptr<CryptoObject>> objects = containers.objects();
    std::ranges::copy(disks.objects(), std::back_inserter(objects));
    const auto close = [&](CryptoObject& object) {
        const bool has_shares = object.has_volume();
        object.close_at_once(UserIdentity::of_service());
        if (has_shares) // Windows may end the service before the script ends
            (object.kind() == CryptoObjectKind::Container ? containers : disks).save();
    };
    take_turns(objects, {close});
}
