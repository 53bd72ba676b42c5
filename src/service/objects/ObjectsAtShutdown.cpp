#include "service/objects/ObjectsAtShutdown.h"

#include "service/objects/CryptoObjectManager.h"
#include "service/objects/StorageTurns.h"

#include <algorithm>
#include <future>

void close_for_shutdown(CryptoObjectManager& containers, CryptoObjectManager& disks, std::chrono::milliseconds patience)
{
    const std::future<void> closing = std::async(std::launch::async, [&] {
        containers.close_mounted(); // first: their files may lie on an encrypted disk
        disks.close_mounted();
    });
    if (closing.wait_for(patience) == std::future_status::ready)
        return;
    std::vector<std::shared_ptr<CryptoObject>> objects = containers.objects();
    std::ranges::copy(disks.objects(), std::back_inserter(objects));
    take_turns(objects, {[](CryptoObject& object) { object.close_at_once(UserIdentity::of_service()); }});
}
