// GetSizeThread.h
// Adds up the sizes of files, and of folders with all that is in them, before they are wiped. What a link leads to does
// not count. The root of a drive is refused with PathNotFound: nobody wipes a whole drive from Explorer by mistake.
#pragma once

#include "common/results/ErrorCode.h"

#include <QThread>
#include <string>
#include <vector>

class GetSizeThread final : public QThread {
public:
    explicit GetSizeThread(std::vector<std::wstring> paths) : m_paths(std::move(paths)) {}

    // Once it has ended. The first path that cannot be walked ends it.
    uint64_t totalSize() const { return m_total; } // bytes
    bool hasCompressedFiles() const { return m_has_compressed_files; } // Windows writes new data of theirs to other places
    bool hasLinks() const { return m_has_links; }
    ErrorCode error() const { return m_error; }
    const std::wstring& failedPath() const { return m_failed_path; }

private:
    void run() override;

    const std::vector<std::wstring> m_paths;
    uint64_t m_total = 0;
    bool m_has_compressed_files = false;
    bool m_has_links = false;
    ErrorCode m_error = Error::Success;
    std::wstring m_failed_path;
};
