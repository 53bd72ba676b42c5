// The ciphers against an independent library, with many lengths.
#include "crypto/ciphers/Gost28147.h"
#include "crypto/ciphers/GostHmac.h"
#include "crypto/random/RandomGeneratorISAAC.h"

#include <gcrypt.h>
#include <gtest/gtest.h>

TEST(Ciphers, AgreeWithAnotherLibrary)
{
    gcry_check_version(nullptr);
    gcry_control(GCRYCTL_DISABLE_SECMEM, 0);
    gcry_control(GCRYCTL_INITIALIZATION_FINISHED, 0);
    char parameters[] = "1.2.643.2.2.31.1"; // id-Gost28147-89-CryptoPro-A-ParamSet
    gcry_cipher_hd_t cipher;
    ASSERT_EQ(gcry_cipher_open(&cipher, GCRY_CIPHER_GOST28147, GCRY_CIPHER_MODE_CFB, 0), 0u);
    ASSERT_EQ(gcry_cipher_ctl(cipher, GCRYCTL_SET_SBOX, parameters, sizeof parameters), 0u);

    RandomGeneratorISAAC generator{RandomGeneratorISAAC::Seed{}};
    for (size_t length = 1; length < 400; length += 7) {
        std::vector<uint8_t> plain(length), ours(length), theirs(length);
        uint32_t key[8];
        uint8_t vector[8];
        generator.fill(plain.data(), length);
        generator.fill(key, sizeof key);
        generator.fill(vector, sizeof vector);

        gost28147_cfb_encrypt(vector, plain.data(), ours.data(), length, key);
        ASSERT_EQ(gcry_cipher_setkey(cipher, key, sizeof key), 0u);
        ASSERT_EQ(gcry_cipher_setiv(cipher, vector, sizeof vector), 0u);
        ASSERT_EQ(gcry_cipher_encrypt(cipher, theirs.data(), length, plain.data(), length), 0u);
        EXPECT_EQ(ours, theirs) << length;

        std::vector<uint8_t> digest(Gost3411Size), their_digest(Gost3411Size);
        Gost3411Context context;
        gost3411_init(context);
        gost3411_update(context, plain.data(), length);
        gost3411_final(context, digest.data());
        gcry_md_hash_buffer(GCRY_MD_GOSTR3411_CP, their_digest.data(), plain.data(), length);
        EXPECT_EQ(digest, their_digest) << length;
    }
    gcry_cipher_close(cipher);
}
