// BootSectors.h
// The sectors in front of the partitions of the drive that Windows starts from. The boot code and the object's header
// stand there as long as the system partition is encrypted; src/boot/SystemPartition.h has their places.
//
// Every write leaves a drive that starts: the code in sector 0 is the last to come and the first to go, and the header
// stands in two places, of which one is always whole.
#pragma once

#include "crypto/header/CryptoHeaderInfo.h"
#include "storage/volumes/BlockIODevice.h"

#include <string>
#include <vector>

class BootSectors {
public:
    explicit BootSectors(BlockIODevice& drive) : m_drive(drive) {}

    // Everything is loaded, made and measured before the first write; a later failure puts back what was there.
    // `partition_offset` in bytes. The sectors as they were go to the file `backup`.
    // UnsupportedFormat for a drive with a GUID partition table, or without the one active partition that the boot code
    // could start; AlreadyExists for one that is encrypted; MalformedData for boot code that is larger than its place,
    // NoSpace for such a header and when a partition begins too early.
    ErrorCode install(const CryptoHeaderInfo& header, uint64_t partition_offset, const std::wstring& backup);

    // Puts the saved sectors back, but leaves the disk's signature and its partition table as they are now.
    // MalformedData for a file that is too short, NotReady while the partition is encrypted; nothing is written then.
    ErrorCode restore(const std::wstring& backup);

    bool is_enciphered(); // a part of the partition, at least: then the key in the header must not go
    ErrorCode read_header(CryptoHeaderInfo& header); // UnsupportedFormat when there is none
    ErrorCode write_header(const CryptoHeaderInfo& header); // NothingAvailable for one that the boot code cannot open

private:
    using Sectors = std::vector<uint8_t>;

    ErrorCode read(uint64_t first, uint32_t count, Sectors& sectors);
    ErrorCode write(uint32_t first, uint32_t count, const uint8_t* sectors);
    ErrorCode put_back(const Sectors& sectors);

    BlockIODevice& m_drive;
};

// A copy of the numbered resource of this program's file; Failure when it is missing or empty.
ErrorCode load_boot_resource(uint16_t id, std::vector<uint8_t>& image);
