// Crc32.h
// The sum of gzip, one byte at a time. A sum over nothing but zeros that begins with 0 stays 0.
#pragma once

#include <stdint.h>

inline uint32_t add_to_crc32(uint32_t crc, uint8_t byte)
{
    crc ^= byte;
    for (int bit = 0; bit < 8; ++bit)
        crc = crc >> 1 ^ (crc & 1 ? 0xEDB88320 : 0);
    return crc;
}
