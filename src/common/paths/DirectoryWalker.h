// DirectoryWalker.h
// Hands every entry of a folder tree to its visitors. Junctions and symbolic links are entries like
// files: the walk never leaves the tree through them, since visitors may destroy what they get.
// Files and folders of the cloud and the like are no links, though Windows marks them in the same way.
#pragma once

#include "common/results/ErrorCode.h"

#include <functional>
#include <string>
#include <windows.h>

// The root of a drive is in no listing, but it has attributes. False when there is no such entry.
bool read_entry(const std::wstring& path, WIN32_FIND_DATAW& entry);
bool is_link(const WIN32_FIND_DATAW& entry);
// Also when its folders went with it, or somebody still has it open. Not when the whole drive or server is away.
bool was_deleted(const std::wstring& path);

class DirectoryWalker {
public:
    // Hears of the entry that failed, and says whether the walk goes on all the same. Without it the first failure ends it.
    using OnFailure = std::function<bool(const std::wstring& path, ErrorCode error)>;

    class ItemProc {
    public:
        virtual ~ItemProc() = default;

        // The path has "/" separators. Any result but Success is a failure; Cancelled always ends the walk.
        virtual ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW& entry) = 0;
    };

    // `before` gets a folder ahead of its content, `after` behind it. Either may be null.
    DirectoryWalker(ItemProc* before, ItemProc* after, OnFailure on_failure = nullptr)
        : m_before(before), m_after(after), m_on_failure(std::move(on_failure))
    {
    }

    // The start itself is visited too. PathNotFound when it does not exist. The result is that of what ended the walk.
    // A folder that somebody deletes meanwhile is empty.
    ErrorCode walk(const std::wstring& path);

private:
    ErrorCode walk_start(const std::wstring& path);
    ErrorCode settle(ErrorCode result);
    ErrorCode walk_entry(const WIN32_FIND_DATAW& entry);
    ErrorCode walk_children();

    ItemProc* m_before;
    ItemProc* m_after;
    const OnFailure m_on_failure;
    std::wstring m_path;
    bool m_is_over = false;
};
