// PseudoRandomFill.h
// Overwrites memory that held secrets before it is released. The compiler cannot leave the writes out.
// The values are no source of randomness.
#pragma once

#include <cstdint>
#include <string>

// The successor of a state of the minimal-standard generator: 16807 * state mod (2^31 - 1).
constexpr uint32_t park_miller_next(uint32_t state)
{
    constexpr uint32_t some_state = 0x2545F491; // 0 would stay 0
    return static_cast<uint32_t>(uint64_t{16807} * (state ? state : some_state) % 0x7FFFFFFF);
}

void fill_pseudo_random(void* buffer, size_t size);
void fill_pseudo_random_wstring(std::wstring& text); // keeps its length
