// All that the cipher sources take from Windows.
#pragma once

#include <stddef.h>

inline void* SecureZeroMemory(void* memory, size_t size)
{
    for (auto byte = static_cast<volatile char*>(memory); size; --size)
        *byte++ = 0;
    return memory;
}
