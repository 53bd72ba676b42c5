#include "common/streams/StreamBuffer.h"
#include "crypto/random/RandomFill.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "tests/crypto/FixedGenerator.h"

#include <gtest/gtest.h>

#include <cstring>

namespace {

using RandomRegistry = GeneratorScope;

uint8_t source_of(int32_t (*draw)(void*, size_t))
{
    uint8_t byte = 0;
    EXPECT_EQ(draw(&byte, 1), 0);
    return byte;
}

class DeadSource final : public SystemRandomSource {
    bool read(void*, size_t) override { return false; }
};

// Remembers the size of every write.
class WriteLog final : public IOStream {
public:
    ErrorCode write(const void*, uint64_t size) override
    {
        sizes.push_back(size);
        return Error::Success;
    }
    ErrorCode read(void*, uint64_t, uint64_t&) override { return Error::NotConnected; }

    std::vector<uint64_t> sizes;
};

}

TEST_F(RandomRegistry, GivesEachRoleToTheRightGenerator)
{
    Random::register_generator(new FixedGenerator(1, 1, 2), Random::flag_owned); // as the service does
    Random::register_generator(new FixedGenerator(2, 2, 1), Random::flag_owned);
    EXPECT_EQ(source_of(Random::get_block), 1);
    EXPECT_EQ(source_of(Random::get_block_fast), 2);
    EXPECT_EQ(source_of(Random::get_block_best), 1);

    Random::register_generator(new FixedGenerator(3, 2, 2), Random::flag_owned | Random::flag_default);
    EXPECT_EQ(source_of(Random::get_block), 3);
    EXPECT_EQ(source_of(Random::get_block_fast), 2) << "the earlier one wins a tie";
    EXPECT_EQ(source_of(Random::get_block_best), 1) << "the earlier one wins a tie";
}

TEST_F(RandomRegistry, RefusesAFifthGeneratorAndDeletesIt)
{
    int deleted = 0;
    for (uint8_t i = 1; i <= 4; ++i)
        Random::register_generator(new FixedGenerator(i, i, i, &deleted), Random::flag_owned);
    const auto fifth = new FixedGenerator(5, 5, 5, &deleted);
    EXPECT_THROW(Random::register_generator(fifth, Random::flag_owned), std::logic_error);
    EXPECT_EQ(deleted, 1);
    EXPECT_EQ(source_of(Random::get_block_fast), 4);
    Random::release_generators();
    EXPECT_EQ(deleted, 5);
}

TEST_F(RandomRegistry, RaisesWhenNothingCouldBeRandom)
{
    FixedGenerator borrowed(1, 1, 1);
    Random::register_generator(&borrowed, 0);
    Random::release_generators();
    uint8_t byte;
    EXPECT_THROW(Random::get_block(&byte, 1), std::logic_error);
    EXPECT_THROW(Random::get_block_fast(&byte, 1), std::logic_error);
    EXPECT_THROW(Random::get_block_best(&byte, 1), std::logic_error);
}

TEST_F(RandomRegistry, MakesTextsAndNumbers)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    const struct { uint32_t classes; size_t size; const char* alphabet; } cases[] = {
        {Random::Digits, 5, "0123456789"},
        {Random::UpperCase | Random::Digits, 200, "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"},
        {Random::LowerCase, 1, ""},
        {0, 5, ""},
    };
    for (const auto& test : cases) {
        char text[201];
        Random::get_text(test.classes, text, test.size);
        EXPECT_EQ(std::strlen(text), *test.alphabet ? test.size - 1 : 0);
        EXPECT_EQ(std::strspn(text, test.alphabet), std::strlen(text)) << text;
    }
    for (int i = 0; i < 100; ++i)
        EXPECT_LT(Random::get_number(10), 10u);
}

TEST_F(RandomRegistry, FillsAFileInPieces)
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    WriteLog log;
    std::vector<int64_t> progress;
    const auto remember = [&](int64_t done) {
        progress.push_back(done);
        return true;
    };
    EXPECT_EQ(fill_file_with_random(log, 300000, remember), Error::Success);
    EXPECT_EQ(log.sizes, (std::vector<uint64_t>{131072, 131072, 37856}));
    EXPECT_EQ(progress, (std::vector<int64_t>{0, 131072, 262144}));
    EXPECT_EQ(fill_file_with_random(log, 300000, [](int64_t done) { return done < 131072; }), Error::Cancelled);
    EXPECT_EQ(log.sizes.size(), 4u);
}

TEST_F(RandomRegistry, ADeadSourceIsNotTakenForRandomBytes)
{
    Random::register_generator(new RandomGeneratorFortuna(std::make_unique<DeadSource>()), Random::flag_owned);
    uint8_t byte;
    EXPECT_EQ(Random::get_block(&byte, 1), -1);
    StreamBuffer file;
    EXPECT_EQ(fill_file_with_random(file, 100), Error::Failure);
    EXPECT_TRUE(file.bytes().empty());
}

TEST(RandomGeneratorFortuna, GivesNewBytesEachTime)
{
    RandomGeneratorFortuna generator;
    std::array<uint8_t, 32> first{}, second{};
    EXPECT_EQ(generator.fill(first.data(), first.size()), 0);
    EXPECT_EQ(generator.fill(second.data(), second.size()), 0);
    EXPECT_NE(first, second);
    EXPECT_NE(first, (std::array<uint8_t, 32>{}));
}

TEST(RandomGeneratorISAAC, GivesThePublishedSequence)
{
    RandomGeneratorISAAC generator{RandomGeneratorISAAC::Seed{}};
    std::array<uint32_t, 4> words;
    generator.fill(words.data(), sizeof words);
    EXPECT_EQ(words, (std::array<uint32_t, 4>{0xF650E4C8, 0xE448E96D, 0x98DB2FB4, 0xF5FAD54F}));
}

TEST(RandomGeneratorISAAC, NeverHandsOutAResultTwice)
{
    RandomGeneratorISAAC whole{RandomGeneratorISAAC::Seed{}}, pieces{RandomGeneratorISAAC::Seed{}};
    std::vector<uint8_t> expected(3 * 1024), first(1500), second(100);
    whole.fill(expected.data(), expected.size());
    pieces.fill(first.data(), first.size()); // takes two rounds and drops the rest of the second
    pieces.fill(second.data(), second.size());
    EXPECT_TRUE(std::equal(first.begin(), first.end(), expected.begin()));
    EXPECT_TRUE(std::equal(second.begin(), second.end(), expected.begin() + 2048));

    RandomGeneratorISAAC one, other;
    one.fill(first.data(), first.size());
    other.fill(expected.data(), first.size());
    EXPECT_FALSE(std::equal(first.begin(), first.end(), expected.begin())) << "two generators with one seed";
}
