// Apart from the tests: the compiler must not see into these while it compiles a `new`.
#include "tests/crypto/LargestAllocation.h"

#include <cstdlib>
#include <new>

std::atomic<size_t> largest_allocation = 0;

void* operator new(size_t size)
{
    for (size_t seen = largest_allocation; size > seen && !largest_allocation.compare_exchange_weak(seen, size);) {}
    if (void* memory = std::malloc(size > 0 ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, size_t) noexcept { std::free(memory); }
