#include "crypto/ciphers/GostHmac.h"
#include "tests/crypto/Hex.h"

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<uint8_t>;

// The message in pieces of the given size.
Bytes digest(const Bytes& message, size_t piece = SIZE_MAX)
{
    Gost3411Context context;
    gost3411_init(context);
    for (size_t start = 0; start < message.size();) {
        const size_t taken = std::min(piece, message.size() - start);
        gost3411_update(context, message.data() + start, taken);
        start += taken;
    }
    Bytes result(Gost3411Size);
    gost3411_final(context, result.data());
    return result;
}

Bytes hmac(const Bytes& key, const Bytes& message)
{
    Bytes tag(Gost3411Size);
    EXPECT_EQ(gost_hmac(key.data(), key.size(), message.data(), message.size(), tag.data(), tag.size()), tag.size());
    return tag;
}

Bytes counting(size_t size)
{
    Bytes bytes(size);
    for (size_t i = 0; i < size; ++i)
        bytes[i] = static_cast<uint8_t>(i * 7 + (i >> 8));
    return bytes;
}

Bytes operator+(Bytes left, const Bytes& right)
{
    left.insert(left.end(), right.begin(), right.end());
    return left;
}

}

TEST(Gost3411, GivesThePublishedDigests)
{
    EXPECT_EQ(to_hex(digest({})), "981e5f3ca30c841487830f84fb433e13ac1101569b9c13584ac483234cd656c0");
    EXPECT_EQ(to_hex(digest({'a', 'b', 'c'})), "b285056dbf18d7392d7677369524dd14747459ed8143997e163b2986f92fd42c");
}

TEST(Gost3411, DoesNotDependOnHowAMessageIsCut)
{
    for (const size_t size : {31, 32, 33, 63, 64, 65, 96, 1000}) {
        const Bytes message = counting(size);
        const Bytes whole = digest(message);
        for (const size_t piece : {1, 5, 31, 32, 33, 64, 100})
            EXPECT_EQ(digest(message, piece), whole) << size << " bytes in pieces of " << piece;
    }
}

TEST(GostHmac, GivesThePublishedTag)
{
    Bytes key(32);
    for (uint8_t i = 0; i < 32; ++i)
        key[i] = i;
    EXPECT_EQ(to_hex(hmac(key, from_hex("0126bdb87800af214341456563780100"))),
              "bad70b61c41095bc47e1141cfaed42726a5ceebd62ce75dbbb9ad76cda9f72f7");
}

TEST(GostHmac, LongKeysCountAsTheirDigest)
{
    EXPECT_EQ(hmac(counting(256), counting(50)), hmac(digest(counting(256)), counting(50)));
}

TEST(GostHmac, KeepsTheKeyForTheNextMessage)
{
    const Bytes key = counting(20), message = counting(70);
    GostHmacContext context;
    Bytes first(32), second(32);
    gost_hmac_init(context, key.data(), key.size());
    gost_hmac_update(context, message.data(), message.size());
    gost_hmac_final(context, first.data(), first.size());
    gost_hmac_init(context, nullptr, 0);
    gost_hmac_update(context, message.data(), message.size());
    gost_hmac_final(context, second.data(), second.size());
    EXPECT_EQ(first, second);
    EXPECT_EQ(first, hmac(key, message));
}

TEST(GostHmac, ExpandsAsTheConstructionSays)
{
    const Bytes secret = counting(40), seed = counting(9);
    const Bytes a1 = hmac(secret, seed), a2 = hmac(secret, a1), a3 = hmac(secret, a2);
    const Bytes expected = hmac(secret, a1 + seed) + hmac(secret, a2 + seed) + hmac(secret, a3 + seed);
    for (const size_t length : {0, 1, 32, 40, 64, 96}) {
        Bytes output(length + 1, 0xEE);
        gost_hmac_expand(secret.data(), secret.size(), seed.data(), seed.size(), output.data(), length);
        EXPECT_TRUE(std::equal(output.begin(), output.end() - 1, expected.begin())) << length;
        EXPECT_EQ(output.back(), 0xEE) << length;
    }
}
