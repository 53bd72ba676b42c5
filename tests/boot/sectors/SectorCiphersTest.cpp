// The ciphers of the system partition against an independent library.
#include "boot/SystemPartition.h"
#include "crypto/random/RandomGeneratorISAAC.h"

#include <gcrypt.h>
#include <gtest/gtest.h>

namespace {

struct Peer {
    int algorithm, mode;
    size_t key_size;
    bool vector_is_enciphered; // the sector's number
};

gcry_cipher_hd_t open_peer(int algorithm, int mode, const uint8_t* key, size_t key_size)
{
    char parameters[] = "1.2.643.2.2.31.1"; // id-Gost28147-89-CryptoPro-A-ParamSet
    gcry_cipher_hd_t cipher;
    EXPECT_EQ(gcry_cipher_open(&cipher, algorithm, mode, 0), 0u);
    if (algorithm == GCRY_CIPHER_GOST28147) {
        EXPECT_EQ(gcry_cipher_ctl(cipher, GCRYCTL_SET_SBOX, parameters, sizeof parameters), 0u);
    }
    EXPECT_EQ(gcry_cipher_setkey(cipher, key, key_size), 0u);
    return cipher;
}

std::vector<uint8_t> encipher_with(const Peer& peer, const uint8_t* key, uint64_t number, const std::vector<uint8_t>& plain)
{
    std::vector<uint8_t> result(plain.size());
    uint64_t vector[2] = {number, 0};
    const size_t vector_size = peer.vector_is_enciphered ? 8 : 16;
    if (peer.vector_is_enciphered) {
        const auto block_cipher = open_peer(peer.algorithm, GCRY_CIPHER_MODE_ECB, key, peer.key_size);
        EXPECT_EQ(gcry_cipher_encrypt(block_cipher, vector, vector_size, nullptr, 0), 0u);
        gcry_cipher_close(block_cipher);
    }
    const auto cipher = open_peer(peer.algorithm, peer.mode, key, peer.key_size);
    EXPECT_EQ(gcry_cipher_setiv(cipher, vector, vector_size), 0u);
    EXPECT_EQ(gcry_cipher_encrypt(cipher, result.data(), result.size(), plain.data(), plain.size()), 0u);
    gcry_cipher_close(cipher);
    return result;
}

template <class Cipher>
void compare(const Peer& peer)
{
    RandomGeneratorISAAC generator{RandomGeneratorISAAC::Seed{}};
    for (const uint64_t number : {0ull, 1ull, 0x12345678ull, 0x123456789ABull}) {
        uint8_t key[ObjectKeySize];
        std::vector<uint8_t> plain(SectorSize);
        generator.fill(key, sizeof key);
        generator.fill(plain.data(), plain.size());

        Cipher cipher;
        cipher.set_key(key);
        std::vector<uint8_t> sector = plain;
        cipher.encipher(sector.data(), number);
        EXPECT_EQ(sector, encipher_with(peer, key, number, plain)) << number;
        cipher.decipher(sector.data(), number);
        EXPECT_EQ(sector, plain) << number;
    }
}

}

TEST(SectorCiphers, AgreeWithAnotherLibrary)
{
    gcry_check_version(nullptr);
    gcry_control(GCRYCTL_DISABLE_SECMEM, 0);
    gcry_control(GCRYCTL_INITIALIZATION_FINISHED, 0);
    compare<GostSectorCipher>({GCRY_CIPHER_GOST28147, GCRY_CIPHER_MODE_CBC, 32, true});
    compare<AesSectorCipher>({GCRY_CIPHER_AES256, GCRY_CIPHER_MODE_XTS, 64, false});
    compare<BlowfishSectorCipher>({GCRY_CIPHER_BLOWFISH, GCRY_CIPHER_MODE_CBC, 56, true});
}
