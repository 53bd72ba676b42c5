#include "objshell/wiping/GetSizeThread.h"

#include "common/paths/DirectoryWalker.h"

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

}

void GetSizeThread::run()
{
    DirectoryProc sizes;
    DirectoryWalker walker(&sizes, nullptr, [this](const std::wstring& path, ErrorCode) {
        m_failed_path = path;
        return false;
    });
    for (const std::wstring& path : m_paths)
        if (m_error = walker.walk(path); m_error != Error::Success)
            break;
    m_total = sizes.total;
}
