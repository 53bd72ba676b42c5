// SectorCiphers.h
// The ciphers of the system partition's sectors, numbered from the partition's start. Without a run-time library,
// since they work in 16-bit boot code and in drivers too.
//   GOST 28147-89, Blowfish   CBC; the initialisation vector is the enciphered 64-bit number of the sector
//   AES-256                   XTS (IEEE 1619) with a sector as its data unit
#pragma once

#include <stdint.h>

inline constexpr uint32_t ObjectKeySize = 256; // of which each cipher takes the first bytes that it needs

class GostSectorCipher {
public:
    static constexpr uint16_t Id = 1, Mode = 2; // as in the header of the crypto object

    void set_key(const uint8_t key[ObjectKeySize]); // 32 bytes
    void encipher(uint8_t* sector, uint64_t number) const;
    void decipher(uint8_t* sector, uint64_t number) const;

private:
    uint32_t m_key[8];
};

class AesSectorCipher {
public:
    static constexpr uint16_t Id = 2, Mode = 5;

    void set_key(const uint8_t key[ObjectKeySize]); // 32 bytes for the data, 32 for the tweak
    void encipher(uint8_t* sector, uint64_t number) const;
    void decipher(uint8_t* sector, uint64_t number) const;

private:
    uint32_t m_encipher_key[60];
    uint32_t m_decipher_key[60];
    uint32_t m_tweak_key[60];
};

class BlowfishSectorCipher {
public:
    static constexpr uint16_t Id = 3, Mode = 2;

    void set_key(const uint8_t key[ObjectKeySize]); // 56 bytes
    void encipher(uint8_t* sector, uint64_t number) const;
    void decipher(uint8_t* sector, uint64_t number) const;

private:
    uint32_t m_tables[18 + 4 * 256];
};
