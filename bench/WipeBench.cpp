// The three wipe methods on a file beside the same number of plain sequential passes over it.
#include "bench/Seconds.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "storage/wiping/FileWipeBackend.h"
#include "storage/wiping/WipeAlgorithm.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <vector>

namespace {

constexpr int64_t Size = 64 << 20;
constexpr int64_t Chunk = 1 << 20;
constexpr int Runs = 5;

void plain_passes(WipeBackend& file, int writes, int reads)
{
    std::vector<uint8_t> buffer(Chunk, 0x5A);
    for (int pass = 0; pass < writes + reads; ++pass) {
        file.seek(0);
        for (int64_t done = 0; done < Size; done += Chunk)
            pass < writes ? file.write(buffer.data(), Chunk) : file.read(buffer.data(), Chunk);
    }
}

}

int main()
{
    static constexpr struct { const char* name; WipeAlgorithmId id; int writes; int reads; } methods[] = {
        {"GOST R50739-95", WipeAlgorithmId::GOST, 2, 0},
        {"DoD 5220.22-M", WipeAlgorithmId::DoD, 2, 1},
        {"NAVSO P-5239-26", WipeAlgorithmId::NAVSO, 3, 1},
    };
    Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned); // as in the service
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    const std::filesystem::path path = std::filesystem::temp_directory_path() / L"wipe-bench";
    std::ofstream(path).put(0);
    std::filesystem::resize_file(path, Size);
    FileWipeBackend file(path.wstring());
    if (file.open() != Error::Success)
        return 1;
    for (const auto& method : methods) {
        ErrorCode error = Error::Success;
        const auto algorithm = WipeAlgorithm::create(method.id, error);
        const double plain = best_seconds(Runs, [&] { plain_passes(file, method.writes, method.reads); });
        const double wiped = best_seconds(Runs, [&] { algorithm->wipe(file, 0, Size, nullptr); });
        std::printf("%-16s %7.1f MB/s   plain passes %7.1f MB/s   %3.0f %%\n", method.name, Size / wiped / 1e6, Size / plain / 1e6,
                    100 * plain / wiped);
    }
    file.close();
    std::filesystem::remove(path);
}
