#include "common/memory/PseudoRandomFill.h"
#include "common/text/Hexadecimal.h"
#include "common/text/TextConversion.h"
#include "common/text/TextFormat.h"

#include <gtest/gtest.h>

TEST(TextConversion, KeepsTextsOfAnyLength)
{
    const std::wstring text = std::wstring(511, L'x') + L"\U0001F600\u0416" + std::wstring(2000, L'y');
    std::string narrow;
    std::wstring wide;
    ASSERT_EQ(wide_to_utf8(text, narrow), 0);
    EXPECT_EQ(utf8_to_wchar(narrow.data(), narrow.size(), wide), 0);
    EXPECT_EQ(wide, text);
    ASSERT_EQ(wide_to_multibyte(L"\u0416\u0437", 1251, narrow), 0);
    EXPECT_EQ(narrow, "\xC6\xE7");
    EXPECT_EQ(multibyte_to_wide(narrow, 1251, wide), 0);
    EXPECT_EQ(wide, L"\u0416\u0437");
    EXPECT_EQ(ansi_to_utf8("plain", narrow), 0);
    EXPECT_EQ(narrow, "plain");
}

TEST(TextConversion, TellsWhatItCannotConvert)
{
    std::string narrow = "before";
    std::wstring wide;
    EXPECT_EQ(utf8_to_wchar("\xC3\x28", 2, wide), -1);
    EXPECT_EQ(utf8_to_wchar("", 0, wide), -1);
    EXPECT_EQ(wide_to_utf8(L"", narrow), -1);
    EXPECT_EQ(multibyte_to_wide("x", 7, wide), -1);
    EXPECT_EQ(wide_to_encoding(TextEncoding(1), L"x", narrow), Error::UnsupportedFormat);
    EXPECT_EQ(encoding_to_wide(TextEncoding::Utf8, "\xC3\x28", wide), Error::Failure);
    narrow = "before";
    EXPECT_EQ(wide_to_encoding(TextEncoding::Ansi, L"", narrow), Error::Success);
    EXPECT_EQ(narrow, "");
    uint32_t code_page = 9;
    EXPECT_EQ(code_page_of(TextEncoding(1), code_page), Error::Failure);
    EXPECT_EQ(code_page, 9u);
}

TEST(TextFormat, FitsTextsOfAnyLength)
{
    for (const size_t length : {0, 255, 256, 257, 5000}) {
        const std::wstring text(length, L'\u0416');
        EXPECT_EQ(format_wstring(L"%ls", text.c_str()), text);
        EXPECT_EQ(format_string("%s", std::string(length, 'x').c_str()), std::string(length, 'x'));
    }
    EXPECT_EQ(format_wstring(L"%hs %ls %lu %llu %c", "a", L"b", 3ul, 4ull, L'c'), L"a b 3 4 c");
    EXPECT_EQ(format_wstring(nullptr), L"");
}

TEST(TextFormat, NeverWritesPastABuffer)
{
    char buffer[] = "1234567";
    EXPECT_EQ(copy_cstring(buffer, "abcdefghij", 5), 10u);
    EXPECT_EQ(std::string(buffer, 8), std::string("abcd\00067", 8));
    EXPECT_EQ(copy_cstring(buffer, "abcdefghij", 0), 10u);
    EXPECT_EQ(append_cstring(buffer, "xyz", 7), 7u);
    EXPECT_EQ(std::string(buffer, 8), std::string("abcdxy\0\0", 8));
    EXPECT_EQ(trim_copy(" \t a b\n"), "a b");
    EXPECT_EQ(trim_copy(" \n"), "");
    static constexpr CodeName names[] = {{3, "three"}, {0, nullptr}};
    EXPECT_STREQ(code_name_lookup(3, names), "three");
    EXPECT_STREQ(code_name_lookup(0, names), "UNKNOWN");
}

TEST(Hexadecimal, WritesPairsThatFit)
{
    const uint8_t bytes[] = {0x0A, 0x1B, 0x2C, 0x3D, 0x4E};
    char buffer[14];
    EXPECT_EQ(hex_encode(buffer, 11, bytes, 4), 9u);
    EXPECT_STREQ(buffer, "0A1B 2C3D");
    EXPECT_EQ(hex_encode(buffer, 10, bytes, 4), 0u);
    EXPECT_EQ(hex_encode(buffer, 13, bytes, 5), 12u);
    EXPECT_STREQ(buffer, "0A1B 2C3D 4E");
    EXPECT_EQ(hex_encode_lower(buffer, 6, bytes, 5), 4u);
    EXPECT_STREQ(buffer, "0a1b");
    EXPECT_EQ(bytes_to_hex_wstring(bytes, 5), L"0A1B2C3D4E");
}

TEST(Hexadecimal, ReadsWholePairsOnly)
{
    uint8_t bytes[3] = {};
    EXPECT_EQ(hex_decode_w(bytes, 3, L"0a1B"), 2u);
    EXPECT_EQ(bytes[1], 0x1B);
    for (const char* wrong : {"", "0a1", "0a 1b", "0g", "0a1b2c3d"})
        EXPECT_EQ(hex_decode(bytes, 3, wrong), 0u) << wrong;
    EXPECT_EQ(hex_decode_spaced(bytes, 3, "0a 1b  2c"), 3u);
    EXPECT_EQ(hex_decode_spaced(bytes, 3, "0 a"), 0u);
}

TEST(PseudoRandomFill, LeavesNothingOfASecret)
{
    std::string secret(1001, 's');
    fill_pseudo_random(secret.data(), 999);
    EXPECT_LT(std::count(secret.begin(), secret.end() - 2, 's'), 50);
    EXPECT_EQ(secret.substr(999), "ss");
    std::wstring password(100, L'p');
    fill_pseudo_random_wstring(password);
    EXPECT_EQ(password.size(), 100u);
    EXPECT_LT(std::count(password.begin(), password.end(), L'p'), 5);
    EXPECT_EQ(park_miller_next(1), 16807u);
    EXPECT_NE(park_miller_next(0), 0u);
}
