// GostHmac.h
// Message authentication (RFC 2104) and key expansion (P_hash of RFC 5246) over GOST R 34.11-94.
#pragma once

#include "crypto/ciphers/Gost3411.h"

struct GostHmacContext {
    Gost3411Context running;
    Gost3411Context inner; // both have taken in the key: a new message starts from copies
    Gost3411Context outer;
    uint8_t key[Gost3411Size]; // or the digest of a longer key
    uint64_t key_length;
};

// Without a key: a new message with the key that the context already has.
void gost_hmac_init(GostHmacContext& context, const void* key, uint64_t key_length);
void gost_hmac_update(GostHmacContext& context, const void* data, uint64_t size);
size_t gost_hmac_final(GostHmacContext& context, uint8_t* tag, size_t size); // 1 to 32 bytes; returns size

size_t gost_hmac(const void* key, uint64_t key_length, const void* message, uint64_t message_length, uint8_t* tag,
                 size_t size);

// Stretches a secret and a seed to any number of bytes. Leaves no trace of the secret.
void gost_hmac_expand(const void* secret, uint64_t secret_length, const void* seed, uint64_t seed_length,
                      void* output, uint64_t output_length);
