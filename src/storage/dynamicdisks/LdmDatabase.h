// LdmDatabase.h
// The volumes of a dynamic disk. They have no entries in its partition table, only in the database that Windows
// keeps in the disk's last megabyte.
#pragma once

#include "common/values/Guid.h"
#include "storage/volumes/BlockIODevice.h"

#include <string>
#include <vector>

// Starts and sizes are in bytes. A record belongs to the one whose object id is its parent id.
struct LdmPartitionRecord {
    std::string name; // Disk1-01: the first partition of disk 1
    uint64_t object_id = 0;
    uint64_t parent_id = 0;
    uint64_t start = 0; // on the physical drive
    uint64_t size = 0;
};

struct LdmDiskRecord {
    std::string name;
    uint64_t object_id = 0;
    uint64_t parent_id = 0;
    std::vector<LdmPartitionRecord> partitions;
};

struct LdmScanResult {
    std::string name;
    uint64_t size = 0;
    std::string letter_hint; // E:, or empty
    Guid guid;
    uint64_t object_id = 0;
    std::vector<LdmDiskRecord> disks;
};

// Failure for a drive without a sound database; `volumes` is untouched then. The reason goes to the standard output.
ErrorCode read_ldm_database(BlockIODevice& drive, std::vector<LdmScanResult>& volumes);
