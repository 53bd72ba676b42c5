#include "storage/wiping/FileWipeBackend.h"

#include "common/files/OpenFile.h"
#include "common/files/Patiently.h"
#include "common/files/SystemOwnership.h"
#include "storage/wiping/Place.h"
#include "storage/wiping/RandomName.h"

#include <algorithm>
#include <windows.h>
#include <winioctl.h>

namespace {

bool has_attribute(const std::wstring& path, DWORD attribute)
{
    const DWORD attributes = GetFileAttributesW(path.c_str());
    return attributes != INVALID_FILE_ATTRIBUTES && (attributes & attribute);
}

}

ErrorCode FileWipeBackend::open()
{
    // Asked first: some file systems let an administrator write such a file but not delete it.
    if (has_attribute(m_path, FILE_ATTRIBUTE_READONLY))
        return Error::ReadOnlyFile;
    const auto open_for = [this](DWORD access) {
        // The right to delete is shared: Windows asks for it when another stream of the same file is opened.
        m_file = ScopedHandle(CreateFileW(m_path.c_str(), GENERIC_READ | GENERIC_WRITE | access, FILE_SHARE_DELETE, nullptr,
                                          OPEN_EXISTING, FILE_FLAG_WRITE_THROUGH, nullptr));
        return static_cast<bool>(m_file);
    };
    // Whoever may write a file but not delete it takes its content away, at least.
    if (open_for(DELETE) || (GetLastError() == ERROR_ACCESS_DENIED && open_for(0))) {
        if (m_place.empty() || is_same_or_below(place_of(m_file), m_place))
            return Error::Success;
        close();
        return Error::NotFound;
    }
    switch (GetLastError()) {
    case ERROR_ACCESS_DENIED: return Error::AccessDenied;
    case ERROR_SHARING_VIOLATION: return Error::Busy;
    default: return Error::Failure;
    }
}

ErrorCode FileWipeBackend::open_patiently()
{
    ErrorCode result = Error::Busy;
    within_a_second([&] {
        result = open();
        return result != Error::Busy;
    });
    return result;
}

bool FileWipeBackend::may_be_anybodys() const
{
    BY_HANDLE_FILE_INFORMATION information{};
    return GetFileInformationByHandle(m_file.get(), &information) && information.nNumberOfLinks > 1 && acts_for_itself();
}

ErrorCode FileWipeBackend::remove()
{
    ErrorCode result = rename_to_random_name(m_file, m_path);
    if (result == Error::Success && !delete_open_file(m_file.get()))
        result = Error::Failure;
    close();
    return result;
}

ErrorCode FileWipeBackend::size(uint64_t& bytes) const
{
    LARGE_INTEGER length;
    if (m_file && GetFileSizeEx(m_file.get(), &length)) {
        bytes = uint64_t(length.QuadPart);
        return Error::Success;
    }
    WIN32_FILE_ATTRIBUTE_DATA data{};
    if (!GetFileAttributesExW(m_path.c_str(), GetFileExInfoStandard, &data))
        return Error::InputOutput;
    bytes = static_cast<uint64_t>(data.nFileSizeHigh) << 32 | data.nFileSizeLow;
    return Error::Success;
}

std::vector<FileWipeBackend::Part> FileWipeBackend::stored_parts(uint64_t bytes) const
{
    const std::vector<Part> all{{0, bytes}};
    if (!has_attribute(m_path, FILE_ATTRIBUTE_SPARSE_FILE))
        return all;
    std::vector<Part> parts;
    for (uint64_t offset = 0; offset < bytes;) {
        FILE_ALLOCATED_RANGE_BUFFER asked{}, found[64];
        asked.FileOffset.QuadPart = int64_t(offset);
        asked.Length.QuadPart = int64_t(bytes - offset);
        DWORD size = 0;
        const bool is_last = DeviceIoControl(m_file.get(), FSCTL_QUERY_ALLOCATED_RANGES, &asked, sizeof asked, found, sizeof found,
                                             &size, nullptr);
        if (!is_last && (GetLastError() != ERROR_MORE_DATA || size < sizeof *found))
            return all;
        for (size_t i = 0; i < size / sizeof *found; ++i) {
            const auto begin = uint64_t(found[i].FileOffset.QuadPart);
            offset = std::min(begin + uint64_t(found[i].Length.QuadPart), bytes);
            parts.push_back({begin, offset - begin});
        }
        if (is_last)
            break;
    }
    return parts;
}

ErrorCode FileWipeBackend::extend(int64_t bytes)
{
    const ErrorCode result = seek(bytes);
    if (result != Error::Success)
        return result;
    return SetEndOfFile(m_file.get()) ? Error::Success : Error::InputOutput;
}

void FileWipeBackend::make_writable()
{
    SetFileAttributesW(m_path.c_str(), FILE_ATTRIBUTE_NORMAL);
}

ErrorCode FileWipeBackend::write(const void* data, int64_t size)
{
    m_damaged = true;
    DWORD count = 0;
    if (!WriteFile(m_file.get(), data, size, &count, nullptr))
        return GetLastError() == ERROR_WRITE_PROTECT ? Error::WriteProtected : Error::InputOutput;
    return count == size ? Error::Success : Error::InputOutput;
}

ErrorCode FileWipeBackend::read(void* buffer, int64_t size)
{
    DWORD count = 0;
    const bool read = ReadFile(m_file.get(), buffer, size, &count, nullptr);
    return read && count == size ? Error::Success : Error::InputOutput;
}

ErrorCode FileWipeBackend::seek(int64_t offset)
{
    LARGE_INTEGER target;
    target.QuadPart = offset;
    return SetFilePointerEx(m_file.get(), target, nullptr, FILE_BEGIN) ? Error::Success : Error::InputOutput;
}
