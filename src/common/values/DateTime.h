// DateTime.h
// A moment together with the zone offset in which it is shown.
#pragma once

#include <cstdint>
#include <string>

class FormatStream;

struct DateTime {
    int64_t time = 0;        // seconds since 1970-01-01 00:00 UTC
    int32_t zone_offset = 0; // seconds east of UTC

    DateTime() = default;
    explicit DateTime(int64_t time); // shown in the current local zone
    DateTime(int64_t time, int32_t zone_offset) : time(time), zone_offset(zone_offset) {}

    static DateTime now();

    // Seconds east of UTC, 0 when the system cannot tell. `daylight` is set while summer time is in force.
    static int32_t local_zone_offset(bool* daylight = nullptr);

    // %% %H %M %S %Y %y %m %d, %b (English month, "Jan"), %L ("Jan  2 03:04:05") and %z ("+04:00").
    // Any other conversion makes the whole text empty.
    std::string format(const char* pattern) const;
    std::string to_iso_text() const { return format("%Y-%m-%dT%H:%M:%S%z"); }

    // Takes "2014-05-06T12:34:56+04:00" from the start of the text.
    // The characters consumed (25), or -1, which leaves the value unchanged.
    int parse_iso(const std::string& text);

    // The time, then the zone offset in whole minutes as a signed 16-bit number.
    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const DateTime&) const = default;
};
