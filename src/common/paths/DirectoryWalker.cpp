#include "common/paths/DirectoryWalker.h"

#include "common/files/SystemFile.h"
#include "common/paths/Paths.h"

#include <memory>

namespace {

constexpr size_t LongestPath = 260;

struct CloseListing {
    using pointer = HANDLE;
    void operator()(HANDLE listing) const { FindClose(listing); }
};
using Listing = std::unique_ptr<HANDLE, CloseListing>;

bool is_dots(const std::wstring& name)
{
    return name == L"." || name == L"..";
}

}

bool read_entry(const std::wstring& path, WIN32_FIND_DATAW& entry)
{
    const HANDLE found = FindFirstFileW(path.c_str(), &entry);
    if (found != INVALID_HANDLE_VALUE) {
        FindClose(found);
        return true;
    }
    entry = {};
    entry.dwFileAttributes = GetFileAttributesW(path.c_str());
    return entry.dwFileAttributes != INVALID_FILE_ATTRIBUTES;
}

bool is_link(const WIN32_FIND_DATAW& entry)
{
    constexpr DWORD StandsForAnotherName = 0x20000000;
    const DWORD tag = entry.dwReserved0; // 0 where the system does not tell it
    return (entry.dwFileAttributes & FILE_ATTRIBUTE_REPARSE_POINT) && (tag == 0 || (tag & StandsForAnotherName));
}

bool was_deleted(const std::wstring& path)
{
    const std::wstring folder = path_folder_w(path);
    // What Windows only does not find under this name is still there. No longer path can be wiped, but anybody can name one
    // whose folders would take more calls than the stack has room for.
    if (folder.empty() || path.size() > LongestPath || path_exists(literal_path(path)) || path_exists(path))
        return false;
    WIN32_FIND_DATAW entry;
    switch (GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND: return path_exists(folder) || was_deleted(folder);
    // Whoever may list a folder may read the attributes of all that is in it, but not of what is being deleted.
    case ERROR_ACCESS_DENIED: return read_entry(path, entry);
    default: return false;
    }
}

ErrorCode DirectoryWalker::walk(const std::wstring& path)
{
    m_path = path;
    m_is_over = false;
    return settle(walk_start(path));
}

ErrorCode DirectoryWalker::settle(ErrorCode result)
{
    if (result == Error::Success || m_is_over)
        return result;
    if (result != Error::Cancelled && m_on_failure && m_on_failure(m_path, result))
        return Error::Success;
    m_is_over = true;
    return result;
}

ErrorCode DirectoryWalker::walk_start(const std::wstring& path)
{
    if (!path_exists(path))
        return Error::PathNotFound;
    wchar_t full[LongestPath + 1];
    const DWORD length = GetFullPathNameW(path.c_str(), LongestPath + 1, full, nullptr);
    if (length == 0)
        return Error::PathNotFound;
    if (length > LongestPath)
        return Error::NameTooLong;
    m_path = full;
    to_slashes(m_path);
    // "C:/dir/" would not be found in a listing.
    if (m_path.size() > 3 && m_path.back() == L'/')
        m_path.pop_back();

    WIN32_FIND_DATAW entry;
    if (!read_entry(m_path, entry))
        return Error::PathNotFound;
    return walk_entry(entry);
}

ErrorCode DirectoryWalker::walk_entry(const WIN32_FIND_DATAW& entry)
{
    ErrorCode result = m_before ? m_before->visit(m_path, entry) : Error::Success;
    const bool is_folder = entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY;
    if (result == Error::Success && is_folder && !is_link(entry))
        result = walk_children();
    if (result == Error::Success && m_after)
        result = m_after->visit(m_path, entry);
    return result;
}

ErrorCode DirectoryWalker::walk_children()
{
    const size_t own_length = m_path.size();
    const std::wstring prefix = m_path.back() == L'/' ? m_path : m_path + L'/';

    WIN32_FIND_DATAW entry;
    const HANDLE first = FindFirstFileW((prefix + L'*').c_str(), &entry);
    if (first == INVALID_HANDLE_VALUE) // an empty drive has not even "."
        return GetLastError() == ERROR_FILE_NOT_FOUND || was_deleted(m_path) ? Error::Success : Error::PathNotFound;
    const Listing listing(first);
    do {
        if (is_dots(entry.cFileName))
            continue;
        m_path = prefix + entry.cFileName;
        const ErrorCode result = settle(m_path.size() > LongestPath ? Error::NameTooLong : walk_entry(entry));
        if (result != Error::Success)
            return result;
        m_path.resize(own_length);
    } while (FindNextFileW(first, &entry));
    return GetLastError() == ERROR_NO_MORE_FILES ? Error::Success : Error::Failure;
}
