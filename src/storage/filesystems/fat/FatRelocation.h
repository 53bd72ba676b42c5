// FatRelocation.h
// Empties the tail of a FAT file system, so that it can end earlier. The steps are ordered so that the volume is
// whole after every single write, wherever the work is cut off: first everything in the tail gets a second copy
// before it, which nothing refers to yet; then one reference after the other changes from the old to the new place,
// both being good; only then is the old place given up. What a cut leaves behind is space that a disk check regains.
#pragma once

#include "storage/filesystems/fat/FatDirectoryWalker.h"

class FatRelocation {
public:
    // The tail begins at the cluster `boundary`.
    FatRelocation(BlockIODevice& volume, const FatGeometry& geometry, uint32_t boundary);

    // Only reads. NoSpace when what is in the tail doesn't fit before it.
    ErrorCode prepare();
    bool is_needed() const { return !m_moves.empty(); }
    ErrorCode run();

private:
    struct Move {
        uint32_t from;
        uint32_t entry; // of `from` in the table
        uint32_t to;
    };
    struct Block {
        uint32_t cluster; // 0 before the first one
        uint64_t start;
        uint32_t size;
    };

    uint32_t new_place(uint32_t cluster) const;
    Block block_of(uint64_t offset) const;

    ErrorCode copy_clusters();
    ErrorCode link_copies();
    ErrorCode redirect_links();
    ErrorCode redirect_entries(bool in_copies);
    ErrorCode free_tail();

    BlockIODevice& m_volume;
    const FatGeometry& m_geometry;
    const uint32_t m_boundary;
    FatTable m_table;
    FatDirectoryWalker m_walker;
    std::vector<Move> m_moves; // by `from`
};
