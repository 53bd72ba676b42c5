// LogMessageCode.h
// The number that says what a log entry is about. Its decimal digits are category, level,
// module (two) and number (three): 501001 is category 0, level 5, module 1, number 1.
// Levels are the syslog severities, from 0 (fatal) to 7 (debug).
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

struct LogMessageCode {
    uint32_t category = 0;
    uint32_t level = 0;
    uint32_t module = 0;
    uint32_t number = 0;

    constexpr LogMessageCode() = default;
    constexpr explicit LogMessageCode(uint32_t code)
        : category(code / 1000000 % 10), level(code / 100000 % 10), module(code / 1000 % 100), number(code % 1000)
    {
    }

    // Digits that a part has too many are dropped.
    constexpr uint32_t value() const
    {
        return category % 10 * 1000000 + level % 10 * 100000 + module % 100 * 1000 + number % 1000;
    }
};

// "0-5-01001", or "ID:<0-5-01001>" in log lines.
std::string format_message_id(uint32_t code, bool bracketed);

// Takes the bracketed form from the start of the text.
std::optional<uint32_t> parse_message_id(std::string_view text);
