// What is started from the test's partition. It reads and writes the rest of the partition through the BIOS, in all
// the ways in which loaders do, and tells on the screen what it finds.
//
// Behind the program's 16 sectors each sector holds its own number, in every double word. The program adds `Written` to
// those that it writes.
#include "boot/loader/Bios.h"

namespace {

constexpr uint32_t ProgramSectors = 16, PartitionSectors = 1024, Piece = 24, SectorSize = 512;
constexpr uint32_t Buffer = 0x20000, FarBuffer = 0x200000; // the second one only the BIOS reaches
constexpr uint32_t Written = 0x10000;

uint32_t drive, partition;
uint32_t heads, sectors_per_track;

void fill(uint32_t first, uint32_t count, uint32_t offset)
{
    for (uint32_t i = 0; i < count * SectorSize; i += 4)
        poke<uint32_t>(Buffer + i, first + i / SectorSize + offset);
}

bool holds(uint32_t first, uint32_t count, uint32_t offset)
{
    for (uint32_t i = 0; i < count * SectorSize; i += 4)
        if (peek<uint32_t>(Buffer + i) != first + i / SectorSize + offset)
            return false;
    return true;
}

// Function 2 reads, 3 writes.
bool plain(uint32_t function, uint32_t first, uint32_t count)
{
    for (uint32_t i = 0; i < count; ++i) { // singly, since tracks end anywhere
        const uint32_t sector = partition + first + i, track = sector / sectors_per_track;
        const uint32_t cylinder = track / heads;
        uint32_t ax = function << 8 | 1;
        bool failed;
        asm volatile("pushw %%es; movw %w2, %%es; int $0x13; popw %%es"
                     : "+a"(ax), "=@ccc"(failed)
                     : "r"((Buffer + i * SectorSize) >> 4), "b"(0),
                       "c"((cylinder & 0xFF) << 8 | (cylinder >> 2 & 0xC0) | (sector % sectors_per_track + 1)),
                       "d"(track % heads << 8 | drive)
                     : "memory");
        if (failed)
            return false;
    }
    return true;
}

template <class Packet>
bool call(uint32_t function, Packet& packet)
{
    uint32_t ax = (0x40 | function) << 8;
    bool failed;
    asm volatile("int $0x13" : "+a"(ax), "=@ccc"(failed) : "d"(drive), "S"(&packet) : "memory");
    return !failed;
}

bool extended(uint32_t function, uint32_t first, uint32_t count)
{
    DiskPacket packet{sizeof packet, uint16_t(count), 0, Buffer >> 4, partition + first};
    return call(function, packet);
}

void copy_far(uint32_t to, uint32_t from, uint32_t size)
{
    const uint64_t access = 0x930000000000, limit = 0xFFFF;
    const uint64_t table[6] = {0, 0, access | uint64_t(from) << 16 | limit, access | uint64_t(to) << 16 | limit, 0, 0};
    uint32_t ax = 0x8700;
    asm volatile("int $0x15" : "+a"(ax) : "c"(size / 2), "S"(table) : "cc", "memory");
}

bool far(uint32_t function, uint32_t first, uint32_t count)
{
    struct {
        DiskPacket packet;
        uint64_t address;
    } packet{{24, uint16_t(count), 0xFFFF, 0xFFFF, partition + first}, FarBuffer};
    if (function == 3)
        copy_far(FarBuffer, Buffer, count * SectorSize);
    if (!call(function, packet) || packet.packet.count != count)
        return false;
    if (function == 2)
        copy_far(Buffer, FarBuffer, count * SectorSize);
    return true;
}

using Transfer = bool(uint32_t function, uint32_t first, uint32_t count);

bool reads_all(Transfer* transfer)
{
    for (uint32_t first = ProgramSectors; first < PartitionSectors; first += Piece) {
        fill(0, Piece, ~0u);
        if (!transfer(2, first, Piece) || !holds(first, Piece, 0))
            return false;
    }
    return true;
}

// Every other piece, and leaves the caller's buffer as it was.
bool writes(Transfer* transfer, uint32_t offset)
{
    for (uint32_t first = ProgramSectors; first < PartitionSectors; first += 2 * Piece) {
        fill(first, Piece, offset);
        if (!transfer(3, first, Piece) || !holds(first, Piece, offset))
            return false;
        fill(0, Piece, ~0u);
        if (!extended(2, first, Piece) || !holds(first, Piece, offset))
            return false;
    }
    return true;
}

void tell(const char* what, bool good)
{
    print(what);
    print(good ? " good\r\n" : " BAD\r\n");
}

}

extern "C" void partition_main(uint32_t boot_drive, uint32_t first_sector)
{
    drive = boot_drive;
    partition = first_sector;
    uint32_t ax = 0x0800, cx, dx = drive, di = 0;
    asm volatile("pushw %%es; int $0x13; popw %%es" : "+a"(ax), "=c"(cx), "+d"(dx), "+D"(di) : : "ebx", "cc");
    heads = (dx >> 8 & 0xFF) + 1;
    sectors_per_track = cx & 63;

    print("Partition started\r\n");
    tell("Plain reads", reads_all(plain));
    tell("Extended reads", reads_all(extended));
    tell("Far reads", reads_all(far));
    tell("Plain writes", writes(plain, 3 * Written));
    tell("Far writes", writes(far, 2 * Written));
    tell("Extended writes", writes(extended, Written));
    fail("Partition done");
}
