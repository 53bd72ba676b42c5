#include "crypto/random/RandomFill.h"

#include "crypto/random/Random.h"

#include <algorithm>
#include <vector>

ErrorCode fill_file_with_random(IOStream& file, int64_t total, const std::function<bool(int64_t done)>& progress)
{
    constexpr int64_t PieceSize = 128 * 1024;
    std::vector<uint8_t> piece(std::clamp<int64_t>(total, 0, PieceSize));
    for (int64_t done = 0; done < total;) {
        if (progress && !progress(done))
            return Error::Cancelled;
        const int64_t size = std::min(total - done, PieceSize);
        if (Random::get_block_fast(piece.data(), size) != 0)
            return Error::Failure;
        const ErrorCode result = file.write(piece.data(), size);
        if (result != Error::Success)
            return result;
        done += size;
    }
    return Error::Success;
}
