// CbcSector.h
// Cipher block chaining over one sector, for ciphers of 64-bit blocks.
// The functions given change a block in place.
#pragma once

#include <stdint.h>
#include <string.h>

struct CipherBlock {
    uint32_t words[2];

    void operator^=(const CipherBlock& other)
    {
        words[0] ^= other.words[0];
        words[1] ^= other.words[1];
    }
};

template <class Encipher>
void cbc_encipher(uint8_t* sector, uint64_t number, Encipher encipher)
{
    CipherBlock last{{uint32_t(number), uint32_t(number >> 32)}}, block;
    encipher(last);
    for (uint8_t* const end = sector + 512; sector < end; sector += sizeof block) {
        memcpy(&block, sector, sizeof block);
        last ^= block;
        encipher(last);
        memcpy(sector, &last, sizeof last);
    }
}

template <class Encipher, class Decipher>
void cbc_decipher(uint8_t* sector, uint64_t number, Encipher encipher, Decipher decipher)
{
    CipherBlock last{{uint32_t(number), uint32_t(number >> 32)}}, block;
    encipher(last);
    for (uint8_t* const end = sector + 512; sector < end; sector += sizeof block) {
        memcpy(&block, sector, sizeof block);
        const CipherBlock next = block;
        decipher(block);
        block ^= last;
        memcpy(sector, &block, sizeof block);
        last = next;
    }
}
