// Resident.h
// What stays in memory while the partition's own loaders run: it deciphers what the BIOS reads from the partition and
// enciphers what it writes.
#pragma once

#include "boot/SystemPartition.h"

#include <stddef.h>

// The build makes one program for each cipher.
using SectorCipher = BOOT_CIPHER;

struct Registers { // as in hooks.asm
    uint32_t eax, ebx, ecx, edx, esi, edi, ebp;
    uint16_t ds, es, flags;
};

struct DriveGeometry {
    uint32_t heads, sectors_per_track;
};

// The record for the filter driver stands in front of everything that it overwrites.
extern BootKey boot_key;
extern SectorCipher cipher;
extern ConversionProgress conversion;
extern DriveGeometry geometry;

extern "C" {
extern char resident_end[], disk_hook[], memory_hook[], start_partition[]; // offsets in the segment
extern uint32_t old_disk, old_memory; // far pointers
extern uint8_t hooked_drive;
}
