#include "storage/dynamicdisks/LdmRecord.h"

#include <algorithm>
#include <cstdio>

const uint8_t* LdmRecord::bytes(uint32_t place, uint32_t size)
{
    if (m_good && place < Size && size <= Size - place)
        return m_bytes + place;
    m_good = false;
    return nullptr;
}

uint64_t LdmRecord::fixed(uint32_t place, uint32_t size)
{
    const uint8_t* found = bytes(place, size);
    uint64_t value = 0;
    for (uint32_t i = 0; found && i < size; ++i)
        value = value << 8 | found[i];
    return value;
}

uint64_t LdmRecord::number(uint32_t place)
{
    const uint64_t size = fixed(place, 1);
    if (m_good && (size < 1 || size > 8)) {
        std::puts("Illegal number lenght");
        return 0;
    }
    return fixed(place + 1, size);
}

std::string LdmRecord::text(uint32_t place, uint32_t capacity)
{
    const uint32_t size = fixed(place, 1);
    const uint8_t* found = bytes(place + 1, size);
    return found ? std::string(found, found + std::min(size, capacity - 1)) : std::string();
}

uint32_t LdmRecord::end(uint32_t base, uint32_t offset)
{
    const uint32_t size = fixed(base + offset, 1);
    return bytes(base + offset, size + 1) ? offset + size + 1 : 0;
}
