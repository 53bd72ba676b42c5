// LdmRecord.h
// One record of a dynamic disk's database: 128 bytes, numbers big-endian, most fields of variable length.
// A field begins at a fixed base plus the length of those before it, so each is found through the one before.
// What lies outside the record reads as zero, and the record is bad from then on.
#pragma once

#include <cstdint>
#include <string>

class LdmRecord {
public:
    static constexpr uint32_t Size = 128;

    explicit LdmRecord(const uint8_t* bytes) : m_bytes(bytes) {}

    bool is_good() const { return m_good; }

    // A length byte, then so many bytes.
    uint64_t number(uint32_t place);
    std::string text(uint32_t place, uint32_t capacity); // shorter than the capacity

    // How far the field at base + offset moves the ones behind it: the offset for the next.
    uint32_t end(uint32_t base, uint32_t offset);

    uint64_t fixed(uint32_t place, uint32_t size);
    const uint8_t* bytes(uint32_t place, uint32_t size); // null outside

private:
    const uint8_t* m_bytes;
    bool m_good = true;
};
