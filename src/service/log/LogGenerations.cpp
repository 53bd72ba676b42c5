// LogGenerations.cpp
#include "service/log/LogGenerations.h"

#include "common/files/SystemFile.h"
#include "common/paths/Folders.h"

namespace {
constexpr uint64_t Megabyte = 1048576;

std::wstring generation(const std::wstring& path, uint32_t number)
{
    return path + L"." + std::to_wstring(number) + L".old";
}
}

ErrorCode put_damaged_log_aside(const std::wstring& path)
{
    const std::wstring aside = path + L".damaged";
    return MoveFileExW(path.c_str(), aside.c_str(), MOVEFILE_REPLACE_EXISTING) ? Error::Success : Error::Failure;
}

void LogGenerations::set_size_limit(uint32_t megabytes)
{
    m_limit = megabytes * Megabyte;
    m_next_try = 0;
}

ErrorCode LogGenerations::turn_over(const std::wstring& path, uint64_t size)
{
    // There already when an earlier turnover was cut short.
    const std::wstring aside = path + L".old";
    ErrorCode result = path_exists(aside) ? store_aside(path, aside) : Error::Success;
    if (result == Error::Success)
        result = move_file(path, aside);
    if (result != Error::Success) {
        postpone(size);
        return result;
    }
    m_next_try = 0;
    store_aside(path, aside); // what fails now is made good by the next turnover
    return Error::Success;
}

void LogGenerations::postpone(uint64_t size)
{
    m_next_try = size + Megabyte;
}

ErrorCode LogGenerations::store_aside(const std::wstring& path, const std::wstring& aside) const
{
    const ErrorCode result = free_newest(path);
    return result == Error::Success ? move_file(aside, generation(path, 0)) : result;
}

// Moves the files before the first gap up by one. Only when there is no gap the oldest one goes,
// so a turnover that was cut short and is done again drops nothing.
ErrorCode LogGenerations::free_newest(const std::wstring& path) const
{
    delete_file(path + L"." + std::to_wstring(m_count - 1)); // the oldest one's name without the extension

    uint32_t gap = 0;
    while (gap < m_count && path_exists(generation(path, gap)))
        ++gap;
    if (gap == m_count) {
        --gap;
        const ErrorCode result = delete_file(generation(path, gap));
        if (result != Error::Success)
            return result;
    }
    for (; gap > 0; --gap) {
        const ErrorCode result = move_file(generation(path, gap - 1), generation(path, gap));
        if (result != Error::Success)
            return result;
    }
    return Error::Success;
}
