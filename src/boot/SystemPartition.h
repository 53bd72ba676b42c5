// SystemPartition.h
// What the boot code, the service and the filter driver share about an encrypted system partition. Whoever
// writes a filter driver finds here, and in ciphers/SectorCiphers.h, all that it must keep to.
//
// The partition is enciphered sector by sector, in place, from its start on. While a conversion runs, the filter
// driver keeps ConversionProgress up to date, so that the boot code can start a partition of which only a part is
// enciphered. It must stay as it is when the encryption has ended: the decryption begins from there.
//
// All numbers are little-endian. Sectors have 512 bytes.
#pragma once

#include "boot/ciphers/SectorCiphers.h"

#include <stdint.h>

inline constexpr uint32_t SectorSize = 512;

// Where things lie on the drive, in sectors from its start. The code of the master boot record is in sector 0.
namespace BootArea {
inline constexpr uint32_t Loader = 1, LoaderSectors = 11;
inline constexpr uint32_t Preboot = 12, PrebootSectors = 36; // packed
inline constexpr uint32_t Progress = 58;
// Of the crypto object. The second place has a copy: many drives write 4 KB as a whole, and a power failure may spoil them.
inline constexpr uint32_t Headers[] = {59, 48}, HeaderSectors = 4;
inline constexpr uint32_t Sectors = 63;
}

// Bytes of sector 0.
namespace BootRecord {
inline constexpr uint32_t CodeSize = 430;
inline constexpr uint32_t WindowsVersion = 430;  // 16 bits, the class of the Windows that wrote the boot code
inline constexpr uint32_t PartitionOffset = 432; // 64 bits, bytes from the start of the drive
inline constexpr uint32_t DiskSignature = 440;   // from here on the sector is the disk's own
inline constexpr uint32_t PartitionTable = 446;
}

// What the prompt takes: the BIOS knows only the letters of an American keyboard.
namespace BootPassword {
inline constexpr uint32_t Longest = 255;
constexpr bool has_key_for(uint32_t letter) { return letter >= ' ' && letter <= '~'; }
}

// Sector 58, all zeros at first. Sectors below `converted` are enciphered. Of the `marked` sectors behind them, which
// are being converted at the moment, one is enciphered when its first eight bytes are those of its mark. So a
// converter writes this sector, then the marked ones, then this sector for the next ones, each step on the disk before
// the next begins; a power failure between any two of them loses nothing, in either direction. The service may hear that
// a conversion is at its end only when no sector is marked.
struct ConversionProgress {
    static constexpr uint32_t MostMarks = 62;

    uint64_t converted; // bytes from the partition's start
    uint64_t marked;
    uint8_t marks[MostMarks][8];
};
static_assert(sizeof(ConversionProgress) == SectorSize);

// What the boot code leaves in memory for the filter driver. It lies on a multiple of 16 below 640 KB, behind the
// number of KB that the word at 0000:0413 tells. Once the driver has copied what it needs, it overwrites `secret_size`
// bytes from the record's first one: they hold the key in all its forms, and the BIOS is no longer asked to read.
struct BootKey {
    char signature[8] = {'B', 'O', 'O', 'T', 'K', 'E', 'Y', '1'};
    uint32_t secret_size = 0;
    uint16_t cipher_id = 0;
    uint16_t windows_version = 0;  // as in the master boot record
    uint64_t partition_offset = 0; // bytes, like the next
    uint64_t partition_size = 0;
    uint8_t key[ObjectKeySize] = {};
};
static_assert(sizeof(BootKey) == 288);
