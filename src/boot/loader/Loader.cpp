// The loader: unpacks the pre-boot program (gzip, RFC 1951 and 1952) and starts it.
#include "boot/SystemPartition.h"
#include "boot/loader/Bios.h"

namespace {

constexpr uint32_t PackedSegment = 0x2000, ProgramSegment = 0x1000; // in fs and gs all the time
constexpr uint32_t PackedSize = BootArea::PrebootSectors * SectorSize, ProgramSize = 0x10000;

[[noreturn]] void fail_damaged() { fail("Loader damaged! Use Rescue Disk"); }

class PackedInput {
public:
    uint8_t byte()
    {
        if (m_position == PackedSize)
            fail_damaged();
        uint8_t value;
        asm volatile("movb %%fs:(%1), %0" : "=q"(value) : "r"(m_position++));
        return value;
    }
    uint32_t bits(uint32_t count)
    {
        for (; m_waiting < count; m_waiting += 8)
            m_bits |= byte() << m_waiting;
        const uint32_t value = m_bits & ((1u << count) - 1);
        m_bits >>= count;
        m_waiting -= count;
        return value;
    }
    void skip(uint32_t bytes) { m_position += bytes; }
    void drop_rest_of_byte() { m_bits = m_waiting = 0; } // never a whole byte is waiting

private:
    uint32_t m_position = 0;
    uint32_t m_bits = 0, m_waiting = 0;
};

class ProgramOutput {
public:
    void put(uint8_t value)
    {
        if (m_size == ProgramSize)
            fail_damaged();
        asm volatile("movb %0, %%gs:(%1)" : : "q"(value), "r"(m_size++) : "memory");
    }
    void repeat(uint32_t distance, uint32_t length)
    {
        if (distance > m_size)
            fail_damaged();
        for (; length; --length)
            put(at(m_size - distance));
    }
    uint32_t checksum() const // CRC-32
    {
        uint32_t crc = ~0u;
        for (uint32_t i = 0; i < m_size; ++i)
            crc = add_to_crc32(crc, at(i));
        return ~crc;
    }

private:
    static uint8_t at(uint32_t position)
    {
        uint8_t value;
        asm volatile("movb %%gs:(%1), %0" : "=q"(value) : "r"(position));
        return value;
    }

    uint32_t m_size = 0;
};

// Codes of one length are consecutive numbers, in the order of their symbols.
class HuffmanCode {
public:
    void build(const uint8_t* lengths, uint32_t symbols)
    {
        for (uint16_t& count : m_counts)
            count = 0;
        for (uint32_t i = 0; i < symbols; ++i)
            ++m_counts[lengths[i]];
        uint16_t next[LongestCode + 1];
        next[0] = next[1] = m_counts[0] = 0;
        for (uint32_t length = 1; length < LongestCode; ++length)
            next[length + 1] = next[length] + m_counts[length];
        for (uint32_t i = 0; i < symbols; ++i)
            if (lengths[i])
                m_symbols[next[lengths[i]]++] = i;
    }
    uint32_t read(PackedInput& input) const
    {
        int32_t code = 0, first = 0, index = 0;
        for (uint32_t length = 1; length <= LongestCode; ++length) {
            code |= input.bits(1);
            const int32_t count = m_counts[length];
            if (code - first < count)
                return m_symbols[index + code - first];
            index += count;
            first = (first + count) << 1;
            code <<= 1;
        }
        fail_damaged();
    }

private:
    static constexpr uint32_t LongestCode = 15;

    uint16_t m_counts[LongestCode + 1];
    uint16_t m_symbols[288];
};

HuffmanCode literals, distances;

void read_codes(PackedInput& input)
{
    static constexpr uint8_t order[] = {16, 17, 18, 0, 8, 7, 9, 6, 10, 5, 11, 4, 12, 3, 13, 2, 14, 1, 15};
    static uint8_t lengths[288 + 32];
    const uint32_t literal_count = input.bits(5) + 257, distance_count = input.bits(5) + 1, order_count = input.bits(4) + 4;
    for (uint32_t i = 0; i < sizeof order; ++i)
        lengths[order[i]] = i < order_count ? input.bits(3) : 0;
    literals.build(lengths, sizeof order);

    const uint32_t count = literal_count + distance_count;
    for (uint32_t i = 0; i < count;) {
        const uint32_t symbol = literals.read(input);
        if (symbol < 16) {
            lengths[i++] = symbol;
            continue;
        }
        uint32_t times = symbol == 16 ? 3 + input.bits(2) : symbol == 17 ? 3 + input.bits(3) : 11 + input.bits(7);
        if (i + times > count || (symbol == 16 && i == 0))
            fail_damaged();
        for (const uint8_t length = symbol == 16 ? lengths[i - 1] : 0; times; --times)
            lengths[i++] = length;
    }
    literals.build(lengths, literal_count);
    distances.build(lengths + literal_count, distance_count);
}

void unpack_block(PackedInput& input, ProgramOutput& output)
{
    for (;;) {
        uint32_t symbol = literals.read(input);
        if (symbol == 256)
            return;
        if (symbol < 256) {
            output.put(symbol);
            continue;
        }
        symbol -= 257;
        uint32_t length = symbol == 28 ? 258 : symbol + 3;
        if (symbol >= 8 && symbol < 28) {
            const uint32_t extra = symbol / 4 - 1;
            length = ((4 + symbol % 4) << extra) + 3 + input.bits(extra);
        }
        uint32_t distance = distances.read(input);
        if (distance >= 4) {
            const uint32_t extra = distance / 2 - 1;
            distance = ((2 + distance % 2) << extra) + input.bits(extra);
        }
        output.repeat(distance + 1, length);
    }
}

void unpack()
{
    constexpr uint32_t HeaderSize = 10; // without optional fields
    constexpr uint32_t DynamicCodes = 2; // the only blocks that programs of this size are packed into
    PackedInput input;
    ProgramOutput output;
    input.skip(HeaderSize);
    for (bool last = false; !last;) {
        last = input.bits(1);
        if (input.bits(2) != DynamicCodes)
            fail_damaged();
        read_codes(input);
        unpack_block(input, output);
    }
    input.drop_rest_of_byte();
    uint32_t stored = 0;
    for (int shift = 0; shift < 32; shift += 8)
        stored |= input.byte() << shift;
    if (stored != output.checksum())
        fail_damaged();
}

}

extern "C" void loader_main(uint32_t drive)
{
    if (!read_sectors(drive, BootArea::Preboot, BootArea::PrebootSectors, PackedSegment << 4))
        fail("Disk error");
    asm volatile("movw %w0, %%fs; movw %w1, %%gs" : : "r"(PackedSegment), "r"(ProgramSegment));
    unpack();
    asm volatile("ljmpw %0, $0" : : "i"(ProgramSegment), "d"(drive));
}
