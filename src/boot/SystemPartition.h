// SystemPartition.h
// What the boot code, the service and the filter driver share about an encrypted system partition. Whoever writes a
// filter driver finds here, in Conversion.h and in ciphers/SectorCiphers.h, all that it must keep to.
//
// The partition is enciphered sector by sector, in place, from its start on. While a conversion runs, the filter
// driver keeps ConversionProgress up to date, so that the boot code can start a partition of which only a part is
// enciphered. Conversion.h shows how to do it so that no power failure costs anything.
//
// What else the driver owes to the user's data:
//   - All this is on the drive of the volume that has the driver in its filter list. A copy of the drive looks the same.
//   - It converts only between the service's orders to start and to finish, and the order to finish is answered when no
//     sector is marked any more. A new start of Windows begins without an order.
//   - It refuses whatever makes the volume smaller. The space behind the new end would stay enciphered, and the
//     decryption would destroy a partition that somebody makes there.
//   - Windows writes the hibernation file and crash dumps past the volumes' filters. The driver needs a part among the
//     dump filters (the value DumpFilters of HKLM\SYSTEM\CurrentControlSet\Control\CrashControl) that enciphers them by
//     the same rules, marked sectors included. Until that one runs, hibernation, with it the fast start, and crash dumps
//     stay switched off: they would lay the key open, and the boot code would decipher what was never enciphered.
//
// All numbers are little-endian. Sectors have 512 bytes.
#pragma once

#include "boot/Crc32.h"
#include "boot/ciphers/SectorCiphers.h"

#include <stdint.h>

inline constexpr uint32_t SectorSize = 512;

// Where things lie on the drive, in sectors from its start. The code of the master boot record is in sector 0.
namespace BootArea {
inline constexpr uint32_t Loader = 1, LoaderSectors = 11;
inline constexpr uint32_t Preboot = 12, PrebootSectors = 36; // packed
inline constexpr uint32_t CodeSum = 57; // the service's, by which it sees that another program has changed the code
// Two copies of PartitionState. Many drives write 4 KB as a whole, which a power failure may spoil, so each copy has
// such a place for itself. The boot code makes both the same again before anything else is written.
inline constexpr uint32_t States[] = {58, 48}, StateSectors = 5;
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

// All zeros at first. Sectors below `converted` are enciphered. Of the `marked` sectors behind them, which are being
// converted at the moment, one is enciphered when its first eight bytes are those of its mark. The newest whole copy
// counts, whatever the header says. It stays as it is when the encryption has ended: the decryption begins from there.
struct ConversionProgress {
    static constexpr uint32_t MostMarks = 60;

    uint32_t counter; // of the changes
    uint32_t sum;     // of all the rest
    uint64_t partition_offset; // bytes from the start of the drive
    uint64_t converted;        // bytes from the partition's start
    uint64_t marked;
    uint8_t marks[MostMarks][8];

    uint32_t sum_of_rest() const
    {
        const auto bytes = reinterpret_cast<const uint8_t*>(this);
        uint32_t crc = 0;
        for (uint32_t i = 0; i < sizeof *this; ++i)
            if (i < sizeof counter || i >= sizeof counter + sizeof sum)
                crc = add_to_crc32(crc, bytes[i]);
        return crc;
    }
    bool is_whole() const { return sum == sum_of_rest(); }
};
static_assert(sizeof(ConversionProgress) == SectorSize);

struct PartitionState {
    ConversionProgress progress;
    uint8_t header[4 * SectorSize]; // of the crypto object
};
static_assert(sizeof(PartitionState) == BootArea::StateSectors * SectorSize);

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
