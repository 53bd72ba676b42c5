#include "protocol/records/LogFilter.h"
#include "protocol/records/LogMessage.h"
#include "tests/support/StoredForm.h"

#include <gtest/gtest.h>

namespace {

using Bytes = std::vector<uint8_t>;

std::string formatted(const wchar_t* format, ...)
{
    LogMessage message;
    va_list arguments;
    va_start(arguments, format);
    message.set_text_utf8(format, arguments);
    va_end(arguments);
    return message.text;
}

Bytes operator+(Bytes bytes, const std::string& text)
{
    bytes.insert(bytes.end(), text.begin(), text.end());
    return bytes;
}

Bytes operator+(Bytes bytes, const Bytes& more)
{
    bytes.insert(bytes.end(), more.begin(), more.end());
    return bytes;
}

}

TEST(LogMessageCode, ShowsAndReadsItsParts)
{
    EXPECT_EQ(format_message_id(501001, false), "0-5-01001");
    EXPECT_EQ(format_message_id(501001, true), "ID:<0-5-01001>");
    EXPECT_EQ(format_message_id(12501012, false), "2-5-01012"); // digits too many
    EXPECT_EQ(parse_message_id("ID:<0-5-01001>"), 501001u);
    EXPECT_EQ(parse_message_id("ID:<2-5-01012> and more"), 2501012u);
    for (const char* text : {"", "0-5-01001", "ID:<0-5-0100>", "ID:<0-5-01001", "ID:<0-x-01001>", "id:<0-5-01001>"})
        EXPECT_FALSE(parse_message_id(text)) << text;
}

TEST(LogMessage, KeepsItsTextInOneLine)
{
    EXPECT_EQ(formatted(L"first\r\nsecond\r\n"), "first  second");
    EXPECT_EQ(formatted(L"\r\n\n"), "");
    EXPECT_EQ(formatted(L"Disk '%ls' %c: %hs.", L"\u00E4", L'E', "full"), "Disk '\xC3\xA4' E: full.");
}

TEST(LogMessage, CutsOrReplacesWhatIsTooLong)
{
    EXPECT_EQ(formatted(L"%ls", std::wstring(2000, L'x').c_str()), std::string(1024, 'x'));
    EXPECT_EQ(formatted(L"%ls", std::wstring(1024, L'\u0416').c_str()), "unable to translate message in UTF8");

    LogMessage message;
    message.set({}, 0, 0, std::string(300, 'h'), std::string(127, 'u') + "\xC3\xA4", "");
    EXPECT_EQ(message.host, std::string(255, 'h'));
    EXPECT_EQ(message.user, std::string(127, 'u')); // no half of a letter
}

TEST(LogMessage, TravelsInItsStoredForm)
{
    LogMessage message;
    message.set(DateTime(1425194430, 3 * 3600), 42, 2501012, "pc", "me@LAB", "it's \xC3\xA4");
    const Bytes bytes = Bytes{0, 6} + "me@LAB" + Bytes{0, 2} + "pc" + Bytes{0, 7} + "it's \xC3\xA4" +
                        Bytes{0, 0, 0, 42, 0, 25} + "2015-03-01T10:20:30+03:00" + Bytes{2, 5, 1, 0, 0, 0, 12};
    EXPECT_EQ(stored_form(message), bytes);

    const auto copy = from_stored_form<LogMessage>(bytes);
    EXPECT_EQ(stored_form(copy), bytes);
    EXPECT_EQ(copy.code, 2501012u);
    EXPECT_EQ(copy.time, message.time);
}

TEST(LogFilter, KeepsValuesThatAreNoConditions)
{
    LogFilter filter;
    filter.set_user("me");
    filter.set_host("pc");
    filter.set_level(3);
    filter.set_period(DateTime(0, 0), DateTime(60, 0));
    const Bytes values = Bytes{0, 2} + "me" + Bytes{0, 2} + "pc" + Bytes{0, 25} + "1970-01-01T00:00:00+00:00" +
                         Bytes{0, 25} + "1970-01-01T00:01:00+00:00" + Bytes{0, 3, 0};
    EXPECT_EQ(stored_form(filter), Bytes({0, 0, 0, 0, 0, 0, 0, 0x17}) + values);

    filter.reset();
    const auto copy = from_stored_form<LogFilter>(stored_form(filter));
    std::string user;
    uint32_t level = 0;
    EXPECT_FALSE(copy.get_user(user));
    EXPECT_EQ(user, "me");
    EXPECT_FALSE(copy.get_level(level));
    EXPECT_EQ(level, 3u);
}
