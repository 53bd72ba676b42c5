// BootSectors.h
// The sectors in front of the partitions of the drive that Windows starts from. The boot code and the object's header
// stand there as long as the system partition is encrypted; src/boot/SystemPartition.h has their places.
//
// Every write leaves a drive that starts: while the sectors behind it are exchanged, sector 0 has a record that needs
// none of them.
#pragma once

#include "boot/SystemPartition.h"
#include "crypto/header/CryptoHeaderInfo.h"
#include "storage/volumes/BlockIODevice.h"

#include <string>
#include <vector>

class BootSectors {
public:
    explicit BootSectors(BlockIODevice& drive) : m_drive(drive) {}

    // Everything is loaded, made and measured before the first write; a later failure puts back what was there.
    // `partition_offset` in bytes. The sectors as they were go to the file `backup`.
    // GuidPartitionTable for a drive that has one, UnsupportedFormat for a dynamic disk and without the one active partition
    // that the boot code could start, OtherBootManager when another system would no longer start, EncryptedByWindows;
    // AlreadyExists for a drive that is encrypted; MalformedData for boot code that is larger than its place, NoSpace for
    // such a header and when a partition begins too early.
    ErrorCode install(const CryptoHeaderInfo& header, uint64_t partition_offset, const std::wstring& backup);

    // Puts the saved sectors back, but leaves the disk's signature and its partition table as they are now. Without a
    // backup that can be trusted, the drive gets a record that starts the active partition. Nothing is written when the
    // boot record is no longer ours or a GUID partition table has come, nor while the partition is encrypted, which is
    // NotReady.
    ErrorCode restore(const std::wstring& backup);

    // Puts back what another program has changed of the boot code, as long as the partition needs it, but no whole code
    // of another version: a power failure meanwhile would lock everybody out. GuidPartitionTable and UnsupportedFormat when
    // the drive has got such a table, or became a dynamic disk: Windows needs these sectors then.
    ErrorCode mend(uint64_t partition_offset, bool& was_changed);

    bool has_had_second_header(); // older versions had none, and their boot code fits the driver that came with them
    bool is_enciphered(); // a part of the partition, at least: then the key in the header must not go
    bool needs_boot_code(const CryptoHeaderInfo& header); // or is about to be enciphered
    bool is_installed();  // or the boot code is there, though nothing is enciphered
    ErrorCode read_header(CryptoHeaderInfo& header); // UnsupportedFormat when there is none
    ErrorCode write_header(const CryptoHeaderInfo& header); // NothingAvailable for one that the boot code cannot open
    uint64_t partition_offset(); // of the encrypted partition, in bytes; 0 when nothing tells

private:
    using Sectors = std::vector<uint8_t>;

    ErrorCode read(uint64_t first, uint32_t count, Sectors& sectors);
    ErrorCode write(uint32_t first, uint32_t count, const uint8_t* sectors);
    ErrorCode exchange(const Sectors& sectors);
    ErrorCode read_header_at(uint32_t place, CryptoHeaderInfo& header);
    bool read_progress(ConversionProgress& progress); // false without a whole one
    bool has_enciphered_mark(const ConversionProgress& progress);

    BlockIODevice& m_drive;
};

// Of the boot code in the sectors from the drive's start on, and of what stands with it in the boot record.
uint32_t sum_of_boot_code(const std::vector<uint8_t>& sectors);

// A copy of the numbered resource of this program's file; Failure when it is missing or empty.
ErrorCode load_boot_resource(uint16_t id, std::vector<uint8_t>& image);
