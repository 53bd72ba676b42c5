// The pre-boot program: asks for the password, recovers the key, leaves the hooks in memory and starts the active
// partition's own boot sector. All memory that has seen the password or the key, but for the resident part, is
// overwritten on the way out.
#include "boot/loader/Bios.h"
#include "boot/preboot/BootHeader.h"
#include "boot/resident/Resident.h"

#include <string.h>

namespace {

constexpr uint32_t ProgramAddress = 0x10000;
constexpr uint32_t MasterBootRecord = 0x600; // where its code has moved it
constexpr uint32_t BootSector = 0x7C00;
constexpr uint32_t DiskInterrupt = 0x13 * 4, MemoryInterrupt = 0x15 * 4;

// The BIOS data area.
constexpr uint32_t MemorySize = 0x413; // KB
constexpr uint32_t KeyboardHead = 0x41A, KeyboardTail = 0x41C, KeyboardBuffer = 0x41E, KeyboardBufferEnd = 0x43E;

alignas(16) PartitionState state, copies[2];

uint32_t address_of(const void* ours) { return ProgramAddress + uint32_t(ours); }

uint64_t partition_offset()
{
    return peek<uint32_t>(MasterBootRecord + BootRecord::PartitionOffset)
           | uint64_t(peek<uint32_t>(MasterBootRecord + BootRecord::PartitionOffset + 4)) << 32;
}

// False when no copy has a whole one. `header` refers to `state` afterwards.
bool choose_state(uint32_t drive, BootHeader& header)
{
    const PartitionState* with_header = nullptr;
    const ConversionProgress* newest = nullptr;
    for (int i = 0; i < 2; ++i) {
        if (!read_sectors(drive, BootArea::States[i], BootArea::StateSectors, address_of(&copies[i])))
            continue;
        const ConversionProgress& progress = copies[i].progress;
        if (progress.is_whole() && (!newest || progress.counter > newest->counter))
            newest = &progress;
        if (!with_header && header.read(copies[i].header, sizeof copies[i].header))
            with_header = &copies[i];
    }
    if (!with_header)
        return false;
    state = *with_header;
    header.read(state.header, sizeof state.header);
    if (newest)
        state.progress = *newest;
    if (header.data_type() != BootHeader::Enciphered)
        return newest;
    if (!newest || !newest->counter) { // the filter driver has written none, and the header alone knows enough
        state.progress = {1, 0, partition_offset(), header.data_size(), 0, {}};
        state.progress.sum = state.progress.sum_of_rest();
    }
    return true;
}

// The next power failure may spoil the copy that is whole.
void mend_copies(uint32_t drive)
{
    for (int i = 0; i < 2; ++i)
        if (memcmp(&copies[i], &state, sizeof state) != 0)
            write_sectors(drive, BootArea::States[i], BootArea::StateSectors, address_of(&state));
}

void check_disk_calls(uint32_t drive)
{
    uint32_t ax = 0x4100, bx = 0x55AA, cx, dx = drive;
    bool failed;
    asm volatile("int $0x13" : "+a"(ax), "+b"(bx), "=c"(cx), "+d"(dx), "=@ccc"(failed));
    if (failed || (bx & 0xFFFF) != 0xAA55 || !(cx & 1))
        fail("Error: isLBASupported() failed");
}

void read_geometry(uint32_t drive)
{
    uint32_t ax = 0x0800, cx, dx = drive, di = 0;
    asm volatile("pushw %%es; int $0x13; popw %%es" : "+a"(ax), "=c"(cx), "+d"(dx), "+D"(di) : : "ebx", "cc");
    geometry = {(dx >> 8 & 0xFF) + 1, cx & 63};
}

char wait_for_key()
{
    uint32_t key = 0;
    asm volatile("int $0x16" : "+a"(key) : : "cc");
    return char(key);
}

size_t ask_password(char (&password)[BootPassword::Longest + 1])
{
    size_t size = 0;
    print("Enter Password:");
    for (;;) {
        const char letter = wait_for_key();
        if (letter == '\r')
            break;
        if (letter == '\b' && size) {
            password[--size] = 0;
            print("\b \b");
        } else if (BootPassword::has_key_for(letter) && size < BootPassword::Longest) {
            password[size++] = letter;
            print("*");
        }
    }
    password[size++] = 0;
    print("\r\n");
    return size;
}

void unlock(const BootHeader& header)
{
    char password[BootPassword::Longest + 1];
    while (!header.open_key(password, ask_password(password), boot_key.key))
        print("Wrong password. Try again.\r\n");
    cipher.set_key(boot_key.key);
}

// The last keys typed stay in the BIOS's own buffer.
void forget_keys()
{
    for (uint32_t address = KeyboardBuffer; address < KeyboardBufferEnd; ++address)
        poke<uint8_t>(address, 0);
    poke<uint16_t>(KeyboardHead, peek<uint16_t>(KeyboardTail));
}

void describe_partition(const BootHeader& header)
{
    boot_key.cipher_id = header.cipher_id();
    boot_key.windows_version = peek<uint16_t>(MasterBootRecord + BootRecord::WindowsVersion);
    boot_key.partition_offset = partition_offset();
    boot_key.partition_size = header.data_size();
    conversion = state.progress;
}

// The partition table entry to start: the active one, which need not be the enciphered partition.
uint32_t find_active_entry()
{
    uint32_t active = 0, system = 0;
    for (uint32_t entry = MasterBootRecord + BootRecord::PartitionTable, i = 0; i < 4; ++i, entry += 16) {
        if (peek<uint8_t>(entry) == 0x80) {
            if (active)
                fail("Error: does not support multiboot partitions");
            active = entry;
        }
        if (peek<uint32_t>(entry + 8) == boot_key.partition_offset / SectorSize)
            system = entry;
    }
    if (!active && !system)
        fail("Error: can't load boot sector");
    return active ? active : system;
}

// Copies the resident part to the top of the memory below 640 KB and lets the interrupts go there. Its segment.
uint32_t stay_resident(uint32_t drive)
{
    const uint32_t size = uint32_t(resident_end);
    const uint32_t top = (peek<uint16_t>(MemorySize) - (size + 1023) / 1024) & ~3; // on a page, see program.ld
    const uint32_t segment = top << 6;
    old_disk = peek<uint32_t>(DiskInterrupt);
    old_memory = peek<uint32_t>(MemoryInterrupt);
    hooked_drive = drive;
    boot_key.secret_size = size - uint32_t(&boot_key);

    uint32_t from = 0, to = 0, left = size;
    asm volatile("pushw %%es; movw %w3, %%es; addr32 rep movsb; popw %%es"
                 : "+S"(from), "+D"(to), "+c"(left) : "r"(segment) : "memory");
    bool same;
    from = to = 0, left = size;
    asm volatile("pushw %%es; movw %w4, %%es; addr32 repe cmpsb; popw %%es"
                 : "+S"(from), "+D"(to), "+c"(left), "=@ccz"(same) : "r"(segment) : "memory");
    if (!same)
        fail("Error memory corrupted.");

    asm volatile("cli");
    poke<uint16_t>(MemorySize, top);
    poke<uint32_t>(DiskInterrupt, segment << 16 | uint32_t(disk_hook));
    poke<uint32_t>(MemoryInterrupt, segment << 16 | uint32_t(memory_hook));
    asm volatile("sti");
    return segment;
}

}

