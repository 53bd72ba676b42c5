#include "ctxmenu/ArchiveNames.h"

#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/settings/ProductInfo.h"

#include <algorithm>

namespace {

bool has_own_formats()
{
    static constexpr uint32_t editions[] = {5, 7, 9, 10};
    return std::ranges::find(editions, get_product_info().edition) != std::end(editions);
}

// The users' preferences without Qt, which Explorer would keep for good.
UINT preferred_format()
{
    std::wstring path;
    if (folder_path(FolderKind::UserAppData, path) != 0)
        return 0;
    for (const std::wstring& name : {get_product_info().maker_name, get_product_info().short_name, std::wstring(L"config.ini")})
        append_component(path, name);
    return GetPrivateProfileIntW(L"cryptoarchive", L"file_format", 0, path.c_str());
}

bool is_in_drive_root(const std::wstring& path)
{
    return !drive_of_path(path).empty() && path.find_last_of(L"\\/") == 2;
}

}

bool is_archive(const Selection& selection)
{
    if (has_own_formats())
        return selection.is_file_with_extension(L"vpk") || selection.is_file_with_extension(L"enc");
    return selection.is_file_with_extension(L"zlf");
}

ArchiveKind configured_archive_kind()
{
    if (!has_own_formats())
        return {L"-p -f ", L"zlf"};
    return {L"-a -f ", preferred_format() == 1 ? L"enc" : L"vpk"};
}

std::wstring archive_target(const std::vector<std::wstring>& paths, const std::wstring& extension)
{
    const std::wstring& first = paths[0];
    if (paths.size() == 1)
        return first + L'.' + extension;
    if (!is_in_drive_root(first)) {
        const std::wstring folder = parent_path(first);
        return folder + L'\\' + path_file_name_w(folder) + L'.' + extension;
    }
    const size_t point = is_folder(first) ? first.npos : first.rfind(L'.');
    return first.substr(0, point) + L'.' + extension;
}
