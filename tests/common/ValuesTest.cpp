#include "common/streams/FormatStream.h"
#include "common/streams/StreamBuffer.h"
#include "common/values/DateTime.h"
#include "common/values/Guid.h"
#include "common/values/Version.h"

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<uint8_t>;

template <typename Value> Bytes stored(const Value& value)
{
    StreamBuffer buffer;
    FormatStream stream(&buffer);
    value.write(stream);
    FormatStream measuring(nullptr);
    value.write(measuring);
    EXPECT_EQ(measuring.count(), buffer.bytes().size());

    Value read;
    read.read(stream);
    EXPECT_TRUE(read == value);
    return buffer.bytes();
}

}

TEST(Guid, KeepsItsTextAndItsBytes)
{
    const std::string text = "00112233-4455-6677-8899-aabbccddeeff";
    Guid guid;
    EXPECT_EQ(guid.to_wstring(), L"00000000-0000-0000-0000-000000000000");
    ASSERT_EQ(guid.parse(text), 0);
    EXPECT_EQ(guid.to_string(), "00112233-4455-6677-8899-AABBCCDDEEFF");
    EXPECT_EQ(stored(guid), (Bytes{0x33, 0x22, 0x11, 0, 0x55, 0x44, 0x77, 0x66, 0x88, 0x99, 0xAA, 0xBB, 0xCC, 0xDD, 0xEE, 0xFF}));

    const Guid before = guid;
    for (const std::string& wrong : {'{' + text + '}', text.substr(1), std::string("00112233-4455-6677-88990aabbccddeeff"),
                                     std::string("0x112233-4455-6677-8899-aabbccddeeff"),
                                     std::string("00112233-4455-6677-8899-aabbccddeefg")}) {
        EXPECT_EQ(guid.parse(wrong), -1) << wrong;
        EXPECT_EQ(guid, before);
    }
    ASSERT_EQ(guid.generate(), Error::Success);
    EXPECT_NE(guid, before);
    char small[15];
    EXPECT_THROW(guid.get(small, sizeof small), std::logic_error);
}

TEST(DateTime, ShowsAMomentInItsOwnZone)
{
    const struct {
        DateTime moment;
        const char* pattern;
        const char* expected;
    } cases[] = {
        {{0, 14400}, "%Y-%m-%dT%H:%M:%S%z", "1970-01-01T04:00:00+04:00"},
        {{86400, -12600}, "%Y-%m-%dT%H:%M:%S%z", "1970-01-01T20:30:00-03:30"},
        {{86400, -1800}, "%z", "-00:30"},
        {{1399365296, 0}, "%L|%y|%b|100%%", "May  6 08:34:56|14|May|100%"},
        {{INT64_MAX, 14400}, "%Y", "1900"}, // a forged one; the checked build traps the overflow
        {{INT64_MIN, -14400}, "%Y", "1900"},
        {{0, 0}, "%H%Q", ""},
        {{0, 0}, "%", ""},
    };
    for (const auto& [moment, pattern, expected] : cases)
        EXPECT_EQ(moment.format(pattern), expected);
}

TEST(DateTime, ReadsIsoTextsOfOneShapeOnly)
{
    DateTime moment;
    ASSERT_EQ(moment.parse_iso("2014-05-06T12:34:56+04:00"), 25);
    EXPECT_EQ(moment, DateTime(1399365296, 14400));
    ASSERT_EQ(moment.parse_iso("2014-05-06T12:94:56-00:30"), 25);
    EXPECT_EQ(moment.to_iso_text(), "2014-05-06T13:34:56-00:30");
    const DateTime before = moment;
    for (const char* wrong : {"", "2014-05-06T12:34:56", "2014-05-06 12:34:56+04:00", "2014-05-06T12:34:56 04:00",
                              "2014-05--6T12:34:56+04:00", "2014-05-06T12:34:56+04:0x"})
        EXPECT_EQ(moment.parse_iso(wrong), -1) << wrong;
    EXPECT_EQ(moment, before);
}

TEST(DateTime, StoresItsZoneInMinutes)
{
    EXPECT_EQ(stored(DateTime(0x0102030405, -12600)), (Bytes{0, 0, 0, 1, 2, 3, 4, 5, 0xFF, 0x2E}));
}

TEST(Version, ReadsMajorAndMinor)
{
    Version version;
    EXPECT_EQ(version.parse(L"1.10"), Error::Success);
    EXPECT_EQ(version.to_string(), "1.10");
    EXPECT_EQ(stored(version), (Bytes{1, 10}));
    EXPECT_EQ(version, Version::from_u16(0x010A));
    for (const wchar_t* wrong : {L"1.2x", L"12", L""})
        EXPECT_EQ(version.parse(wrong), Error::MalformedData) << wrong;
    EXPECT_EQ(version.parse(L"300."), Error::Success);
    EXPECT_EQ(version, (Version{44, 0}));
}
