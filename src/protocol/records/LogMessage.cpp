// LogMessage.cpp
#include "protocol/records/LogMessage.h"

#include "common/streams/FormatStream.h"

#include <algorithm>
#include <cstring>
#include <cwchar>
#include <windows.h>

namespace {
// The start of the text, without a part of a character at its end.
size_t length_within(std::string_view text, size_t limit)
{
    if (text.size() <= limit)
        return text.size();
    while (limit > 0 && (text[limit] & 0xC0) == 0x80)
        --limit;
    return limit;
}

template <size_t Size> void copy_bounded(char (&field)[Size], std::string_view text)
{
    field[text.copy(field, length_within(text, Size - 1))] = 0;
}

// A text that does not fit as UTF-8 is replaced.
template <size_t Size> void copy_as_utf8(char (&field)[Size], const wchar_t* text, std::string_view replacement)
{
    if (!WideCharToMultiByte(CP_UTF8, 0, text, -1, field, Size, nullptr, nullptr))
        copy_bounded(field, replacement);
}

bool is_line_break(char character)
{
    return character == '\r' || character == '\n';
}
}

void normalise_log_text(char* text, size_t length)
{
    while (length > 0 && is_line_break(text[length - 1]))
        --length;
    std::replace_if(text, text + length, is_line_break, ' ');
    text[length] = 0;
}

void LogMessage::set(const DateTime& new_time, uint32_t new_id, uint32_t new_code, std::string_view new_host,
                     std::string_view new_user, std::string_view new_text)
{
    time = new_time;
    id = new_id;
    code = new_code;
    copy_bounded(host, new_host);
    copy_bounded(user, new_user);
    copy_bounded(text, new_text);
    normalise_log_text(text, std::strlen(text));
}

void LogMessage::fill(uint32_t new_code, const std::wstring& new_host, const std::wstring& new_user,
                      const wchar_t* format, va_list arguments)
{
    code = new_code;
    time = DateTime::now();
    set_text_utf8(format, arguments);
    copy_as_utf8(host, new_host.c_str(), "");
    copy_as_utf8(user, new_user.c_str(), "");
}

void LogMessage::set_text_utf8(const wchar_t* format, va_list arguments)
{
    // The system's own formatter: in its wide formats %s and %c are wide, which the callers rely on.
    // It does not terminate a text that fills the buffer.
    wchar_t wide[MaximumText + 1] = {};
    _vsnwprintf(wide, MaximumText, format, arguments);

    copy_as_utf8(text, wide, "unable to translate message in UTF8");
    normalise_log_text(text, std::strlen(text));
}

void LogMessage::shorten_text(size_t limit)
{
    text[length_within(text, limit)] = 0;
}

void LogMessage::write(FormatStream& stream) const
{
    const LogMessageCode parts(code);
    stream.write_string(user);
    stream.write_string(host);
    stream.write_string(text);
    stream.write_u32(id);
    stream.write_string(format_time());
    stream.write_u8(static_cast<uint8_t>(parts.category));
    stream.write_u8(static_cast<uint8_t>(parts.level));
    stream.write_u8(static_cast<uint8_t>(parts.module));
    stream.write_u32(parts.number);
}

void LogMessage::read(FormatStream& stream)
{
    const std::string new_user = stream.read_string();
    const std::string new_host = stream.read_string();
    const std::string new_text = stream.read_string();
    const uint32_t new_id = stream.read_u32();
    DateTime new_time; // stays zero when the text is malformed
    new_time.parse_iso(stream.read_string());

    LogMessageCode parts;
    parts.category = stream.read_u8();
    parts.level = stream.read_u8();
    parts.module = stream.read_u8();
    parts.number = stream.read_u32();
    set(new_time, new_id, parts.value(), new_host, new_user, new_text);
}
