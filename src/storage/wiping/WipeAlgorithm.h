// WipeAlgorithm.h
// Overwrites data beyond recovery with the passes of a standard. It has no state: one object serves any
// number of wipes, and its names are in common/settings/WipeAlgorithmNames.h.
#pragma once

#include "common/threads/TaskController.h"
#include "storage/wiping/WipeBackend.h"

#include <memory>

// Stored in the settings and sent in requests.
enum class WipeAlgorithmId : uint32_t { GOST = 1, DoD = 2, NAVSO = 3 };

class WipeAlgorithm {
public:
    virtual ~WipeAlgorithm() = default;

    // Null for an unknown id, with `error` set to InvalidArgument; success leaves `error` as it is.
    static std::unique_ptr<WipeAlgorithm> create(WipeAlgorithmId id, ErrorCode& error);

    // Wipes `count` bytes from `offset` on, chunk by chunk. The controller, which may be null, can cancel
    // before each chunk and hears of it after its last pass.
    virtual ErrorCode wipe(WipeBackend& backend, int64_t offset, int64_t count, TaskController* controller) const = 0;
};
