#include "service/redbutton/ListedPaths.h"

#include "common/files/SystemOwnership.h"
#include "common/paths/DirectoryWalker.h"
#include "common/paths/Paths.h"
#include "common/threads/ScopedHandle.h"
#include "common/users/Impersonation.h"
#include "storage/volumes/VolumeInformation.h"

#include <algorithm>

namespace {

bool is_full_path(const std::wstring& path)
{
    return !drive_of_path(path).empty() || path.starts_with(L"\\\\");
}

// As the system will take it: without "..", which would hide a folder.
std::wstring resolved(const std::wstring& path)
{
    std::wstring full(path.size() + MAX_PATH, L'\0');
    full.resize(GetFullPathNameW(path.c_str(), full.size(), full.data(), nullptr));
    return full;
}

std::wstring entry_name(const std::wstring& path)
{
    return path.ends_with(L':') ? path + L'\\' : path;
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

// Users can have a drive letter, or the network's name, lead elsewhere for themselves alone. Whoever presses the button would
// lose what is really there.
bool means_the_same_to_all(const std::wstring& path)
{
    const std::wstring drive = drive_of_path(path), name = drive.empty() ? L"UNC" : drive;
    if (drive.empty() && path.find_first_of(L".?", 2) == 2)
        return false; // \\?\C:\file, say
    std::wstring seen, real;
    list_dos_devices(name, seen);
    SavedThreadToken user;
    if (user.save() != Error::Success)
        return false;
    const bool is_everybodys = list_dos_devices(name, real) == Error::Success; // network drives are not
    return user.restore() == Error::Success && (!is_everybodys || seen == real);
}

// As this thread's user.
bool may_delete(std::wstring path)
{
    for (DWORD right = DELETE; !path.empty(); right = FILE_ADD_FILE, path = parent_path(path)) {
        const ScopedHandle opened(CreateFileW(entry_name(path).c_str(), right, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                                              nullptr, OPEN_EXISTING, FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT,
                                              nullptr));
        const DWORD error = opened ? ERROR_SUCCESS : GetLastError();
        if (!is_missing(error))
            return opened || error == ERROR_SHARING_VIOLATION || is_away(error); // rights are looked at before sharing
    }
    return true;
}

}

bool is_safe_to_wipe(const std::wstring& path)
{
    if (!is_full_path(path))
        return false;
    // A server may be anybody's, and the service would show it the computer's own account. Who presses the button asks it.
    ScopedHandle user;
    if (is_on_server(path) && (open_thread_token(user) != Error::Success || !user))
        return true;
    for (std::wstring folder = parent_path(resolved(path)); !folder.empty(); folder = parent_path(folder)) {
        WIN32_FIND_DATAW entry;
        if (read_entry(entry_name(folder), entry) && is_link(entry) && !entry_belongs_to_system(folder))
            return false;
    }
    return true;
}

ErrorCode check_new_paths(const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed,
                          const UserToken& client)
{
    std::vector<std::wstring> added = paths;
    std::erase_if(added, [&](const std::wstring& path) { return std::ranges::find(listed, path) != listed.end(); });
    if (!std::ranges::all_of(added, is_safe_to_wipe))
        return Error::InvalidArgument;
    if (added.empty())
        return Error::Success;
    const Impersonation user(client);
    const bool may_delete_all = user.result() == Error::Success
        && std::ranges::all_of(added, [](const std::wstring& path) { return means_the_same_to_all(resolved(path)) && may_delete(resolved(path)); });
    return may_delete_all ? Error::Success : Error::AccessDenied;
}
