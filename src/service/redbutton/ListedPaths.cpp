#include "service/redbutton/ListedPaths.h"

#include "common/files/OpenFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/DirectoryWalker.h"
#include "common/paths/Paths.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/Impersonation.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>
#include <set>

namespace {

// "X:" or "\\server\share".
size_t root_length(const std::wstring& full_path)
{
    if (!is_on_server(full_path))
        return 2;
    const size_t share = std::min(full_path.find(L'\\', 2), full_path.size() - 1) + 1;
    return std::min(full_path.find(L'\\', share), full_path.size());
}

std::wstring without_last_separator(std::wstring path)
{
    if (path.size() > 3 && path.ends_with(L'\\'))
        path.pop_back();
    return path;
}

std::wstring target_of(const std::wstring& link)
{
    const ScopedHandle target(CreateFileW(link.c_str(), FILE_READ_ATTRIBUTES, ShareWithAll, nullptr, OPEN_EXISTING,
                                          FILE_FLAG_BACKUP_SEMANTICS, nullptr));
    std::wstring path(32768, L'\0');
    path.resize(target ? GetFinalPathNameByHandleW(target.get(), path.data(), DWORD(path.size()), 0) : 0);
    constexpr std::wstring_view prefix = L"\\\\?\\", server = L"\\\\?\\UNC\\";
    if (path.starts_with(server))
        path.replace(0, server.size(), L"\\\\");
    else if (path.find(L':') == prefix.size() + 1) // not of a volume without a letter
        path.erase(0, prefix.size());
    while (path.ends_with(L'\\'))
        path.pop_back();
    return path;
}

bool is_missing(DWORD error)
{
    return error == ERROR_FILE_NOT_FOUND || error == ERROR_PATH_NOT_FOUND;
}

bool is_away(DWORD error)
{
    constexpr DWORD errors[] = {ERROR_INVALID_DRIVE, ERROR_NOT_READY, ERROR_BAD_NETPATH, ERROR_BAD_NET_NAME};
    return std::ranges::find(errors, error) != std::end(errors);
}

enum class Answer { No, Yes, Unknown };

// As this thread's user.
Answer may_delete(std::wstring path)
{
    for (DWORD right = DELETE; !path.empty(); right = FILE_ADD_FILE, path = parent_path(path)) {
        const std::wstring entry = path.ends_with(L':') ? path + L'\\' : path;
        const ScopedHandle opened(CreateFileW(entry.c_str(), right, ShareWithAll, nullptr, OPEN_EXISTING,
                                              FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr));
        const DWORD error = opened ? ERROR_SUCCESS : GetLastError();
        if (is_away(error))
            return Answer::Unknown;
        if (!is_missing(error)) // rights are looked at before sharing
            return opened || error == ERROR_SHARING_VIOLATION ? Answer::Yes : Answer::No;
    }
    return Answer::Unknown; // not even the drive is there
}

}

std::wstring without_links(const std::wstring& listed)
{
    if (!is_full_path(listed))
        return {};
    std::wstring path = without_last_separator(full_path(listed));
    // A server may be anybody's, and the service would show it the computer's own account. Who presses the button asks it.
    ScopedHandle user;
    if (is_on_server(path) && (open_thread_token(user) != Error::Success || !user))
        return path;
    constexpr int MostLinks = 60; // as many as Windows follows
    int links = 0;
    // From the drive on: nothing is asked behind a link that nobody should follow.
    for (size_t end = path.find(L'\\', root_length(path) + 1); end != path.npos; end = path.find(L'\\', end + 1)) {
        const std::wstring folder = path.substr(0, end);
        WIN32_FIND_DATAW entry;
        if (!read_entry(folder, entry) || !is_link(entry))
            continue;
        const std::wstring target = entry_belongs_to_system_or_user(folder) && ++links <= MostLinks ? target_of(folder) : L"";
        if (target.empty())
            return {};
        path = target + path.substr(end);
        end = root_length(path);
    }
    return path;
}

std::wstring path_to_destroy(const std::wstring& listed)
{
    const std::wstring path = without_links(listed);
    const bool was_led = path != without_last_separator(full_path(listed));
    return was_led && acts_for_itself() ? L"" : path;
}

ErrorCode check_new_paths(const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed,
                          const UserToken& client, std::vector<std::wstring>& own)
{
    std::vector<std::wstring> added = paths;
    std::erase_if(added, [&](const std::wstring& path) { return std::ranges::find(listed, path) != listed.end(); });
    if (std::ranges::any_of(added, [](const std::wstring& path) { return without_links(path).empty(); }))
        return Error::InvalidArgument;
    if (added.empty())
        return Error::Success;
    const Impersonation user(client);
    if (user.result() != Error::Success)
        return Error::AccessDenied;
    std::set<std::wstring> silent; // each question to them would take as long again
    for (const std::wstring& path : added) {
        const std::wstring full = full_path(path), root = full.substr(0, root_length(full));
        const std::optional<bool> same = means_the_same_to_all(full); // whoever presses would lose what is really there
        const Answer allowed = silent.contains(root) ? Answer::Unknown : may_delete(full);
        if (same == false || allowed == Answer::No)
            return Error::AccessDenied;
        if (allowed == Answer::Unknown)
            silent.insert(root);
        if (!same.has_value() || allowed == Answer::Unknown)
            own.push_back(path);
    }
    return Error::Success;
}
