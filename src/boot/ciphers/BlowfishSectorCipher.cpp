#include "boot/ciphers/CbcSector.h"
#include "boot/ciphers/PiDigits.h"
#include "boot/ciphers/SectorCiphers.h"

namespace {

constexpr int Rounds = 16;
constexpr int RoundKeys = Rounds + 2;
constexpr int KeyWords = 14;

uint32_t mix(const uint32_t* boxes, uint32_t x)
{
    return ((boxes[x >> 24] + boxes[256 + (x >> 16 & 255)]) ^ boxes[512 + (x >> 8 & 255)]) + boxes[768 + (x & 255)];
}

// Deciphering takes the same round keys from the last to the first.
template <int First, int Step>
void run(const uint32_t* tables, uint32_t& left, uint32_t& right)
{
    const uint32_t* round_key = tables + First;
    for (int round = 0; round < Rounds; round += 2) {
        left ^= *round_key;
        right ^= mix(tables + RoundKeys, left) ^ round_key[Step];
        left ^= mix(tables + RoundKeys, right);
        round_key += 2 * Step;
    }
    const uint32_t swapped = left ^ *round_key;
    left = right ^ round_key[Step];
    right = swapped;
}

// The cipher's words are big-endian.
template <int First, int Step>
void run(const uint32_t* tables, CipherBlock& block)
{
    uint32_t left = __builtin_bswap32(block.words[0]), right = __builtin_bswap32(block.words[1]);
    run<First, Step>(tables, left, right);
    block = {{__builtin_bswap32(left), __builtin_bswap32(right)}};
}

void encipher_block(const uint32_t* tables, CipherBlock& block) { run<0, 1>(tables, block); }
void decipher_block(const uint32_t* tables, CipherBlock& block) { run<RoundKeys - 1, -1>(tables, block); }

}

void BlowfishSectorCipher::set_key(const uint8_t key[ObjectKeySize])
{
    memcpy(m_tables, pi_digits, sizeof m_tables);
    for (int i = 0; i < RoundKeys; ++i) {
        uint32_t word;
        memcpy(&word, key + i % KeyWords * sizeof word, sizeof word);
        m_tables[i] ^= __builtin_bswap32(word);
    }
    uint32_t left = 0, right = 0;
    for (uint32_t* next = m_tables; next < m_tables + sizeof m_tables / sizeof *m_tables; next += 2) {
        run<0, 1>(m_tables, left, right);
        next[0] = left;
        next[1] = right;
    }
}

void BlowfishSectorCipher::encipher(uint8_t* sector, uint64_t number) const
{
    cbc_encipher(sector, number, [this](CipherBlock& block) { encipher_block(m_tables, block); });
}

void BlowfishSectorCipher::decipher(uint8_t* sector, uint64_t number) const
{
    cbc_decipher(sector, number, [this](CipherBlock& block) { encipher_block(m_tables, block); },
                 [this](CipherBlock& block) { decipher_block(m_tables, block); });
}
