#include "common/text/Hexadecimal.h"

#include "common/text/TextConversion.h"

#include <algorithm>

namespace {

constexpr const char* UpperDigits = "0123456789ABCDEF";
constexpr const char* LowerDigits = "0123456789abcdef";

template <typename Character> void append_pair(Character*& out, uint8_t byte, const char* digits)
{
    *out++ = digits[byte >> 4];
    *out++ = digits[byte & 15];
}

template <typename Text> Text upper_pairs(const void* bytes, size_t count)
{
    Text text(2 * count, '0');
    auto out = text.data();
    for (size_t i = 0; i < count; ++i)
        append_pair(out, static_cast<const uint8_t*>(bytes)[i], UpperDigits);
    return text;
}

size_t decode(void* buffer, size_t size, const std::string& text, bool allow_spaces)
{
    auto out = static_cast<uint8_t*>(buffer);
    size_t count = 0;
    for (size_t position = 0; position < text.size();) {
        if (allow_spaces && text[position] == ' ') {
            ++position;
            continue;
        }
        if (position + 1 == text.size() || count == size)
            return 0;
        const int high = hex_digit_value(text[position]);
        const int low = hex_digit_value(text[position + 1]);
        if (high < 0 || low < 0)
            return 0;
        out[count++] = static_cast<uint8_t>(high << 4 | low);
        position += 2;
    }
    return count;
}

}

int hex_digit_value(char digit)
{
    if (digit >= '0' && digit <= '9')
        return digit - '0';
    if (digit >= 'A' && digit <= 'F')
        return digit - 'A' + 10;
    if (digit >= 'a' && digit <= 'f')
        return digit - 'a' + 10;
    return -1;
}

size_t hex_encode(char* buffer, size_t size, const void* bytes, size_t count)
{
    if (size < 2 * count + count / 2 + 1)
        return 0;
    char* out = buffer;
    for (size_t i = 0; i < count; ++i) {
        if (i > 0 && i % 2 == 0)
            *out++ = ' ';
        append_pair(out, static_cast<const uint8_t*>(bytes)[i], UpperDigits);
    }
    *out = '\0';
    return out - buffer;
}

size_t hex_encode_lower(char* buffer, size_t size, const void* bytes, size_t count)
{
    if (size < 3)
        return 0;
    char* out = buffer;
    for (size_t i = 0; i < std::min(count, (size - 1) / 2); ++i)
        append_pair(out, static_cast<const uint8_t*>(bytes)[i], LowerDigits);
    *out = '\0';
    return out - buffer;
}

std::string bytes_to_hex_string(const void* bytes, size_t count)
{
    return upper_pairs<std::string>(bytes, count);
}

std::wstring bytes_to_hex_wstring(const void* bytes, size_t count)
{
    return upper_pairs<std::wstring>(bytes, count);
}

size_t hex_decode(void* buffer, size_t size, const std::string& text)
{
    return decode(buffer, size, text, false);
}

size_t hex_decode_w(void* buffer, size_t size, const std::wstring& text)
{
    std::string ansi;
    return wide_to_ansi(text, ansi) == 0 ? hex_decode(buffer, size, ansi) : 0;
}

size_t hex_decode_spaced(void* buffer, size_t size, const std::string& text)
{
    return decode(buffer, size, text, true);
}
