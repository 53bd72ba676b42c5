#include "common/results/ErrorCodeException.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "tests/crypto/FixedGenerator.h"
#include "tests/crypto/Hex.h"
#include "tests/support/MemoryWatch.h"

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<uint8_t>;

Bytes stored_form(const KeyContainerPassword& container)
{
    StreamBuffer stream;
    container.write(stream);
    return stream.bytes();
}

KeyContainerPassword from_stored_form(const Bytes& bytes)
{
    StreamBuffer stream(bytes);
    KeyContainerPassword container;
    container.read(stream);
    return container;
}

Bytes bytes_of(const KeyMaterial& key)
{
    return {key.data(), key.data() + key.length()};
}

class PasswordProtection : public GeneratorScope {
protected:
    PasswordProtection()
    {
        Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
        key.generate();
    }

    void replace_generator(Random::Generator* generator)
    {
        Random::release_generators();
        Random::register_generator(generator, Random::flag_owned);
    }

    KeyMaterial key;
    KeyContainerPassword container;
};

}

TEST_F(PasswordProtection, GivesTheKnownContainer)
{
    replace_generator(new CountingGenerator); // makes the salt
    Bytes salt(256), short_key(16);
    Random::get_block(salt.data(), salt.size());
    Random::get_block(short_key.data(), short_key.size());
    key.set(short_key.data(), short_key.size());

    KeyContainerPassword::DerivedKey derived;
    ASSERT_EQ(KeyContainerPassword::derive_key(L"Test", salt, derived), Error::Success);
    const auto derived_bytes = reinterpret_cast<const uint8_t*>(&derived);
    EXPECT_EQ(to_hex(Bytes(derived_bytes, derived_bytes + 40)),
              "bb159b76c82a9c2ded16226d2d10e5bdf0c119bd67b9f4cde4520ba395ff03e25ccaf5943f8f2ee6");

    ASSERT_EQ(container.encrypt(L"Test", key), Error::Success);
    EXPECT_EQ(to_hex(stored_form(container)),
              "0100" + to_hex(salt) + "0030" + "ae2dddca6f4ec8088219063ed4e81a16eaa6301bdf138dac"
                  + "e9cf3c805ad553bfea63884352155ff9776406a5695e362f");
}

TEST_F(PasswordProtection, OpensWithItsPasswordOnly)
{
    const struct { const wchar_t* password; const wchar_t* typed; ErrorCode expected; } cases[] = {
        {L"secret", L"secret", Error::Success},
        {L"Пароль €\U0001F511", L"Пароль €\U0001F511", Error::Success},
        {L"secret", L"Secret", Error::WrongKey},
        {L"secret", L"secret ", Error::WrongKey},
        {L"secret", L"", Error::OutOfMemory},
    };
    for (const auto& test : cases) {
        ASSERT_EQ(container.encrypt(test.password, key), Error::Success);
        KeyMaterial opened;
        EXPECT_EQ(from_stored_form(stored_form(container)).decrypt(test.typed, opened), test.expected);
        EXPECT_EQ(bytes_of(opened), test.expected == Error::Success ? bytes_of(key) : Bytes());
    }
}

TEST_F(PasswordProtection, NeverUsesASaltTwice)
{
    ASSERT_EQ(container.encrypt(L"secret", key), Error::Success);
    const Bytes first = stored_form(container);
    ASSERT_EQ(container.encrypt(L"secret", key), Error::Success);
    const Bytes second = stored_form(container);
    EXPECT_EQ(first.size(), 548u);
    EXPECT_FALSE(std::equal(first.begin() + 2, first.begin() + 258, second.begin() + 2));
    EXPECT_FALSE(std::equal(first.begin() + 260, first.end(), second.begin() + 260));
}

