#include "common/paths/Folders.h"

#include "common/files/SystemFile.h"
#include "common/paths/Paths.h"

#include <algorithm>
#include <shlobj.h>

namespace {

constexpr const wchar_t* Separators = L"\\/";

// The longest path that Windows knows.
constexpr DWORD LongestPath = 32767;

// For calls that fill a buffer and answer the length, 0 for a failure.
template <typename Call> int read_path(const Call& call, std::wstring& path)
{
    std::wstring text(LongestPath, L'\0');
    const DWORD length = call(text.data(), LongestPath);
    if (length == 0 || length >= LongestPath)
        return -1;
    path.assign(text, 0, length);
    return 0;
}

int shell_folder(int shell_kind, HANDLE user_token, std::wstring& path)
{
    wchar_t folder[MAX_PATH] = L"";
    if (SHGetFolderPathW(nullptr, shell_kind, user_token, SHGFP_TYPE_CURRENT, folder) != S_OK)
        return -1;
    path = folder;
    return 0;
}

// Where the first component begins that may have to be made; npos for a server without a share.
size_t first_component(const std::wstring& path)
{
    if (!drive_of_path(path).empty())
        return 3;
    const bool on_server = path.find_first_not_of(Separators) == 2;
    if (!on_server)
        return is_absolute_path(path) ? 1 : 0;
    const size_t share = path.find_first_of(Separators, 2);
    if (share == std::wstring::npos)
        return share;
    const size_t end = path.find_first_of(Separators, share + 1);
    return end == std::wstring::npos ? path.size() : end + 1;
}

bool is_folder(DWORD attributes)
{
    return attributes != INVALID_FILE_ATTRIBUTES && (attributes & FILE_ATTRIBUTE_DIRECTORY);
}

ErrorCode create_missing_folder(const std::wstring& path)
{
    DWORD attributes = GetFileAttributesW(path.c_str());
    if (attributes == INVALID_FILE_ATTRIBUTES) {
        const DWORD error = GetLastError();
        if (error != ERROR_FILE_NOT_FOUND && error != ERROR_PATH_NOT_FOUND)
            return Error::InputOutput;
        const ErrorCode created = sys_mkdir(path);
        if (created != Error::AlreadyExists)
            return created;
        // Another program was faster.
        attributes = GetFileAttributesW(path.c_str());
    }
    return is_folder(attributes) ? Error::Success : Error::AlreadyExists;
}

std::wstring joined(std::wstring folder, const std::wstring& name)
{
    append_component(folder, name);
    return folder;
}

}

int folder_path(FolderKind kind, std::wstring& path)
{
    switch (kind) {
    case FolderKind::Program: return module_folder(path);
    case FolderKind::ProgramFile: return module_path(path);
    case FolderKind::CommonAppData: return shell_folder(CSIDL_COMMON_APPDATA, nullptr, path);
    case FolderKind::UserAppData: return shell_folder(CSIDL_APPDATA, nullptr, path);
    case FolderKind::Documents: return shell_folder(CSIDL_PERSONAL, nullptr, path);
    case FolderKind::System: return shell_folder(CSIDL_SYSTEM, nullptr, path);
    case FolderKind::System32Bit: return shell_folder(CSIDL_SYSTEMX86, nullptr, path);
    case FolderKind::Current:
        return read_path([](wchar_t* text, DWORD size) { return GetCurrentDirectoryW(size, text); }, path);
    case FolderKind::Desktop: return shell_folder(CSIDL_DESKTOPDIRECTORY, nullptr, path);
    case FolderKind::Drives: return shell_folder(CSIDL_DRIVES, nullptr, path);
    case FolderKind::Temporary:
        return read_path([](wchar_t* text, DWORD size) { return GetTempPathW(size, text); }, path);
    }
    return -1;
}

int module_path(std::wstring& path)
{
    return read_path([](wchar_t* text, DWORD size) { return GetModuleFileNameW(nullptr, text, size); }, path);
}

int module_folder(std::wstring& path)
{
    std::wstring file;
    if (module_path(file) != 0)
        return -1;
    path = path_folder_w(file);
    return 0;
}

int user_app_data_folder(HANDLE user_token, std::wstring& path)
{
    // Unseen: it may lie on a server that is away.
    return shell_folder(CSIDL_APPDATA | CSIDL_FLAG_DONT_VERIFY, user_token, path);
}

ErrorCode move_file(const std::wstring& from, const std::wstring& to)
{
    return MoveFileW(from.c_str(), to.c_str()) ? Error::Success : Error::Failure;
}

ErrorCode create_directories(const std::wstring& path)
{
    size_t start = first_component(path);
    if (start == std::wstring::npos)
        return Error::InvalidArgument;
    if (is_folder(GetFileAttributesW(path.c_str())))
        return Error::Success;
    while (start < path.size()) {
        const size_t end = std::min(path.find_first_of(Separators, start), path.size());
        if (end > start) {
            const ErrorCode result = create_missing_folder(path.substr(0, end));
            if (result != Error::Success)
                return result;
        }
        start = end + 1;
    }
    return Error::Success;
}

ErrorCode copy_files(const std::wstring& source_folder, const std::wstring& target_folder, const std::vector<std::wstring>& names)
{
    if (!path_exists(target_folder)) {
        const ErrorCode result = create_directories(target_folder);
        if (result != Error::Success)
            return result;
    }
    for (const std::wstring& name : names)
        CopyFileW(joined(source_folder, name).c_str(), joined(target_folder, name).c_str(), FALSE);
    return Error::Success;
}

ErrorCode delete_files(const std::wstring& folder, const std::vector<std::wstring>& names)
{
    if (!path_exists(folder))
        return Error::PathNotFound;
    for (const std::wstring& name : names)
        delete_file(joined(folder, name));
    return Error::Success;
}
