// Hexadecimal.h
// Bytes as hexadecimal text. Digits of either case are read.
#pragma once

#include <cstdint>
#include <string>

int hex_digit_value(char digit); // -1 for another character

// "0A1B 2C3D 4E": upper case, a space after every second byte.
// The characters written before the terminator; 0 when the whole text does not fit.
size_t hex_encode(char* buffer, size_t size, const void* bytes, size_t count);
// "0a1b2c": as many bytes as fit with the terminator. The characters written.
size_t hex_encode_lower(char* buffer, size_t size, const void* bytes, size_t count);

std::string bytes_to_hex_string(const void* bytes, size_t count); // "0A1B2C"
std::wstring bytes_to_hex_wstring(const void* bytes, size_t count);

// The number of bytes, or 0 when the text is not hexadecimal throughout or does not fit.
size_t hex_decode(void* buffer, size_t size, const std::string& text);
size_t hex_decode_w(void* buffer, size_t size, const std::wstring& text);
size_t hex_decode_spaced(void* buffer, size_t size, const std::string& text); // spaces between pairs
