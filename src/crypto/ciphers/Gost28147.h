// Gost28147.h
// The block cipher GOST 28147-89 with the substitutions of id-Gost28147-89-CryptoPro-A-ParamSet,
// and its cipher feedback mode. Keys, blocks and vectors are little-endian 32-bit words, so on
// our machines their bytes lie in memory as they are stored.
#pragma once

#include <cstdint>

// Input and output may be the same memory, in all four functions.
void gost28147_encrypt_block(const uint32_t input[2], uint32_t output[2], const uint32_t key[8]);
void gost28147_decrypt_block(const uint32_t input[2], uint32_t output[2], const uint32_t key[8]);

// Length in bytes. The key is not changed underway, however long the data.
void gost28147_cfb_encrypt(const uint8_t initialisation_vector[8], const void* source, void* destination,
                           uint64_t length, const uint32_t key[8]);
void gost28147_cfb_decrypt(const uint8_t initialisation_vector[8], const void* source, void* destination,
                           uint64_t length, const uint32_t key[8]);
