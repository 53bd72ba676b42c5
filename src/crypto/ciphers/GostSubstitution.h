// GostSubstitution.h
// The round function that the GOST cipher and hash share: eight 4-bit substitutions, then a
// rotation by 11 bits. Two substitutions and the rotation are folded into one table look-up.
#pragma once

#include <array>
#include <bit>
#include <cstdint>

class GostSubstitution {
public:
    // A row is written as 16 hexadecimal digits, the first one for the value 0. The first row
    // acts on the lowest four bits.
    using Rows = std::array<uint64_t, 8>;

    explicit constexpr GostSubstitution(const Rows& rows)
    {
        for (unsigned byte = 0; byte < 4; ++byte) {
            for (unsigned value = 0; value < 256; ++value) {
                const uint32_t low = entry(rows[2 * byte], value & 15);
                const uint32_t high = entry(rows[2 * byte + 1], value >> 4);
                m_tables[byte][value] = std::rotl((high << 4 | low) << 8 * byte, 11);
            }
        }
    }

    uint32_t operator()(uint32_t value) const
    {
        return m_tables[0][value & 0xFF] ^ m_tables[1][value >> 8 & 0xFF] ^ m_tables[2][value >> 16 & 0xFF]
               ^ m_tables[3][value >> 24];
    }

private:
    static constexpr uint32_t entry(uint64_t row, unsigned value) { return row >> (60 - 4 * value) & 15; }

    std::array<std::array<uint32_t, 256>, 4> m_tables{};
};
