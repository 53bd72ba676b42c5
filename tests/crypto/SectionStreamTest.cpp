#include "common/streams/StreamBuffer.h"
#include "crypto/header/HashFilter.h"
#include "crypto/header/SectionStream.h"
#include "tests/crypto/Hex.h"

#include <gtest/gtest.h>

#include <stdexcept>

namespace {

class FullDisk final : public IOStream {
public:
    ErrorCode write(const void*, uint64_t) override { return Error::NoSpace; }
    ErrorCode read(void*, uint64_t, uint64_t&) override { return Error::InputOutput; }
};

std::string digest_of(HashFilter& filter)
{
    std::vector<uint8_t> digest(Gost3411Size);
    filter.get_digest(digest.data(), digest.size());
    return to_hex(digest);
}

}

TEST(SectionStream, WritesAndReadsSectionsByteForByte)
{
    StreamBuffer file;
    SectionStream out(&file, 20480);
    out.set_id(10);
    out.write("ABC", 3);
    ASSERT_EQ(out.write_section(), Error::Success);
    EXPECT_EQ(to_hex(file.bytes()), "000a0000000000000003414243");
    out.set_id(11);
    ASSERT_EQ(out.write_section(), Error::Success) << "an empty section";

    SectionStream in(&file, 1);
    ASSERT_EQ(in.read_section(), Error::Success);
    EXPECT_EQ(in.id(), 10);
    char text[8] = {};
    uint64_t count = 0;
    EXPECT_EQ(in.read(text, sizeof text, count), Error::Success);
    EXPECT_EQ(std::string(text, count), "ABC");
    ASSERT_EQ(in.read_section(), Error::Success);
    EXPECT_EQ(in.id(), 11);
    EXPECT_EQ(in.length(), 0u);
    EXPECT_EQ(in.read_section(), Error::NotEnoughData) << "the end of the file";
}

TEST(SectionStream, GrowsByWholeCapacities)
{
    const std::vector<uint8_t> payload(50000, 1);
    StreamBuffer file;
    SectionStream in_steps(&file, 20480), at_once(&file, 20480);
    in_steps.write(payload.data(), 20000);
    in_steps.write(payload.data(), 10000);
    at_once.write(payload.data(), 50000);
    EXPECT_EQ(in_steps.capacity(), 40960u);
    EXPECT_EQ(at_once.capacity(), 61440u);
    ASSERT_EQ(in_steps.write_section(), Error::Success);
    EXPECT_EQ(file.bytes().size(), 30010u);
}

TEST(SectionStream, RefusesWhatIsCutShort)
{
    const struct { const char* bytes; ErrorCode expected; } cases[] = {
        {"", Error::NotEnoughData},
        {"00", Error::MalformedData},
        {"000a", Error::MalformedData},
        {"000a00000000", Error::MalformedData},
        {"000a00000000000000044142", Error::MalformedData},
        {"000affffffffffffffff4142", Error::MalformedData},
    };
    for (const auto& test : cases) {
        StreamBuffer file(from_hex(test.bytes));
        EXPECT_EQ(SectionStream(&file, 16).read_section(), test.expected) << test.bytes;
    }
    FullDisk disk;
    EXPECT_EQ(SectionStream(&disk, 16).read_section(), Error::InputOutput);
    EXPECT_EQ(SectionStream(&disk, 16).write_section(), Error::Failure);
}

TEST(HashFilter, DigestsWhatPassedAndNothingElse)
{
    const std::string abc = "b285056dbf18d7392d7677369524dd14747459ed8143997e163b2986f92fd42c";
    StreamBuffer file;
    HashFilter filter(&file);
    filter.write("abc", 3);
    EXPECT_EQ(digest_of(filter), abc);

    filter.reset();
    char text[16];
    uint64_t count = 0;
    EXPECT_EQ(filter.read(text, sizeof text, count), Error::Success);
    EXPECT_EQ(digest_of(filter), abc);

    HashFilter only_digest(nullptr);
    only_digest.write("abc", 3);
    EXPECT_EQ(only_digest.read(text, 1, count), Error::NotConnected);
    EXPECT_THROW(only_digest.get_digest(reinterpret_cast<uint8_t*>(text), 31), std::logic_error);
    EXPECT_EQ(digest_of(only_digest), abc);

    FullDisk disk;
    HashFilter refused(&disk);
    EXPECT_EQ(refused.write("abc", 3), Error::NoSpace);
    EXPECT_EQ(digest_of(refused), "981e5f3ca30c841487830f84fb433e13ac1101569b9c13584ac483234cd656c0");
}
