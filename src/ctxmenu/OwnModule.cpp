#include "ctxmenu/OwnModule.h"

extern "C" IMAGE_DOS_HEADER __ImageBase; // the linker's name for where the module begins

HINSTANCE own_module()
{
    return reinterpret_cast<HINSTANCE>(&__ImageBase);
}

std::wstring own_path()
{
    constexpr DWORD LongestPath = 32767;
    std::wstring path(LongestPath, L'\0');
    const DWORD length = GetModuleFileNameW(own_module(), path.data(), LongestPath);
    path.resize(length < LongestPath ? length : 0);
    return path;
}
