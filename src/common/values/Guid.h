// Guid.h
// Sixteen-byte identifier of crypto objects and other entities, in the system's GUID layout.
// Stored and sent as it lies in memory, without byte swapping.
#pragma once

#include "common/results/ErrorCode.h"

#include <array>
#include <compare>
#include <cstdint>
#include <string>

class FormatStream;

struct Guid {
    uint32_t first = 0;
    uint16_t second = 0;
    uint16_t third = 0;
    std::array<uint8_t, 8> rest{};

    // A new one from the system; a failure leaves the value unchanged.
    ErrorCode generate();

    // The first min(size, 16) bytes; the others keep their value.
    void assign_bytes(const void* source, size_t size);
    void get(void* buffer, size_t size) const; // raises std::logic_error when size is under 16

    // "00112233-4455-6677-8899-AABBCCDDEEFF": upper case, no braces.
    std::string to_string() const;
    std::wstring to_wstring() const;
    // 0, or -1 for a text of another shape, which leaves the value unchanged. Any letter case.
    int parse(const std::string& text);

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    auto operator<=>(const Guid&) const = default;
};

static_assert(sizeof(Guid) == 16);
