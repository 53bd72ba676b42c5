#include "crypto/ciphers/Gost3411.h"

#include "crypto/ciphers/GostSubstitution.h"

#include <algorithm>
#include <cstring>
#include <emmintrin.h>

namespace {

constexpr GostSubstitution substitute({0xA4568137DCE092BF, 0x5F402DB91763CEA8, 0x7FCE94103B526A8D, 0x4A7C0F28E165DB93,
                                       0x764B9C2A180EFD35, 0x7624D9F0A15B8EC3, 0xDE41705A3C8F629B, 0x13A95B4F867ED02C});

// 256 bits, the least significant part first.
struct Block {
    uint64_t parts[4];
};

Block operator^(const Block& left, const Block& right)
{
    return {{left.parts[0] ^ right.parts[0], left.parts[1] ^ right.parts[1], left.parts[2] ^ right.parts[2],
             left.parts[3] ^ right.parts[3]}};
}

template <typename Source> Block load(const Source* source)
{
    Block block;
    std::memcpy(&block, source, sizeof block);
    return block;
}

// The standard's transformation A.
Block shift_and_mix(const Block& block)
{
    return {{block.parts[1], block.parts[2], block.parts[3], block.parts[0] ^ block.parts[1]}};
}

// The standard's transformation P: byte k of each of the four parts makes word k of the key.
void make_key(const Block& block, uint32_t key[8])
{
    const __m128i parts_01 = _mm_loadu_si128(reinterpret_cast<const __m128i*>(block.parts));
    const __m128i parts_23 = _mm_loadu_si128(reinterpret_cast<const __m128i*>(block.parts + 2));
    const __m128i pairs_01 = _mm_unpacklo_epi8(parts_01, _mm_srli_si128(parts_01, 8));
    const __m128i pairs_23 = _mm_unpacklo_epi8(parts_23, _mm_srli_si128(parts_23, 8));
    _mm_storeu_si128(reinterpret_cast<__m128i*>(key), _mm_unpacklo_epi16(pairs_01, pairs_23));
    _mm_storeu_si128(reinterpret_cast<__m128i*>(key + 4), _mm_unpackhi_epi16(pairs_01, pairs_23));
}

// The four parts of the chaining value, each enciphered with its own key. The four run side by
// side: a single one spends most of its time waiting for its own table look-ups.
Block encipher_parts(const Block& block, const uint32_t keys[4][8])
{
    uint32_t first[4], second[4];
    for (int part = 0; part < 4; ++part) {
        first[part] = static_cast<uint32_t>(block.parts[part]);
        second[part] = static_cast<uint32_t>(block.parts[part] >> 32);
    }
    for (int round = 0; round < 32; round += 2) {
        const int key_1 = round < 24 ? round & 7 : 31 - round;
        const int key_2 = round < 24 ? key_1 + 1 : key_1 - 1;
        for (int part = 0; part < 4; ++part)
            second[part] ^= substitute(first[part] + keys[part][key_1]);
        for (int part = 0; part < 4; ++part)
            first[part] ^= substitute(second[part] + keys[part][key_2]);
    }
    Block result;
    for (int part = 0; part < 4; ++part)
        result.parts[part] = static_cast<uint64_t>(first[part]) << 32 | second[part];
    return result;
}

// The standard's mixing transformation: a shift register of sixteen 16-bit words, moved by steps.
template <int Steps> Block mix(const Block& block)
{
    uint16_t words[16 + Steps];
    std::memcpy(words, &block, sizeof block);
    for (int i = 0; i < Steps; ++i)
        words[i + 16] = words[i] ^ words[i + 1] ^ words[i + 2] ^ words[i + 3] ^ words[i + 12] ^ words[i + 15];
    return load(words + Steps);
}

void compress(uint32_t hash[8], const Block& message)
{
    constexpr Block third_constant{{0xFF00FF00FF00FF00, 0x00FF00FF00FF00FF, 0xFF0000FF00FFFF00, 0xFF00FFFF000000FF}};

    const Block chained = load(hash);
    Block u = chained, v = message;
    uint32_t keys[4][8];
    make_key(u ^ v, keys[0]);
    for (int i = 1; i < 4; ++i) {
        u = shift_and_mix(u);
        if (i == 2)
            u = u ^ third_constant;
        v = shift_and_mix(shift_and_mix(v));
        make_key(u ^ v, keys[i]);
    }
    const Block enciphered = encipher_parts(chained, keys);
    const Block result = mix<61>(chained ^ mix<1>(message ^ mix<12>(enciphered)));
    std::memcpy(hash, &result, sizeof result);
}

void add_to_sum(uint32_t sum[8], const Block& message)
{
    uint32_t words[8];
    std::memcpy(words, &message, sizeof words);
    uint64_t carry = 0;
    for (int i = 0; i < 8; ++i) {
        carry += static_cast<uint64_t>(sum[i]) + words[i];
        sum[i] = static_cast<uint32_t>(carry);
        carry >>= 32;
    }
}

void add_to_length(uint32_t length[8], uint32_t bits)
{
    length[0] += bits;
    if (length[0] < bits)
        ++length[1];
}

void absorb(Gost3411Context& context, const uint8_t* data, uint32_t bits)
{
    const Block message = load(data);
    add_to_sum(context.sum, message);
    compress(context.hash, message);
    add_to_length(context.length, bits);
}

}

void gost3411_init(Gost3411Context& context)
{
    context = {};
}

void gost3411_update(Gost3411Context& context, const void* data, uint64_t size)
{
    auto next = static_cast<const uint8_t*>(data);
    while (size > 0) {
        if (context.partial_count == Gost3411Size) {
            absorb(context, context.partial, 256);
            context.partial_count = 0;
        }
        if (context.partial_count == 0) {
            for (; size > Gost3411Size; size -= Gost3411Size, next += Gost3411Size)
                absorb(context, next, 256);
        }
        const uint64_t taken = std::min(size, Gost3411Size - context.partial_count);
        std::memcpy(context.partial + context.partial_count, next, taken);
        context.partial_count += taken;
        next += taken;
        size -= taken;
    }
}

void gost3411_final(Gost3411Context& context, uint8_t digest[Gost3411Size])
{
    if (context.partial_count > 0) {
        std::memset(context.partial + context.partial_count, 0, Gost3411Size - context.partial_count);
        absorb(context, context.partial, static_cast<uint32_t>(context.partial_count * 8));
    }
    compress(context.hash, load(context.length));
    compress(context.hash, load(context.sum));
    std::memcpy(digest, context.hash, Gost3411Size);
}
