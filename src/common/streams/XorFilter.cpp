#include "common/streams/XorFilter.h"

#include "common/memory/PseudoRandomFill.h"

#include <algorithm>

namespace {

constexpr uint32_t Seed = 1;
constexpr uint8_t Mask = static_cast<uint8_t>(park_miller_next(Seed));
static_assert(Mask == 0xA7);

constexpr uint64_t LargestPiece = 255;

}

ErrorCode XorFilter::write(const void* data, uint64_t size)
{
    auto next = static_cast<const uint8_t*>(data);
    for (uint64_t left = size; left > 0;) {
        uint8_t piece[LargestPiece];
        const uint64_t length = std::min(left, LargestPiece);
        std::transform(next, next + length, piece, [](uint8_t byte) { return byte ^ Mask; });
        const ErrorCode result = m_inner.write(piece, length);
        if (result != Error::Success)
            return result;
        next += length;
        left -= length;
    }
    return Error::Success;
}

ErrorCode XorFilter::read(void* buffer, uint64_t size, uint64_t& count)
{
    const ErrorCode result = m_inner.read(buffer, size, count);
    if (result != Error::Success)
        return result;
    auto bytes = static_cast<uint8_t*>(buffer);
    std::transform(bytes, bytes + count, bytes, [](uint8_t byte) { return byte ^ Mask; });
    return Error::Success;
}
