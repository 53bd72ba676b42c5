#include "storage/wiping/FileWiper.h"

#include "storage/wiping/FileWipeBackend.h"

namespace {

// A container's header: without it the rest is lost already, should the wipe be cut short.
constexpr int64_t HeadSize = 32768;

}

ErrorCode destroy_file(FileWipeBackend& file, bool is_patient, const std::function<ErrorCode()>& overwrite)
{
    ErrorCode result = is_patient ? file.open_patiently() : file.open();
    if (result != Error::Success)
        return result;
    result = overwrite();
    const bool is_useless = result == Error::Cancelled && file.is_damaged();
    if (result != Error::Success && !is_useless) {
        file.close();
        return result;
    }
    const ErrorCode removed = file.remove();
    return is_useless ? result : removed;
}

ErrorCode FileWiper::wipe(const std::wstring& path, TaskController* controller) const
{
    if (controller && controller->is_cancelled())
        return Error::Cancelled;
    FileWipeBackend file(path, m_place);
    return destroy_file(file, true, [&] {
        ErrorCode result = m_check ? m_check(file.handle()) : ErrorCode(Error::Success);
        if (result != Error::Success)
            return result;
        if (!m_place.empty() && file.may_be_anybodys())
            return ErrorCode(Error::Success); // only this name goes
        uint64_t size = 0;
        result = file.size(size);
        if (result != Error::Success)
            return result;
        if (controller)
            controller->begin_stage(size, {});
        // A shorter file grows, so that its length is lost as well; on a full disk it keeps it.
        const int64_t length = size;
        const int64_t head = length >= HeadSize || file.extend(HeadSize) == Error::Success ? HeadSize : length;
        result = m_algorithm.wipe(file, 0, head, controller);
        return result == Error::Success ? m_algorithm.wipe(file, head, length - head, controller) : result;
    });
}
