// Hex.h
// Bytes written as in the published test vectors: two lower-case digits each.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

inline std::vector<uint8_t> from_hex(const std::string& digits)
{
    std::vector<uint8_t> bytes;
    for (size_t i = 0; i + 1 < digits.size(); i += 2)
        bytes.push_back(static_cast<uint8_t>(std::stoul(digits.substr(i, 2), nullptr, 16)));
    return bytes;
}

template <typename Bytes> std::string to_hex(const Bytes& bytes)
{
    constexpr char digits[] = "0123456789abcdef";
    std::string text;
    for (const uint8_t byte : bytes) {
        text += digits[byte >> 4];
        text += digits[byte & 15];
    }
    return text;
}
