// The vector operations of the digest in plain C++: a processor that has just started has its vector unit off.
#pragma once

#include <stdint.h>

struct __m128i {
    uint8_t bytes[16];
};

inline __m128i _mm_loadu_si128(const __m128i* from) { return *from; }
inline void _mm_storeu_si128(__m128i* to, __m128i value) { *to = value; }

inline __m128i _mm_srli_si128(__m128i value, int count)
{
    __m128i result{};
    for (int i = 0; i + count < 16; ++i)
        result.bytes[i] = value.bytes[i + count];
    return result;
}

// Elements of `width` bytes, in turn from both, beginning at byte `from`.
inline __m128i interleave(const __m128i& left, const __m128i& right, int from, int width)
{
    __m128i result;
    for (int i = 0; i < 16; ++i)
        result.bytes[i] = (i / width % 2 ? right : left).bytes[from + i / width / 2 * width + i % width];
    return result;
}

inline __m128i _mm_unpacklo_epi8(__m128i left, __m128i right) { return interleave(left, right, 0, 1); }
inline __m128i _mm_unpacklo_epi16(__m128i left, __m128i right) { return interleave(left, right, 0, 2); }
inline __m128i _mm_unpackhi_epi16(__m128i left, __m128i right) { return interleave(left, right, 8, 2); }
