// Wire.h
// Bytes as the tests write them down: hexadecimal digits, texts between single quotes, and
// blanks where they help the eye.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

inline std::vector<uint8_t> wire_bytes(const std::string& text)
{
    std::vector<uint8_t> bytes;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        if (text[i] == '\'')
            quoted = !quoted;
        else if (quoted)
            bytes.push_back(static_cast<uint8_t>(text[i]));
        else if (text[i] != ' ')
            bytes.push_back(static_cast<uint8_t>(std::stoul(text.substr(i++, 2), nullptr, 16)));
    }
    return bytes;
}

// The other way round, digits only.
inline std::string wire_text(const std::vector<uint8_t>& bytes)
{
    std::string text;
    for (const uint8_t byte : bytes) {
        text += "0123456789ABCDEF"[byte >> 4];
        text += "0123456789ABCDEF"[byte & 15];
    }
    return text;
}

// A big-endian number of so many bytes.
inline std::string wire_number(uint64_t value, size_t size)
{
    std::vector<uint8_t> bytes(size);
    for (size_t i = size; i-- > 0; value >>= 8)
        bytes[i] = static_cast<uint8_t>(value);
    return wire_text(bytes);
}
