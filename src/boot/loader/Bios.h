// Bios.h
// Memory outside the program's own segment, and the few BIOS calls that the boot code makes while it has the computer
// for itself. Addresses are linear, below 1 MB.
//
// The compiler knows nothing of interrupts. Every register that a BIOS changes is named as an output or saved around
// the call, and some change more than they should.
#pragma once

#include <stdint.h>

template <typename T> T peek(uint32_t address)
{
    T value;
    asm volatile("movw %w1, %%fs; mov %%fs:(%2), %0" : "=q"(value) : "r"(address >> 4), "r"(address & 15));
    return value;
}

template <typename T> void poke(uint32_t address, T value)
{
    asm volatile("movw %w0, %%fs; mov %1, %%fs:(%2)" : : "r"(address >> 4), "q"(value), "r"(address & 15) : "memory");
}

inline void print(const char* text)
{
    for (; *text; ++text)
        asm volatile("pushal; int $0x10; popal" : : "a"(0x0E00 | uint8_t(*text)), "b"(7) : "cc");
}

[[noreturn]] inline void fail(const char* text)
{
    print(text);
    for (;;)
        asm volatile("hlt");
}

struct DiskPacket {
    uint16_t size;
    uint16_t count; // sectors; after a failure those that were transferred
    uint16_t offset, segment;
    uint64_t sector;
};

// Function 0x42 reads, 0x43 writes.
inline bool transfer_sectors(uint32_t function, uint32_t drive, uint64_t sector, uint32_t count, uint32_t address)
{
    const DiskPacket packet{sizeof packet, uint16_t(count), uint16_t(address & 15), uint16_t(address >> 4), sector};
    bool failed;
    asm volatile("pushal; int $0x13; popal" : "=@ccc"(failed) : "a"(function << 8), "d"(drive), "S"(&packet) : "memory");
    return !failed;
}

inline bool read_sectors(uint32_t drive, uint64_t sector, uint32_t count, uint32_t address)
{
    return transfer_sectors(0x42, drive, sector, count, address);
}

inline bool write_sectors(uint32_t drive, uint64_t sector, uint32_t count, uint32_t address)
{
    return transfer_sectors(0x43, drive, sector, count, address);
}
