#include "crypto/random/RandomFill.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/random/RandomBlocks.h"

#include <algorithm>

ErrorCode fill_file_with_random(IOStream& file, int64_t total, const std::function<bool(int64_t done)>& progress)
try {
    constexpr int64_t PieceSize = 128 * 1024;
    RandomBlocks random(total);
    for (int64_t done = 0; done < total;) {
        if (progress && !progress(done))
            return Error::Cancelled;
        const int64_t size = std::min(total - done, PieceSize);
        const ErrorCode result = file.write(random.next(size), size);
        if (result != Error::Success)
            return result;
        done += size;
    }
    return Error::Success;
} catch (...) {
    return error_code_of_current_exception();
}
