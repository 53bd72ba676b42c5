#include "common/paths/Paths.h"

#include "common/text/TextConversion.h"
#include "common/text/TextFormat.h"

#include <algorithm>
#include <cwctype>
#include <windows.h>

namespace {

constexpr const wchar_t* Separators = L"\\/";

bool is_separator(wchar_t character)
{
    return character == L'\\' || character == L'/';
}

bool starts_with_drive(const std::wstring& path)
{
    return path.size() >= 3 && path[0] < 128 && std::iswalpha(path[0]) && path[1] == L':' && is_separator(path[2]);
}

// The separator before the last component; separators at the end of the path are passed over.
size_t last_inner_separator(const std::wstring& path)
{
    const size_t end = path.find_last_not_of(Separators);
    return end == std::wstring::npos ? end : path.find_last_of(Separators, end);
}

// The point of the last component's extension.
size_t extension_point(const std::wstring& path)
{
    const size_t found = path.find_last_of(L".\\/");
    return found != std::wstring::npos && path[found] == L'.' ? found : std::wstring::npos;
}

}

void append_component(std::wstring& path, const std::wstring& component)
{
    if (!path.empty() && path.back() != L'\\')
        path += L'\\';
    path += component;
}

std::wstring parent_path(const std::wstring& path)
{
    const size_t separator = last_inner_separator(path);
    return separator == std::wstring::npos ? std::wstring() : path.substr(0, separator);
}

std::wstring path_folder_w(const std::wstring& path)
{
    return path.substr(0, last_inner_separator(path) + 1);
}

std::wstring path_file_name_w(const std::wstring& path)
{
    return path.substr(last_inner_separator(path) + 1);
}

ErrorCode split_path(const std::wstring& path, std::wstring& folder, std::wstring& name)
{
    const size_t separator = path.find_last_of(Separators);
    if (separator == std::wstring::npos)
        return Error::Failure;
    std::wstring last = path.substr(separator + 1);
    folder = path.substr(0, separator);
    name = std::move(last);
    return Error::Success;
}

std::wstring path_extension_w(const std::wstring& path)
{
    const size_t point = extension_point(path);
    return point == std::wstring::npos ? std::wstring() : path.substr(point + 1);
}

std::wstring replace_extension(const std::wstring& path, const std::wstring& extension)
{
    const size_t point = extension_point(path);
    return point == std::wstring::npos ? path : path.substr(0, point + 1) + extension;
}

void to_slashes(std::wstring& path)
{
    std::replace(path.begin(), path.end(), L'\\', L'/');
}

bool is_on_server(const std::wstring& path)
{
    return path.size() > 1 && is_separator(path[0]) && (is_separator(path[1]) || path[1] == L'?');
}

bool is_absolute_path(const std::wstring& path)
{
    return starts_with_drive(path) || (!path.empty() && is_separator(path[0]));
}

bool is_full_path(const std::wstring& path)
{
    return starts_with_drive(path) || (is_on_server(path) && path.size() > 2 && path.find_first_of(L".?\\/", 2) != 2);
}

std::wstring full_path(const std::wstring& path)
{
    std::wstring full(GetFullPathNameW(path.c_str(), 0, nullptr, nullptr), L'\0');
    full.resize(GetFullPathNameW(path.c_str(), DWORD(full.size()), full.data(), nullptr));
    return full;
}

std::wstring literal_path(std::wstring path)
{
    to_backslashes(path);
    if (path.starts_with(L"\\\\") && !path.starts_with(L"\\\\?\\"))
        path.replace(0, 1, L"\\\\?\\UNC");
    else if (!path.starts_with(L"\\\\"))
        path.insert(0, L"\\\\?\\");
    return path;
}

bool is_proper_prefix(const std::wstring& prefix, const std::wstring& text)
{
    return !prefix.empty() && prefix.size() < text.size() && text.starts_with(prefix);
}

std::wstring drive_of_path(const std::wstring& path)
{
    return starts_with_drive(path) ? path.substr(0, 2) : std::wstring();
}

std::wstring make_relative_path(const std::wstring& base_folder, const std::wstring& target)
{
    std::wstring base = base_folder;
    std::wstring rest = target;
    to_slashes(base);
    to_slashes(rest);
    if (!base.ends_with(L'/'))
        base += L'/';
    if (to_lower_w(base) != 0 || to_lower_w(rest) != 0)
        return {};

    while (!base.empty() && !rest.empty()) {
        const std::wstring component = base.substr(0, base.find(L'/'));
        const size_t end = std::min(rest.find(L'/'), rest.size());
        if (rest.compare(0, end, component) != 0)
            break;
        base.erase(0, component.size() + 1);
        rest.erase(0, end + 1);
    }
    std::wstring result;
    for (auto left = std::count(base.begin(), base.end(), L'/'); left > 0; --left)
        result += L"../";
    return result + rest;
}

std::wstring resolve_relative_path(const std::wstring& base_folder, const std::wstring& relative_path)
{
    if (is_absolute_path(relative_path))
        return relative_path;
    std::wstring base = base_folder;
    std::wstring rest = relative_path;
    to_slashes(base);
    to_slashes(rest);
    if (base.ends_with(L'/'))
        base.pop_back();
    if (to_lower_w(base) != 0 || to_lower_w(rest) != 0)
        return {};

    while (true) {
        if (rest.starts_with(L"../")) {
            const size_t separator = base.rfind(L'/');
            if (separator == std::wstring::npos)
                return {};
            base.erase(separator);
            rest.erase(0, 3);
        } else if (rest.starts_with(L"./")) {
            rest.erase(0, 2);
        } else {
            return base + L'/' + rest;
        }
    }
}
