#include "storage/wiping/FileWiper.h"

#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/RandomName.h"

#include <windows.h>

namespace {

// A container's header: without it the rest is lost already, should the wipe be cut short.
constexpr int64_t HeadSize = 32768;

}

ErrorCode FileWiper::wipe(const std::wstring& path, TaskController* controller) const
{
    if (controller && controller->is_cancelled())
        return Error::Cancelled;
    FileWipeBackend file(path);
    ErrorCode result = file.open_patiently();
    uint64_t size = 0;
    if (result == Error::Success)
        result = file.size(size);
    if (result != Error::Success)
        return result;
    if (controller)
        controller->begin_stage(size, {});

    // A shorter file grows, so that its length is lost as well; on a full disk it keeps it.
    const int64_t length = size;
    const int64_t head = length >= HeadSize || file.extend(HeadSize) == Error::Success ? HeadSize : length;
    result = m_algorithm.wipe(file, 0, head, controller);
    if (result == Error::Success)
        result = m_algorithm.wipe(file, head, length - head, controller);
    file.close();
    if (result == Error::Cancelled && file.is_damaged()) {
        delete_under_random_name(path); // nobody can use what is left of it
        return result;
    }
    return result == Error::Success ? delete_under_random_name(path) : result;
}
