// FatTable.h
// The table that links the clusters of a FAT file system to chains. A window of it is kept in memory; what is
// set reaches the disk, every copy of the table, when the window moves on and at flush.
#pragma once

#include "storage/filesystems/fat/FatGeometry.h"
#include "storage/volumes/BlockIODevice.h"

#include <vector>

struct FatEntry {
    enum Class { Free, Link, Bad, End };

    bool in_chain() const { return kind == Link || kind == End; }

    Class kind = Free;
    uint32_t value = 0; // of a link the next cluster
};

class FatTable {
public:
    FatTable(BlockIODevice& volume, const FatGeometry& geometry);

    // OutOfRange for a cluster that isn't there, also where an entry links to one; MalformedData for
    // the values that mean nothing.
    ErrorCode get(uint32_t cluster, FatEntry& entry);
    ErrorCode set(uint32_t cluster, uint32_t value);
    ErrorCode flush();

    // Success as soon as so many free clusters are found; `free` gets those below the boundary, in order.
    ErrorCode collect_free(uint32_t count, uint32_t boundary, std::vector<uint32_t>& free);

private:
    ErrorCode find(uint32_t cluster, uint32_t& place); // of the entry's first byte in the window
    ErrorCode load(uint32_t sector);                   // of the table

    BlockIODevice& m_volume;
    const FatGeometry& m_geometry;
    uint32_t m_width; // bits of an entry
    std::vector<uint8_t> m_window;
    uint32_t m_first = 0; // sector of the table where the window begins
    uint32_t m_count = 0; // its sectors, 0 for none
    uint32_t m_changed_from = 0, m_changed_to = 0; // bytes of the window that the disk doesn't have yet
};
