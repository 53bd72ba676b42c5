// TreeWiper.h
// Destroys files and folders with all that is in them, the contents of a folder before the folder. A link or junction is
// removed; what it leads to is not touched, also when somebody puts it there meanwhile. What somebody else deletes
// meanwhile is gone as well. A folder that still holds something keeps its name.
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
    // Without patience a file that is in use holds up nothing, not even for a second.
    // `place` is where the path has to lead, when that is known already.
    explicit TreeWiper(const WipeAlgorithm& algorithm, bool is_patient = true, const std::wstring& place = {})
        : m_algorithm(algorithm), m_is_patient(is_patient), m_place(place)
    {
    }

    // A cancel acts before the next entry, and in a large file before its next part; that file is deleted.
    // Without `on_failure` the first entry that cannot be wiped ends the work.
    ErrorCode wipe(const std::wstring& path, TaskController* controller,
                   DirectoryWalker::OnFailure on_failure = nullptr);

    ErrorCode wipe_item(const std::wstring& path, TaskController* controller); // one entry

private:
    ErrorCode unless_deleted(const std::wstring& path, ErrorCode result); // by somebody else
    ErrorCode remove_link(const std::wstring& path, bool is_folder);
    ErrorCode wipe_file(const std::wstring& path, TaskController* controller);
    ErrorCode remove_directory(const std::wstring& path, TaskController* controller);
    ErrorCode remove_empty_directory(const std::wstring& path);
    void note_deleted(const std::wstring& path);
    size_t count_deleted_in(const std::wstring& folder);
    ErrorCode overwrite(FileWipeBackend& file, TaskController* controller) const;

    const WipeAlgorithm& m_algorithm;
    const bool m_is_patient;
    const std::wstring m_place;
    std::wstring m_tree; // the place of what is being wiped
    std::vector<std::wstring> m_still_listed; // though deleted
};
