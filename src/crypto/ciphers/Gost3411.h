// Gost3411.h
// The digest GOST R 34.11-94 with the substitutions of id-GostR3411-94-CryptoProParamSet.
// All numbers of 256 bits are little-endian: word 0 is the least significant.
#pragma once

#include <cstddef>
#include <cstdint>

inline constexpr size_t Gost3411Size = 32; // bytes of a digest, and of a block

struct Gost3411Context {
    uint32_t sum[8];    // of all blocks of the message
    uint32_t hash[8];   // the chaining value
    uint32_t length[8]; // of the message, in bits
    uint8_t partial[Gost3411Size];
    uint64_t partial_count; // a full block stays here until more arrives
};

void gost3411_init(Gost3411Context& context);
void gost3411_update(Gost3411Context& context, const void* data, uint64_t size);
void gost3411_final(Gost3411Context& context, uint8_t digest[Gost3411Size]); // uses the context up
