#include "objshell/wiping/GetSizeThread.h"

#include "common/paths/DirectoryWalker.h"
#include "common/paths/Paths.h"

#include <shlwapi.h>

namespace {

class DirectoryProc final : public DirectoryWalker::ItemProc {
public:
    ErrorCode visit(const std::wstring&, const WIN32_FIND_DATAW& entry) override
    {
        has_links |= is_link(entry);
        if ((entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY) || is_link(entry))
            return Error::Success;
        total += uint64_t(entry.nFileSizeHigh) << 32 | entry.nFileSizeLow;
        has_compressed_files |= bool(entry.dwFileAttributes & FILE_ATTRIBUTE_COMPRESSED);
        return Error::Success;
    }

    uint64_t total = 0;
    bool has_compressed_files = false;
    bool has_links = false;
};

// Of a drive or a network share, however it is written.
bool is_root(const std::wstring& path)
{
    wchar_t full[MAX_PATH] = L"";
    if (GetFullPathNameW(path.c_str(), MAX_PATH, full, nullptr) >= MAX_PATH)
        return false;
    if (is_on_server(full)) // the last backslash of a share hides that it is one
        PathRemoveBackslashW(full);
    return PathIsRootW(full);
}

// Other systems make names that end like this. Windows drops these characters, and would wipe the file "a" for "a." .
bool has_unreachable_name(const std::wstring& path)
{
    const std::wstring name = path_file_name_w(path);
    return name != L"." && name != L".." && (name.ends_with(L'.') || name.ends_with(L' '));
}

}

void GetSizeThread::run()
{
    DirectoryProc sizes;
    DirectoryWalker walker(&sizes, nullptr, [this](const std::wstring& path, ErrorCode) {
        m_failed_path = path;
        return false;
    });
    for (const std::wstring& path : m_paths) {
        m_failed_path = path;
        m_error = is_root(path) ? Error::PathNotFound : has_unreachable_name(path) ? Error::Failure : walker.walk(path);
        if (m_error != Error::Success)
            break;
    }
    m_total = sizes.total;
    m_has_compressed_files = sizes.has_compressed_files;
    m_has_links = sizes.has_links;
}
