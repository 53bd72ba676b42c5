#include "common/memory/LocalMemory.h"

#include <windows.h>

void FreeLocal::operator()(void* memory) const
{
    LocalFree(memory);
}
