#include "crypto/ciphers/Gost28147.h"
#include "tests/crypto/Hex.h"

#include <gtest/gtest.h>

namespace {

struct Cfb {
    uint32_t key[8];
    std::vector<uint8_t> vector;

    std::vector<uint8_t> encrypt(std::vector<uint8_t> data) const
    {
        gost28147_cfb_encrypt(vector.data(), data.data(), data.data(), data.size(), key);
        return data;
    }
    std::vector<uint8_t> decrypt(std::vector<uint8_t> data) const
    {
        gost28147_cfb_decrypt(vector.data(), data.data(), data.data(), data.size(), key);
        return data;
    }
};

// Key 8d5a2c83a7c70a61d61b34b51fdf42686671a35d874cfd84993663b61ed60dad
const Cfb published{{0x832c5a8d, 0x610ac7a7, 0xb5341bd6, 0x6842df1f, 0x5da37166, 0x84fd4c87, 0xb6633699, 0xad0dd61e},
                    from_hex("46606f0d8834235a")};

}

TEST(Gost28147, GivesThePublishedCiphertext)
{
    EXPECT_EQ(to_hex(published.encrypt(from_hex("d2fdf83ac1b439232eaacc980a02da33"))),
              "88b7751674a5ee2d14fe9167d05ccc40");
}

TEST(Gost28147, DeciphersEveryLengthInPlace)
{
    std::vector<uint8_t> plain;
    const std::vector<uint8_t> whole = published.encrypt(std::vector<uint8_t>(100, 0x5A));
    for (size_t length = 0; length <= 100; ++length, plain.push_back(0x5A)) {
        const std::vector<uint8_t> enciphered = published.encrypt(plain);
        EXPECT_TRUE(std::equal(enciphered.begin(), enciphered.end(), whole.begin())) << length;
        EXPECT_EQ(published.decrypt(enciphered), plain) << length;
    }
}

TEST(Gost28147, DecipheredBlockIsTheOriginal)
{
    uint32_t block[2] = {0x12345678, 0x9ABCDEF0};
    gost28147_encrypt_block(block, block, published.key);
    EXPECT_NE(block[0], 0x12345678u);
    gost28147_decrypt_block(block, block, published.key);
    EXPECT_EQ(block[0], 0x12345678u);
    EXPECT_EQ(block[1], 0x9ABCDEF0u);
}
