// Hex.h
// Bytes written as in the published test vectors.
#pragma once

#include "common/text/Hexadecimal.h"

#include <vector>

inline std::vector<uint8_t> from_hex(const std::string& digits)
{
    std::vector<uint8_t> bytes(digits.size() / 2);
    hex_decode(bytes.data(), bytes.size(), digits);
    return bytes;
}

inline std::string to_hex(const std::vector<uint8_t>& bytes)
{
    std::string digits(bytes.size() * 2 + 1, '\0');
    digits.resize(hex_encode_lower(digits.data(), digits.size(), bytes.data(), bytes.size()));
    return digits;
}
