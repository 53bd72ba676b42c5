// SecretBytes.h
// A byte vector for keys, passwords and what they are made from: its memory is overwritten whenever it is
// given back, also when the vector grows and when an exception ends its scope.
#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

// The compiler cannot leave it out.
void wipe_memory(void* memory, size_t size) noexcept;

template <typename T>
struct WipingAllocator {
    using value_type = T;

    WipingAllocator() = default;
    template <typename U>
    WipingAllocator(const WipingAllocator<U>&) {}

    T* allocate(size_t count) { return std::allocator<T>().allocate(count); }
    void deallocate(T* memory, size_t count) noexcept
    {
        wipe_memory(memory, count * sizeof(T));
        std::allocator<T>().deallocate(memory, count);
    }

    bool operator==(const WipingAllocator&) const { return true; }
};

using SecretBytes = std::vector<uint8_t, WipingAllocator<uint8_t>>;

// Empty when the text cannot be converted.
SecretBytes secret_utf8(std::wstring_view text);
