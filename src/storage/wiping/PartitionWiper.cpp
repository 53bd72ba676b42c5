#include "storage/wiping/PartitionWiper.h"

#include "common/system/StaysAwake.h"
#include "storage/wiping/PartitionWipeBackend.h"

namespace {

constexpr uint64_t HeaderSize = 32768; // at the volume's end

}

ErrorCode PartitionWiper::wipe(const std::wstring& device, TaskController* controller) const
{
    const StaysAwake awake;
    PartitionWipeBackend volume(device);
    ErrorCode result = volume.open();
    uint64_t length = 0;
    if (result == Error::Success)
        result = volume.length(length);
    if (result != Error::Success)
        return result;
    if (length < HeaderSize)
        return Error::Failure;
    if (controller)
        controller->begin_stage(length, {});
    // The header is gone for good before the long rest begins.
    result = m_algorithm.wipe(volume, length - HeaderSize, HeaderSize, controller);
    if (result == Error::Success)
        result = volume.flush();
    if (result == Error::Success)
        result = m_algorithm.wipe(volume, 0, length - HeaderSize, controller);
    return result == Error::Success ? volume.flush() : result;
}
