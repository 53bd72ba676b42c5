// FolderLink.h
// Makes a link to a folder, under Wine too.
#pragma once

#include "standins/host/HostProgram.h"

#include <windows.h>

// As a link made outside of Windows shows here; Wine has no call of its own that makes one.
inline bool link_folder(const std::wstring& target, const std::wstring& link)
{
    if (!GetProcAddress(GetModuleHandleW(L"kernel32"), "wine_get_unix_file_name"))
        return CreateSymbolicLinkW(link.c_str(), target.c_str(), SYMBOLIC_LINK_FLAG_DIRECTORY);
    const size_t separator = link.rfind(L'\\');
    const std::string name(link.begin() + separator + 1, link.end());
    return run_on_host("ln -s '" + host_path(target) + "' '" + host_path(link.substr(0, separator)) + '/' + name + '\'') == 0;
}
