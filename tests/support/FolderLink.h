// FolderLink.h
// Makes a link to a folder, under Wine too.
#pragma once

#include <cstdlib>
#include <string>
#include <windows.h>

// As a link made outside of Windows shows here; it has no call of its own that makes one.
inline bool link_folder(const std::wstring& target, const std::wstring& link)
{
    const auto host_path = reinterpret_cast<char* (*)(const wchar_t*)>(
        reinterpret_cast<void*>(GetProcAddress(GetModuleHandleW(L"kernel32"), "wine_get_unix_file_name")));
    if (!host_path)
        return CreateSymbolicLinkW(link.c_str(), target.c_str(), SYMBOLIC_LINK_FLAG_DIRECTORY);
    const size_t separator = link.rfind(L'\\');
    const std::string name(link.begin() + separator + 1, link.end());
    std::string command = "start /wait /unix /bin/ln -s " + std::string(host_path(target.c_str())) + " ";
    command += std::string(host_path(link.substr(0, separator).c_str())) + "/" + name;
    return std::system(command.c_str()) == 0;
}
