#include "storage/wiping/Place.h"

#include "common/files/OpenFile.h"

#include <windows.h>

namespace {

bool is_equal(const std::wstring& first, const std::wstring& second)
{
    return CompareStringOrdinal(first.c_str(), int(first.size()), second.c_str(), int(second.size()), TRUE) == CSTR_EQUAL;
}

}

std::wstring place_of(const ScopedHandle& entry)
{
    // As it was opened: a server may refuse to tell more.
    constexpr DWORD form = VOLUME_NAME_NT | FILE_NAME_OPENED;
    std::wstring place(32768, L'\0');
    const DWORD size = entry ? GetFinalPathNameByHandleW(entry.get(), place.data(), DWORD(place.size()), form) : 0;
    place.resize(size < place.size() ? size : 0);
    return place;
}

std::wstring place_of(const std::wstring& path)
{
    return place_of(ScopedHandle(CreateFileW(path.c_str(), FILE_READ_ATTRIBUTES, ShareWithAll, nullptr, OPEN_EXISTING,
                                             FILE_FLAG_BACKUP_SEMANTICS | FILE_FLAG_OPEN_REPARSE_POINT, nullptr)));
}

bool is_same_or_below(const std::wstring& place, const std::wstring& folder)
{
    const bool ends_there = place.size() == folder.size() || folder.ends_with(L'\\')
        || place.find_first_of(L"\\:", folder.size()) == folder.size();
    return ends_there && is_equal(place.substr(0, folder.size()), folder);
}

bool is_place_of_path(const std::wstring& place, const std::wstring& full_path)
{
    std::wstring drive = place_of(full_path.substr(0, 3)); // with folders when it was made with "subst"
    if (drive.ends_with(L'\\'))
        drive.pop_back();
    return !drive.empty() && is_equal(place, drive + full_path.substr(2));
}
