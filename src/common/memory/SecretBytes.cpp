#include "common/memory/SecretBytes.h"

#include <algorithm>
#include <climits>
#include <windows.h>

void wipe_memory(void* memory, size_t size) noexcept
{
    SecureZeroMemory(memory, size);
}

SecretBytes secret_utf8(std::wstring_view text)
{
    if (text.size() > INT_MAX)
        return {};
    const int length = static_cast<int>(text.size());
    const int size = WideCharToMultiByte(CP_UTF8, 0, text.data(), length, nullptr, 0, nullptr, nullptr);
    SecretBytes utf8(std::max(size, 0));
    WideCharToMultiByte(CP_UTF8, 0, text.data(), length, reinterpret_cast<char*>(utf8.data()), size, nullptr, nullptr);
    return utf8;
}
