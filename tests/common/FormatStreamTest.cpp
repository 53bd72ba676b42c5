#include "common/results/ErrorCodeException.h"
#include "common/streams/FormatStream.h"
#include "common/streams/StreamBuffer.h"

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<uint8_t>;

ErrorCode code_of(const std::function<void()>& action)
{
    try {
        action();
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    }
}

void write_record(FormatStream& stream)
{
    stream.write_u16(0x0102);
    stream.write_bool(true);
    stream.write_string("ab");
    stream.write_wstring(L"\u00E9");
}

void read_record(FormatStream& stream)
{
    EXPECT_EQ(stream.read_u16(), 0x0102);
    EXPECT_TRUE(stream.read_bool());
    EXPECT_EQ(stream.read_string(), "ab");
    EXPECT_EQ(stream.read_wstring(), L"\u00E9");
}

const Bytes Record = {0x01, 0x02, 0x01, 0x00, 0x02, 'a', 'b', 0, 0, 0, 2, 0xC3, 0xA9};

}

TEST(FormatStream, KeepsEveryTypeByteForByte)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    write_record(stream);
    EXPECT_EQ(buffer.bytes(), Record);
    FormatStream reader(&buffer);
    read_record(reader);

    FormatStream measuring(nullptr);
    write_record(measuring);
    EXPECT_EQ(measuring.count(), Record.size());

    StreamBuffer numbers;
    FormatStream(&numbers).write_u32(0x01020304);
    FormatStream(&numbers).write_u64(0x0506070809000102);
    FormatStream(&numbers).write_bytes({7, 8});
    EXPECT_EQ(numbers.bytes(), (Bytes{1, 2, 3, 4, 5, 6, 7, 8, 9, 0, 1, 2, 0, 0, 0, 2, 7, 8}));
    EXPECT_EQ(FormatStream(&numbers).read_u32(), 0x01020304u);
    EXPECT_EQ(FormatStream(&numbers).read_u64(), 0x0506070809000102u);
    EXPECT_EQ(FormatStream(&numbers).read_bytes(), (Bytes{7, 8}));
}

TEST(FormatStream, RefusesWhatIsCutShort)
{
    for (size_t length = 0; length < Record.size(); ++length) {
        StreamBuffer buffer(Bytes(Record.begin(), Record.begin() + length));
        FormatStream stream(&buffer);
        EXPECT_EQ(code_of([&] { read_record(stream); }), Error::MalformedData) << length;
    }
}

TEST(FormatStream, TakesNoMemoryForBytesThatNeverCome)
{
    StreamBuffer buffer(Bytes{0xFF, 0xFF, 0xFF, 0xF0, 1, 2, 3});
    EXPECT_EQ(code_of([&] { FormatStream(&buffer).read_bytes(); }), Error::MalformedData);
}

TEST(FormatStream, RefusesTextsThatItCannotKeep)
{
    StreamBuffer buffer(Bytes{0, 0, 0, 2, 0xC3, 0x28});
    EXPECT_EQ(code_of([&] { FormatStream(&buffer).read_wstring(); }), Error::MalformedData);

    StreamBuffer written;
    EXPECT_EQ(code_of([&] { FormatStream(&written).write_string(std::string(65536, 'x')); }), Error::InvalidArgument);
    EXPECT_TRUE(written.bytes().empty());
    EXPECT_EQ(code_of([] { FormatStream(nullptr).read_u8(); }), Error::NotConnected);
}

TEST(FormatStream, LengthMatchesTheBytesOfOddTexts)
{
    const std::wstring pair = std::wstring(511, L'x') + L"\U0001F600" + std::wstring(87, L'y');
    const std::wstring lone_halves = std::wstring(511, L'x') + wchar_t(0xD83D) + L"z" + wchar_t(0xDE00);
    for (const std::wstring& text : {pair, lone_halves}) {
        StreamBuffer buffer;
        FormatStream(&buffer).write_wstring(text);
        EXPECT_EQ(FormatStream(&buffer).read_u32(), buffer.bytes().size() - 4);
    }
    StreamBuffer buffer;
    FormatStream(&buffer).write_wstring(pair);
    EXPECT_EQ(FormatStream(&buffer).read_wstring(), pair);
}