extern "C" {

void* memmove(void* to, const void* from, size_t size) // only called for memory that does not overlap
{
    return memcpy(to, from, size);
}

int memcmp(const void* left, const void* right, size_t size)
{
    auto a = static_cast<const uint8_t*>(left), b = static_cast<const uint8_t*>(right);
    for (; size; --size, ++a, ++b)
        if (*a != *b)
            return *a - *b;
    return 0;
}

void preboot_main(uint32_t drive)
{
    print("\r\nMorvelin Loader\r\n");
    check_disk_calls(drive);
    BootHeader header;
    if (!choose_state(drive, header) || header.cipher_id() != SectorCipher::Id)
        fail("Fatal error.");
    mend_copies(drive);
    if (header.cipher_mode() != SectorCipher::Mode)
        fail("Unsupported block cipher mode.");

    unlock(header);
    forget_keys();
    describe_partition(header);
    read_geometry(drive);
    const uint32_t entry = find_active_entry();
    const uint32_t segment = stay_resident(drive);

    print("Booting...\r\n");
    if (!read_sectors(drive, peek<uint32_t>(entry + 8), 1, BootSector) || peek<uint16_t>(BootSector + 510) != 0xAA55)
        fail("Error: can't load boot sector");
    asm volatile("pushw %w0; pushw %w1; lretw" : : "r"(segment), "r"(start_partition), "d"(drive), "S"(entry));
    __builtin_unreachable();
}

}
