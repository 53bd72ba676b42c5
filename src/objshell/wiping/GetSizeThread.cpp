#include "objshell/wiping/GetSizeThread.h"

#include "common/paths/DirectoryWalker.h"

#include <shlwapi.h>

namespace {

class DirectoryProc final : public DirectoryWalker::ItemProc {
public:
    ErrorCode visit(const std::wstring&, const WIN32_FIND_DATAW& entry) override
    {
        if (!(entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY) && !is_link(entry))
            total += uint64_t(entry.nFileSizeHigh) << 32 | entry.nFileSizeLow;
        return Error::Success;
    }

    uint64_t total = 0;
};

// Of a drive or a network share, however it is written.
bool is_root(const std::wstring& path)
{
    wchar_t full[MAX_PATH] = L"";
    return GetFullPathNameW(path.c_str(), MAX_PATH, full, nullptr) < MAX_PATH && PathIsRootW(full);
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
        if (is_root(path)) {
            m_failed_path = path;
            m_error = Error::PathNotFound;
        } else {
            m_error = walker.walk(path);
        }
        if (m_error != Error::Success)
            break;
    }
    m_total = sizes.total;
}
