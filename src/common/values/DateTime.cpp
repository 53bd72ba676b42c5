#include "common/values/DateTime.h"

#include "common/streams/FormatStream.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <windows.h>

namespace {

constexpr const char* Months[] = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"};

// All zero for a moment that the C run time cannot convert.
std::tm broken_down(int64_t time)
{
    std::tm fields{};
    const __time64_t seconds = time;
    if (_gmtime64_s(&fields, &seconds) != 0)
        return {};
    return fields;
}

template <typename... Arguments> std::string print(const char* format, Arguments... arguments)
{
    char text[40];
    std::snprintf(text, sizeof text, format, arguments...);
    return text;
}

std::string zone_text(int32_t zone_offset)
{
    const int64_t minutes = std::abs(int64_t{zone_offset}) / 60;
    return print("%c%2.2u:%2.2u", zone_offset < 0 ? '-' : '+', unsigned(minutes / 60), unsigned(minutes % 60));
}

std::string converted(char conversion, const std::tm& fields, int32_t zone_offset)
{
    switch (conversion) {
    case '%': return "%";
    case 'H': return print("%2.2u", fields.tm_hour);
    case 'M': return print("%2.2u", fields.tm_min);
    case 'S': return print("%2.2u", fields.tm_sec);
    case 'Y': return print("%4.4u", fields.tm_year + 1900);
    case 'y': return print("%2.2u", fields.tm_year % 100);
    case 'm': return print("%2.2u", fields.tm_mon + 1);
    case 'd': return print("%2.2u", fields.tm_mday);
    case 'b': return Months[fields.tm_mon];
    case 'L':
        return print("%s %2d %2.2u:%2.2u:%2.2u", Months[fields.tm_mon], fields.tm_mday, fields.tm_hour, fields.tm_min,
                     fields.tm_sec);
    case 'z': return zone_text(zone_offset);
    default: return {};
    }
}

// The number between two separators of an ISO text.
bool read_number(const char* from, size_t digits, int& value)
{
    const auto [end, error] = std::from_chars(from, from + digits, value);
    return *from != '-' && error == std::errc() && end == from + digits;
}

}

DateTime::DateTime(int64_t time)
    : DateTime(time, local_zone_offset())
{
}

DateTime DateTime::now()
{
    return DateTime(_time64(nullptr));
}

int32_t DateTime::local_zone_offset(bool* daylight)
{
    TIME_ZONE_INFORMATION zone{};
    const DWORD kind = GetTimeZoneInformation(&zone);
    const bool summer = kind == TIME_ZONE_ID_DAYLIGHT;
    if (daylight)
        *daylight = summer && zone.DaylightBias != 0;
    if (kind == TIME_ZONE_ID_INVALID)
        return 0;
    return -(zone.Bias + (summer ? zone.DaylightBias : 0)) * 60;
}

std::string DateTime::format(const char* pattern) const
{
    // Unsigned: what would overflow wraps to the other end of the range, where no moment can be converted either.
    const std::tm fields = broken_down(static_cast<int64_t>(static_cast<uint64_t>(time) + zone_offset));
    std::string text;
    for (; *pattern; ++pattern) {
        if (*pattern != '%') {
            text += *pattern;
            continue;
        }
        const std::string part = converted(*++pattern, fields, zone_offset);
        if (part.empty())
            return {};
        text += part;
    }
    return text;
}

int DateTime::parse_iso(const std::string& text)
{
    static constexpr int Length = 25;
    if (text.size() < Length)
        return -1;
    const char* from = text.data();
    const char sign = from[19];
    if (from[4] != '-' || from[7] != '-' || from[10] != 'T' || from[13] != ':' || from[16] != ':' || from[22] != ':'
        || (sign != '+' && sign != '-'))
        return -1;

    std::tm fields{};
    int zone_hours = 0;
    int zone_minutes = 0;
    if (!read_number(from, 4, fields.tm_year) || !read_number(from + 5, 2, fields.tm_mon)
        || !read_number(from + 8, 2, fields.tm_mday) || !read_number(from + 11, 2, fields.tm_hour)
        || !read_number(from + 14, 2, fields.tm_min) || !read_number(from + 17, 2, fields.tm_sec)
        || !read_number(from + 20, 2, zone_hours) || !read_number(from + 23, 2, zone_minutes))
        return -1;
    fields.tm_year -= 1900;
    fields.tm_mon -= 1;
    // Fields out of range roll over, as in 14:60:00.
    const int64_t shown = _mkgmtime64(&fields);
    if (shown == -1)
        return -1;
    zone_offset = (zone_hours * 3600 + zone_minutes * 60) * (sign == '-' ? -1 : 1);
    time = shown - zone_offset;
    return Length;
}

void DateTime::write(FormatStream& stream) const
{
    stream.write_u64(time);
    stream.write_u16(static_cast<uint16_t>(zone_offset / 60));
}

void DateTime::read(FormatStream& stream)
{
    time = stream.read_u64();
    zone_offset = static_cast<int16_t>(stream.read_u16()) * 60;
}
