// FatDirectoryWalker.h
// Reads all chains and all folders of a FAT file system before its tail is emptied, and lists what points into
// the tail. A file system where something is amiss is refused: every cluster belongs to one chain, and every
// chain to one file or folder at most. So no walk along it runs in a circle.
#pragma once

#include "storage/filesystems/fat/FatTable.h"

// A folder entry whose first cluster lies in the tail.
struct FatFolderReference {
    uint64_t offset = 0; // of the entry on the volume
    uint32_t cluster = 0;
};

class FatDirectoryWalker {
public:
    // The tail begins at the cluster `boundary`.
    FatDirectoryWalker(BlockIODevice& volume, const FatGeometry& geometry, FatTable& table, uint32_t boundary);

    // MalformedData for a damaged file system, NestingLimit for too deep folders.
    ErrorCode walk();

    const std::vector<uint32_t>& links() const { return m_links; } // clusters before the tail that link into it
    const std::vector<FatFolderReference>& entries() const { return m_entries; }

private:
    struct Folder {
        uint32_t cluster; // 0 for the root folder that is no chain
        uint32_t parent;
        uint32_t depth;
    };

    ErrorCode read_chains();
    ErrorCode read_folder(const Folder& folder);
    ErrorCode read_entries(const Folder& folder, uint64_t offset, uint32_t size, bool& ended);
    ErrorCode visit(const Folder& folder, const uint8_t* entry, uint64_t offset);
    bool claim(uint32_t cluster);

    BlockIODevice& m_volume;
    const FatGeometry& m_geometry;
    FatTable& m_table;
    const uint32_t m_boundary;

    std::vector<bool> m_used;    // by cluster
    std::vector<bool> m_claimed; // something points at it
    std::vector<uint8_t> m_buffer;
    std::vector<Folder> m_folders; // still to read
    std::vector<uint32_t> m_links;
    std::vector<FatFolderReference> m_entries;
};
