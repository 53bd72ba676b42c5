// Permissions.h
// What a user may do. Everybody else's objects stay hidden from users without SeeAllObjects.
#pragma once

#include "common/streams/FormatStream.h"

#include <cstdint>

class Permissions {
public:
    enum Mask : uint64_t {
        CreateArchives = 1,
        CreateSelfExtractingArchives = 2,
        CreateContainers = 4,
        CreateDisks = 8, // stand-alone removable drives too
        SeeAllObjects = 16,
    };

    explicit Permissions(uint64_t bits = 0) : m_bits(bits) {}

    void clear() { m_bits = 0; }
    void set(uint64_t mask) { m_bits |= mask; }
    void unset(uint64_t mask) { m_bits &= ~mask; }
    void set_all() { m_bits = ~uint64_t(0); }
    bool test(uint64_t mask) const { return (m_bits & mask) != 0; } // any of them
    uint64_t bits() const { return m_bits; }

    void write(FormatStream& stream) const { stream.write_u64(m_bits); }
    void read(FormatStream& stream) { m_bits = stream.read_u64(); }

    bool operator==(const Permissions&) const = default;

private:
    uint64_t m_bits;
};
