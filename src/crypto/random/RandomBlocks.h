// RandomBlocks.h
// Random bytes for whole disks, which are faster than a single generator: several work side by side, each with a
// seed of its own, a few blocks ahead of whoever takes the bytes.
#pragma once

#include "crypto/random/RandomGeneratorISAAC.h"

#include <vector>

class RandomBlocks {
public:
    explicit RandomBlocks(int64_t total);
    ~RandomBlocks();

    // The next bytes, there until the next call. All sizes but the last have to divide BlockSize.
    // What goes wrong is raised: ErrorCodeException for a generator that fails, std::logic_error for none at all.
    const uint8_t* next(int64_t size);

    static constexpr int64_t BlockSize = 2 << 20;

private:
    struct Source;

    void draw_ahead(Source& source);

    int64_t m_undrawn;
    std::vector<std::unique_ptr<Source>> m_sources; // take turns
    size_t m_turn = 0;
    int64_t m_taken = 0; // of the block whose turn it is
};
