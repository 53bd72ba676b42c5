// SecretBytes.h
// A byte vector for keys and what they are made from: its memory is overwritten whenever it is
// given back, also when the vector grows and when an exception ends its scope.
#pragma once

#include "common/memory/PseudoRandomFill.h"

#include <cstddef>
#include <cstdint>
#include <memory>
#include <vector>

template <typename T>
struct WipingAllocator {
    using value_type = T;

    WipingAllocator() = default;
    template <typename U>
    WipingAllocator(const WipingAllocator<U>&) {}

    T* allocate(size_t count) { return std::allocator<T>().allocate(count); }
    void deallocate(T* memory, size_t count) noexcept
    {
        fill_pseudo_random(memory, count * sizeof(T));
        std::allocator<T>().deallocate(memory, count);
    }

    bool operator==(const WipingAllocator&) const { return true; }
};

using SecretBytes = std::vector<uint8_t, WipingAllocator<uint8_t>>;
