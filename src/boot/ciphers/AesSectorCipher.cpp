#include "boot/ciphers/SectorCiphers.h"

#include <string.h>

namespace {

constexpr int Rounds = 14;
constexpr int KeyWords = 4 * (Rounds + 1);

constexpr uint32_t rotate_left(uint32_t x, int bits) { return x << bits | x >> (32 - bits); }

// Multiplication in the cipher's field.
constexpr uint8_t twice(uint8_t x) { return x << 1 ^ (x & 0x80 ? 0x1B : 0); }
constexpr uint8_t times(uint8_t x, int factor)
{
    uint8_t product = 0;
    for (; factor; factor >>= 1, x = twice(x))
        if (factor & 1)
            product ^= x;
    return product;
}

// Each step's substitution, and the column that it makes of one byte; the other three bytes' columns are rotations.
struct Tables {
    uint8_t box[256]{};
    uint8_t inverse_box[256]{};
    uint32_t columns[256]{};
    uint32_t inverse_columns[256]{};

    constexpr Tables()
    {
        uint8_t power = 1, inverse = 1; // of 3, and of 1/3
        do {
            power ^= twice(power);
            inverse ^= inverse << 1;
            inverse ^= inverse << 2;
            inverse ^= inverse << 4;
            if (inverse & 0x80)
                inverse ^= 0x09;
            const uint32_t doubled = inverse * 0x0101u; // so that shifts rotate
            box[power] = (doubled ^ doubled >> 7 ^ doubled >> 6 ^ doubled >> 5 ^ doubled >> 4) ^ 0x63;
        } while (power != 1);
        box[0] = 0x63;
        for (int i = 0; i < 256; ++i)
            inverse_box[box[i]] = i;
        for (int i = 0; i < 256; ++i) {
            columns[i] = column(box[i], 2, 1, 1, 3);
            inverse_columns[i] = column(inverse_box[i], 14, 9, 13, 11);
        }
    }

private:
    static constexpr uint32_t column(uint8_t x, int a, int b, int c, int d)
    {
        return times(x, a) | times(x, b) << 8 | times(x, c) << 16 | uint32_t(times(x, d)) << 24;
    }
};

constexpr Tables tables;

struct Block {
    uint32_t words[4];

    void operator^=(const Block& other)
    {
        for (int i = 0; i < 4; ++i)
            words[i] ^= other.words[i];
    }
};

// Byte i of word i each, substituted.
uint32_t substitute(const uint8_t* box, uint32_t x0, uint32_t x1, uint32_t x2, uint32_t x3)
{
    return box[x0 & 255] | box[x1 >> 8 & 255] << 8 | box[x2 >> 16 & 255] << 16 | uint32_t(box[x3 >> 24]) << 24;
}

// The rows move by Shift when enciphering, the other way when deciphering.
template <int Shift>
void run(Block& block, const uint32_t* key, const uint32_t* columns, const uint8_t* box)
{
    Block next;
    for (int i = 0; i < 4; ++i)
        block.words[i] ^= *key++;
    for (int round = 1; round < Rounds; ++round) {
        for (int i = 0; i < 4; ++i)
            next.words[i] = columns[block.words[i] & 255] ^ rotate_left(columns[block.words[(i + Shift) & 3] >> 8 & 255], 8)
                            ^ rotate_left(columns[block.words[(i + 2) & 3] >> 16 & 255], 16)
                            ^ rotate_left(columns[block.words[(i - Shift) & 3] >> 24], 24) ^ *key++;
        block = next;
    }
    for (int i = 0; i < 4; ++i)
        next.words[i] = substitute(box, block.words[i], block.words[(i + Shift) & 3], block.words[(i + 2) & 3],
                                   block.words[(i - Shift) & 3]) ^ *key++;
    block = next;
}

void encipher_block(Block& block, const uint32_t* key) { run<1>(block, key, tables.columns, tables.box); }
void decipher_block(Block& block, const uint32_t* key) { run<-1>(block, key, tables.inverse_columns, tables.inverse_box); }

void expand(const uint8_t* key, uint32_t words[KeyWords])
{
    memcpy(words, key, 32);
    uint8_t round_constant = 1;
    for (int i = 8; i < KeyWords; ++i) {
        uint32_t x = words[i - 1];
        if (i % 4 == 0)
            x = substitute(tables.box, x, x, x, x);
        if (i % 8 == 0) {
            x = rotate_left(x, 24) ^ round_constant;
            round_constant = twice(round_constant);
        }
        words[i] = words[i - 8] ^ x;
    }
}

// The same round keys from the last to the first, those in the middle as deciphering needs them.
void invert(const uint32_t from[KeyWords], uint32_t to[KeyWords])
{
    for (int i = 0; i < KeyWords; ++i) {
        const uint32_t x = from[KeyWords - 4 - i / 4 * 4 + i % 4];
        const auto column = [x](int byte) { return tables.inverse_columns[tables.box[x >> 8 * byte & 255]]; };
        const bool outer = i < 4 || i >= KeyWords - 4;
        to[i] = outer ? x : column(0) ^ rotate_left(column(1), 8) ^ rotate_left(column(2), 16) ^ rotate_left(column(3), 24);
    }
}

template <class Change>
void xts(uint8_t* sector, uint64_t number, const uint32_t* tweak_key, Change change)
{
    Block tweak{{uint32_t(number), uint32_t(number >> 32), 0, 0}}, block;
    encipher_block(tweak, tweak_key);
    for (uint8_t* const end = sector + 512; sector < end; sector += sizeof block) {
        memcpy(&block, sector, sizeof block);
        block ^= tweak;
        change(block);
        block ^= tweak;
        memcpy(sector, &block, sizeof block);

        const uint32_t carry = tweak.words[3] >> 31 ? 0x87 : 0;
        for (int i = 3; i > 0; --i)
            tweak.words[i] = tweak.words[i] << 1 | tweak.words[i - 1] >> 31;
        tweak.words[0] = tweak.words[0] << 1 ^ carry;
    }
}

}

void AesSectorCipher::set_key(const uint8_t key[ObjectKeySize])
{
    expand(key, m_encipher_key);
    invert(m_encipher_key, m_decipher_key);
    expand(key + 32, m_tweak_key);
}

void AesSectorCipher::encipher(uint8_t* sector, uint64_t number) const
{
    xts(sector, number, m_tweak_key, [this](Block& block) { encipher_block(block, m_encipher_key); });
}

void AesSectorCipher::decipher(uint8_t* sector, uint64_t number) const
{
    xts(sector, number, m_tweak_key, [this](Block& block) { decipher_block(block, m_decipher_key); });
}
