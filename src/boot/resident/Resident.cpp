#include "boot/resident/Resident.h"

alignas(16) constinit BootKey boot_key; // in front of the others, since it is not all zeros
constinit SectorCipher cipher{};
constinit ConversionProgress conversion{};
constinit DriveGeometry geometry{};

extern "C" {
extern Registers caller; // of int 0x13
void call_disk(Registers*);
void on_disk_call();

// The compiler calls these for copies of its own.
void* memcpy(void* to, const void* from, size_t size)
{
    void* end = to;
    asm volatile("addr32 rep movsb" : "+D"(end), "+S"(from), "+c"(size) : : "memory");
    return to;
}
void* memset(void* to, int value, size_t size)
{
    void* end = to;
    asm volatile("addr32 rep stosb" : "+D"(end), "+c"(size) : "a"(value) : "memory");
    return to;
}
}

namespace {

constexpr uint8_t Writing = 1; // the lowest bit of all functions that the hook takes
constexpr uint16_t Carry = 1;
constexpr uint64_t Beyond = ~0ull; // not on the partition

struct Packet {
    uint16_t size, count, offset, segment;
    uint64_t sector;
    uint64_t address; // when segment and offset are both FFFF
};

alignas(16) constinit uint8_t buffer[SectorSize]{};

// --- Memory in other segments, by linear addresses up to the end of segment FFFF.

uint32_t segment_of(uint32_t address) { return address < 0x100000 ? address >> 4 : 0xFFFF; }
uint32_t offset_of(uint32_t address) { return address - (segment_of(address) << 4); }

void copy_in(void* to, uint32_t from, uint32_t size)
{
    uint32_t offset = offset_of(from);
    asm volatile("pushw %%ds; movw %w3, %%ds; addr32 rep movsb; popw %%ds"
                 : "+D"(to), "+c"(size), "+S"(offset) : "r"(segment_of(from)) : "memory");
}

void copy_out(uint32_t to, const void* from, uint32_t size)
{
    uint32_t offset = offset_of(to);
    asm volatile("pushw %%es; movw %w3, %%es; addr32 rep movsb; popw %%es"
                 : "+S"(from), "+c"(size), "+D"(offset) : "r"(segment_of(to)) : "memory");
}

uint32_t linear(uint32_t segment, uint32_t offset) { return (segment << 4) + (offset & 0xFFFF); }

uint32_t linear(const void* ours)
{
    uint32_t segment;
    asm("movl %%cs, %0" : "=r"(segment));
    return linear(segment, uint32_t(ours));
}

// Through the BIOS, which reaches the memory above.
bool copy_anywhere(uint32_t to, uint32_t from)
{
    struct Descriptor {
        uint16_t limit, base_low;
        uint8_t base_middle, access;
        uint8_t flags, base_high;
    };
    const auto describe = [](uint32_t address) {
        return Descriptor{0xFFFF, uint16_t(address), uint8_t(address >> 16), 0x93, 0, uint8_t(address >> 24)};
    };
    const Descriptor table[6] = {{}, {}, describe(from), describe(to), {}, {}};
    bool failed;
    asm volatile("pushal; int $0x15; popal" : "=@ccc"(failed) : "a"(0x8700), "c"(SectorSize / 2), "S"(table) : "memory");
    return !failed;
}

// --- Sectors

// The place of the drive's sector on the partition when it is enciphered there. `data` is what was read.
uint64_t enciphered_place(uint64_t sector, const uint8_t* data)
{
    const uint64_t place = sector - boot_key.partition_offset / SectorSize; // below the partition: a huge number
    if (place >= boot_key.partition_size / SectorSize)
        return Beyond;
    const uint64_t converted = conversion.converted / SectorSize;
    if (place < converted)
        return place;
    if (!data || place - converted >= conversion.marked)
        return Beyond;
    const uint8_t* mark = conversion.marks[place - converted];
    for (int i = 0; i < 8; ++i)
        if (data[i] != mark[i])
            return Beyond;
    return place;
}

enum class Pass { BeforeWriting, AfterWriting, AfterReading };

// Sectors that are being converted are written plain: then they no longer fit their marks.
void change(uint8_t* data, uint64_t sector, Pass pass)
{
    const uint64_t place = enciphered_place(sector, pass == Pass::AfterReading ? data : nullptr);
    if (place == Beyond)
        return;
    if (pass == Pass::BeforeWriting)
        cipher.encipher(data, place);
    else
        cipher.decipher(data, place);
}

void change_all(uint32_t address, uint64_t sector, uint32_t count, Pass pass)
{
    for (; count; --count, ++sector, address += SectorSize) {
        copy_in(buffer, address, SectorSize);
        change(buffer, sector, pass);
        copy_out(address, buffer, SectorSize);
    }
}

// `done` tells after a failure how many sectors were transferred all the same.
template <class Done>
void transfer(bool writing, uint32_t address, uint64_t sector, uint32_t count, Done done)
{
    if (writing)
        change_all(address, sector, count, Pass::BeforeWriting);
    call_disk(&caller);
    if (!writing && (caller.flags & Carry) && done() < count)
        count = done();
    change_all(address, sector, count, writing ? Pass::AfterWriting : Pass::AfterReading);
}

// One sector through our own buffer, for a caller's buffer that only the BIOS reaches.
bool transfer_sector(bool writing, uint32_t address, uint64_t sector, Registers& registers)
{
    const uint32_t ours = linear(buffer);
    const Packet packet{16, 1, uint16_t(offset_of(ours)), uint16_t(segment_of(ours)), sector, 0};
    const uint32_t packet_address = linear(&packet);
    registers = caller;
    registers.flags = 0;
    registers.ds = segment_of(packet_address);
    registers.esi = offset_of(packet_address);
    if (writing) {
        if (!copy_anywhere(ours, address))
            return false;
        change(buffer, sector, Pass::BeforeWriting);
    }
    call_disk(&registers);
    if (writing || (registers.flags & Carry))
        return !(registers.flags & Carry);
    change(buffer, sector, Pass::AfterReading);
    return copy_anywhere(address, ours);
}

void transfer_far(bool writing, uint32_t packet_address, const Packet& packet)
{
    constexpr uint32_t StatusBits = 0xFF00, InvalidParameter = 0x0100; // in ax
    uint16_t done = 0;
    Registers registers{};
    while (done < packet.count && packet.address >> 32 == 0
           && transfer_sector(writing, packet.address + done * SectorSize, packet.sector + done, registers))
        ++done;
    const bool failed = done < packet.count;
    const uint32_t status = !failed ? 0 : registers.flags & Carry ? registers.eax & StatusBits : InvalidParameter;
    copy_out(packet_address + offsetof(Packet, count), &done, sizeof done);
    caller.eax = (caller.eax & ~StatusBits) | status;
    caller.flags = failed ? Carry : 0;
}

}

void on_disk_call()
{
    const uint8_t function = caller.eax >> 8;
    const bool writing = function & Writing;
    if (function < 0x40) {
        const uint32_t cylinder = (caller.ecx >> 8 & 0xFF) | (caller.ecx << 2 & 0x300);
        const uint32_t head = caller.edx >> 8 & 0xFF;
        const uint32_t sector = (cylinder * geometry.heads + head) * geometry.sectors_per_track + (caller.ecx & 63) - 1;
        transfer(writing, linear(caller.es, caller.ebx), sector, caller.eax & 0xFF, [] { return caller.eax & 0xFF; });
        return;
    }
    const uint32_t packet_address = linear(caller.ds, caller.esi);
    Packet packet;
    copy_in(&packet, packet_address, sizeof packet);
    if (packet.segment == 0xFFFF && packet.offset == 0xFFFF && packet.size >= sizeof packet) {
        transfer_far(writing, packet_address, packet);
        return;
    }
    transfer(writing, linear(packet.segment, packet.offset), packet.sector, packet.count, [packet_address] {
        uint16_t done;
        copy_in(&done, packet_address + offsetof(Packet, count), sizeof done);
        return uint32_t(done);
    });
}
