#include "common/text/TextFormat.h"

#include <algorithm>
#include <cstdio>
#include <cstring>
#include <cwchar>

namespace {

// `print` formats into a buffer and tells the length that the whole text needs.
template <typename Text, typename Print> Text format_measured(const Print& print)
{
    const int length = print(nullptr, 0);
    if (length <= 0)
        return {};
    Text text(length, '\0');
    print(text.data(), length + 1);
    return text;
}

}

std::string format_string(const char* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    std::string text = format_string_v(format, arguments);
    va_end(arguments);
    return text;
}

std::string format_string_v(const char* format, va_list arguments)
{
    if (!format)
        return {};
    return format_measured<std::string>([&](char* buffer, size_t size) {
        va_list copy;
        va_copy(copy, arguments);
        const int length = std::vsnprintf(buffer, size, format, copy);
        va_end(copy);
        return length;
    });
}

std::wstring format_wstring(const wchar_t* format, ...)
{
    va_list arguments;
    va_start(arguments, format);
    std::wstring text = format_wstring_v(format, arguments);
    va_end(arguments);
    return text;
}

std::wstring format_wstring_v(const wchar_t* format, va_list arguments)
{
    if (!format)
        return {};
    return format_measured<std::wstring>([&](wchar_t* buffer, size_t size) {
        va_list copy;
        va_copy(copy, arguments);
        // Standard vswprintf would not tell the length that is needed.
        const int length = vsnwprintf(buffer, size, format, copy);
        va_end(copy);
        return length;
    });
}

std::string trim_copy(const std::string& text)
{
    static constexpr const char* Blanks = " \t\n";
    const size_t first = text.find_first_not_of(Blanks);
    if (first == std::string::npos)
        return {};
    return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

void to_backslashes(std::wstring& text)
{
    std::replace(text.begin(), text.end(), L'/', L'\\');
}

const char* code_name_lookup(uint16_t code, const CodeName* table)
{
    for (; table->name; ++table) {
        if (table->code == code)
            return table->name;
    }
    return "UNKNOWN";
}

size_t copy_cstring(char* destination, const char* source, size_t size)
{
    const size_t length = std::strlen(source);
    if (size == 0)
        return length;
    const size_t copied = std::min(length, size - 1);
    std::memcpy(destination, source, copied);
    destination[copied] = '\0';
    return length;
}

size_t append_cstring(char* text, const char* source, size_t size)
{
    const size_t used = strnlen(text, size);
    return used + copy_cstring(text + used, source, size - used);
}
