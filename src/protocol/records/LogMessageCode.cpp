// LogMessageCode.cpp
#include "protocol/records/LogMessageCode.h"

#include <cstdio>

std::string format_message_id(uint32_t code, bool bracketed)
{
    const LogMessageCode parts(code);
    char text[15];
    std::snprintf(text, sizeof(text), bracketed ? "ID:<%u-%u-%2.2u%3.3u>" : "%u-%u-%2.2u%3.3u", parts.category,
                  parts.level, parts.module, parts.number);
    return text;
}

std::optional<uint32_t> parse_message_id(std::string_view text)
{
    constexpr std::string_view shape = "ID:<0-0-00000>"; // a zero stands for any digit
    if (text.size() < shape.size())
        return std::nullopt;

    uint32_t code = 0;
    for (size_t i = 0; i < shape.size(); ++i) {
        const char character = text[i];
        if (shape[i] != '0') {
            if (character != shape[i])
                return std::nullopt;
            continue;
        }
        if (character < '0' || character > '9')
            return std::nullopt;
        code = code * 10 + (character - '0');
    }
    return code;
}
