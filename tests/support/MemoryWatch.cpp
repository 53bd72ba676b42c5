// Apart from the tests: the compiler must not see into these while it compiles a `new`.
#include "tests/support/MemoryWatch.h"

#include <algorithm>
#include <cstdlib>
#include <malloc.h>
#include <new>

std::atomic<size_t> largest_allocation = 0;

namespace {
std::atomic<SecretWatch*> watch = nullptr;
}

SecretWatch::SecretWatch(const void* secret, size_t size)
    : m_secret(static_cast<const uint8_t*>(secret), static_cast<const uint8_t*>(secret) + size)
{
    watch = this;
}

SecretWatch::~SecretWatch()
{
    watch = nullptr;
}

void SecretWatch::look_at(const void* memory, size_t size)
{
    const auto bytes = static_cast<const uint8_t*>(memory);
    if (std::search(bytes, bytes + size, m_secret.begin(), m_secret.end()) != bytes + size)
        ++m_times_found;
}

void* operator new(size_t size)
{
    for (size_t seen = largest_allocation; size > seen && !largest_allocation.compare_exchange_weak(seen, size);) {}
    if (void* memory = std::malloc(size > 0 ? size : 1))
        return memory;
    throw std::bad_alloc();
}

void operator delete(void* memory) noexcept
{
    if (SecretWatch* const current = memory ? watch.load() : nullptr)
        current->look_at(memory, _msize(memory));
    std::free(memory);
}

void operator delete(void* memory, size_t) noexcept { operator delete(memory); }
