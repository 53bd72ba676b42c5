#include "objshell/wiping/SelectedPaths.h"

#include "common/paths/DirectoryWalker.h"
#include "common/paths/Paths.h"

#include <algorithm>
#include <unordered_set>

namespace {

// The same text for all ways to write a path.
std::wstring comparable(std::wstring path)
{
    to_slashes(path);
    while (path.ends_with(L'/'))
        path.pop_back();
    CharLowerBuffW(path.data(), DWORD(path.size()));
    return path;
}

bool is_link_path(const std::wstring& path)
{
    WIN32_FIND_DATAW entry;
    return read_entry(path, entry) && is_link(entry);
}

}

std::vector<std::wstring> without_contained(const std::vector<std::wstring>& paths)
{
    std::unordered_set<std::wstring> listed, taken;
    for (const std::wstring& path : paths)
        listed.insert(comparable(path));

    const auto goes_with_another = [&](const std::wstring& path) {
        std::vector<std::wstring> folders;
        for (std::wstring folder = parent_path(path); !folder.empty(); folder = parent_path(folder)) {
            folders.push_back(folder);
            if (listed.contains(folder))
                return std::ranges::none_of(folders, is_link_path); // a link goes alone, and leaves what is behind it
        }
        return false;
    };
    std::vector<std::wstring> result;
    for (const std::wstring& path : paths) {
        const std::wstring name = comparable(path);
        if (taken.insert(name).second && !goes_with_another(name))
            result.push_back(path);
    }
    return result;
}
