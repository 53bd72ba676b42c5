// TreeWiper.h
// Destroys files and folders with all that is in them, the contents of a folder before the folder. A link or junction is
// removed; what it leads to is not touched. A folder that still holds something keeps its name.
//
// On Windows 7 and 8 a deleted file stays in its folder for as long as a virus scanner, say, has it open. Its folder waits
// a second for that to end, and else is Busy.
#pragma once

#include "common/paths/DirectoryWalker.h"
#include "storage/wiping/WipeAlgorithm.h"

#include <string>
#include <vector>

class FileWipeBackend;

class TreeWiper {
public:
    explicit TreeWiper(const WipeAlgorithm& algorithm) : m_algorithm(algorithm) {}

    // A cancel acts before the next entry, and in a large file before its next part; that file is deleted.
    // Without `on_failure` the first entry that cannot be wiped ends the work.
    ErrorCode wipe(const std::wstring& path, TaskController* controller,
                   DirectoryWalker::OnFailure on_failure = nullptr);

    ErrorCode wipe_item(const std::wstring& path, TaskController* controller); // one entry

private:
    ErrorCode wipe_file(const std::wstring& path, TaskController* controller);
    ErrorCode remove_directory(const std::wstring& path, TaskController* controller);
    ErrorCode remove_empty_directory(const std::wstring& path);
    void note_deleted(const std::wstring& path);
    size_t count_deleted_in(const std::wstring& folder);
    ErrorCode overwrite(FileWipeBackend& file, TaskController* controller) const;
    ErrorCode ask_read_only(const std::wstring& path, TaskController* controller, FileWipeBackend& backend) const;

    const WipeAlgorithm& m_algorithm;
    std::vector<std::wstring> m_still_listed; // though deleted
};