TEST_F(PasswordProtection, NoticesEveryAlteredByte)
{
    ASSERT_EQ(container.encrypt(L"secret", key), Error::Success);
    const Bytes good = stored_form(container);
    for (size_t i = 2; i < good.size(); ++i) {
        if (i == 258 || i == 259)
            continue; // the blob's length
        Bytes altered = good;
        altered[i] ^= 0x10;
        KeyMaterial opened;
        EXPECT_EQ(from_stored_form(altered).decrypt(L"secret", opened), Error::WrongKey) << i;
        EXPECT_EQ(opened.length(), 0u);
    }
}

TEST_F(PasswordProtection, RefusesWhatCannotBeProtectedOrOpened)
{
    KeyMaterial opened;
    EXPECT_EQ(to_hex(stored_form(container)), "00000000");
    EXPECT_EQ(container.decrypt(L"secret", opened), Error::NotConnected);

    ASSERT_EQ(container.encrypt(L"secret", KeyMaterial()), Error::Success);
    EXPECT_EQ(container.decrypt(L"secret", opened), Error::MalformedData) << "a key without bytes";

    const Bytes before = stored_form(container);
    EXPECT_EQ(container.encrypt(L"", key), Error::EmptyPassword);
    EXPECT_EQ(stored_form(container), before);
    EXPECT_EQ(container.encrypt(std::wstring(3, L'\0'), key), Error::OutOfMemory);
    EXPECT_TRUE(container.empty());
}

TEST_F(PasswordProtection, LeavesNeitherTheKeyNorThePasswordInMemory)
{
    const std::wstring password = L"correct horse battery staple", wrong = L"correct horse battery";
    const std::string password_start = "correct horse";
    const struct { const void* secret; size_t size; } secrets[] = {
        {key.data(), 8}, {key.data() + key.length() - 8, 8}, {password_start.data(), password_start.size()}};
    for (const auto& [secret, size] : secrets) {
        const SecretWatch watch(secret, size);
        ASSERT_EQ(container.encrypt(password, key), Error::Success);
        KeyMaterial opened;
        EXPECT_EQ(container.decrypt(wrong, opened), Error::WrongKey);
        EXPECT_EQ(container.decrypt(password, opened), Error::Success);
        EXPECT_EQ(watch.times_found(), 0u);
        delete new std::vector<uint8_t>(static_cast<const uint8_t*>(secret), static_cast<const uint8_t*>(secret) + size);
        EXPECT_EQ(watch.times_found(), 1u) << "the watch sleeps";
    }
}

TEST_F(PasswordProtection, AFailedGeneratorMakesNoProtection)
{
    replace_generator(new FailingGenerator);
    EXPECT_EQ(container.encrypt(L"secret", key), Error::Failure);
    EXPECT_TRUE(container.empty());
    try {
        key.generate();
        FAIL() << "a key that nobody generated";
    } catch (const ErrorCodeException& error) {
        EXPECT_EQ(error.code(), Error::Failure);
    }
    EXPECT_EQ(key.length(), 0u);

    Random::release_generators();
    key.fill(1);
    EXPECT_THROW(key.generate(), std::logic_error);
    EXPECT_EQ(key.length(), 0u) << "the old key is no new one";
}

TEST(KeyMaterial, KeepsAtMostItsSize)
{
    const Bytes long_key(300, 7);
    KeyMaterial key;
    key.set(long_key.data(), long_key.size());
    EXPECT_EQ(bytes_of(key), Bytes(256, 7));
    uint8_t buffer[256];
    EXPECT_EQ(key.get(buffer, 100), -1);
    EXPECT_EQ(key.get(buffer, 256), 256);
    key.set(nullptr, 0);
    EXPECT_EQ(key.get(buffer, 0), 0);
}

TEST(KeyMaterial, LeavesNoTrace)
{
    alignas(KeyMaterial) uint8_t memory[sizeof(KeyMaterial)];
    auto* key = new (memory) KeyMaterial;
    key->fill(0x77);
    key->set("short", 5); // the longer key before it must go as well
    key->~KeyMaterial();
    const volatile uint8_t* left = memory;
    for (size_t i = 0; i < KeyMaterial::MaxLength; ++i)
        ASSERT_EQ(left[i], 0) << i;
}
