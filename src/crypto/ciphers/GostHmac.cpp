#include "crypto/ciphers/GostHmac.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {

// Overwrites itself: it holds the key and what the key was made into.
struct ScopedHmac : GostHmacContext {
    ~ScopedHmac() { SecureZeroMemory(static_cast<GostHmacContext*>(this), sizeof(GostHmacContext)); }
};

void absorb_key(Gost3411Context& digest, const GostHmacContext& context, uint8_t mask)
{
    uint8_t block[Gost3411Size];
    std::memset(block, mask, sizeof block);
    for (uint64_t i = 0; i < context.key_length; ++i)
        block[i] ^= context.key[i];
    gost3411_init(digest);
    gost3411_update(digest, block, sizeof block);
    SecureZeroMemory(block, sizeof block);
}

void set_key(GostHmacContext& context, const void* key, uint64_t key_length)
{
    if (key_length > Gost3411Size) {
        gost3411_init(context.running);
        gost3411_update(context.running, key, key_length);
        gost3411_final(context.running, context.key);
        context.key_length = Gost3411Size;
    } else {
        std::copy_n(static_cast<const uint8_t*>(key), key_length, context.key);
        context.key_length = key_length;
    }
    absorb_key(context.inner, context, 0x36);
    absorb_key(context.outer, context, 0x5C);
    context.running = context.inner;
}

}

void gost_hmac_init(GostHmacContext& context, const void* key, uint64_t key_length)
{
    if (key && key_length > 0)
        set_key(context, key, key_length);
    else
        context.running = context.inner;
}

void gost_hmac_update(GostHmacContext& context, const void* data, uint64_t size)
{
    gost3411_update(context.running, data, size);
}

size_t gost_hmac_final(GostHmacContext& context, uint8_t* tag, size_t size)
{
    uint8_t digest[Gost3411Size];
    gost3411_final(context.running, digest);
    context.running = context.outer;
    gost3411_update(context.running, digest, sizeof digest);
    gost3411_final(context.running, digest);
    size = std::min(size, sizeof digest);
    std::memcpy(tag, digest, size);
    SecureZeroMemory(digest, sizeof digest);
    return size;
}

size_t gost_hmac(const void* key, uint64_t key_length, const void* message, uint64_t message_length, uint8_t* tag,
                 size_t size)
{
    ScopedHmac hmac;
    set_key(hmac, key, key_length);
    gost_hmac_update(hmac, message, message_length);
    return gost_hmac_final(hmac, tag, size);
}

void gost_hmac_expand(const void* secret, uint64_t secret_length, const void* seed, uint64_t seed_length,
                      void* output, uint64_t output_length)
{
    uint8_t chain[Gost3411Size], block[Gost3411Size]; // A(i) and output block i of the construction
    ScopedHmac hmac;
    set_key(hmac, secret, secret_length);
    gost_hmac_update(hmac, seed, seed_length);
    gost_hmac_final(hmac, chain, sizeof chain);
    for (auto next = static_cast<uint8_t*>(output); output_length > 0;) {
        gost_hmac_init(hmac, nullptr, 0);
        gost_hmac_update(hmac, chain, sizeof chain);
        ScopedHmac with_seed = hmac;
        gost_hmac_update(with_seed, seed, seed_length);
        gost_hmac_final(with_seed, block, sizeof block);
        gost_hmac_final(hmac, chain, sizeof chain);

        const uint64_t taken = std::min<uint64_t>(output_length, sizeof block);
        std::memcpy(next, block, taken);
        next += taken;
        output_length -= taken;
    }
    SecureZeroMemory(chain, sizeof chain);
    SecureZeroMemory(block, sizeof block);
}
