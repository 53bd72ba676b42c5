// Version.h
// A major and a minor number of one byte each.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>

class FormatStream;

struct Version {
    uint8_t major = 0;
    uint8_t minor = 0;

    static Version from_u16(uint16_t value) { return {static_cast<uint8_t>(value >> 8), static_cast<uint8_t>(value)}; }

    // "1.10"; numbers are taken modulo 256, a missing one is 0. MalformedData for another shape.
    ErrorCode parse(const std::wstring& text);
    std::string to_string() const;

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const Version&) const = default;
};
