// A new encrypted disk filled with random bytes, and its destruction by each method, beside plain passes over the
// whole device. The disk is an image file that the driver of image files shows.
#include "bench/Seconds.h"
#include "crypto/random/RandomGeneratorFortuna.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "standins/disks/ImageDisks.h"
#include "storage/volumes/Volume.h"
#include "storage/wiping/PartitionWiper.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <fstream>

namespace {

constexpr uint64_t Size = 32 << 20;
constexpr uint32_t Chunk = 32768; // the system here takes larger ones more slowly
constexpr int Runs = 3;

void pass_plainly(const std::wstring& device, bool write)
{
    Volume volume;
    volume.open_device(device);
    volume.seek(0);
    std::vector<uint8_t> buffer(Chunk, 0x5A);
    for (uint64_t done = 0; done < Size; done += Chunk)
        write ? volume.write(buffer.data(), Chunk) : volume.read(buffer.data(), Chunk);
}

// The plain passes take their turn beside each, because a machine is not equally fast all the time.
template <class Work> void compare(const char* what, const std::wstring& device, int writes, int reads, Work work)
{
    double taken = INFINITY, plain = INFINITY;
    for (int run = 0; run < Runs; ++run) {
        taken = std::min(taken, seconds(work));
        plain = std::min(plain, seconds([&] {
            for (int pass = 0; pass < writes + reads; ++pass)
                pass_plainly(device, pass < writes);
        }));
    }
    std::printf("%-16s %6.1f MB/s   plain passes %6.1f MB/s   %3.0f %%\n", what, Size / taken / 1e6, Size / plain / 1e6,
                100 * plain / taken);
}

}

int main()
{
    Random::register_generator(new RandomGeneratorFortuna, Random::flag_owned); // as in the service
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    const std::filesystem::path image = std::filesystem::temp_directory_path() / L"disk-bench";
    std::ofstream(image).put(0);
    std::filesystem::resize_file(image, Size);
    {
        ImageDisks disks;
        const std::wstring device = disks.show(image.wstring()).device;
        CryptoDiskBackend backend;
        CryptoHeaderInfo header;
        KeyMaterial key;
        key.generate();
        header.version = backend.header_version();
        header.password.encrypt(L"password", key);
        ErrorCode result = Error::Success;
        compare("random bytes", device, 1, 0, [&] {
            TaskProgress progress;
            result = backend.create(device, CreationMethod::NewRandomVolume, header, progress);
        });
        if (result != Error::Success)
            return std::printf("error %u\n", result), 1;

        static constexpr struct { const char* name; WipeAlgorithmId id; int writes; int reads; } methods[] = {
            {"GOST R50739-95", WipeAlgorithmId::GOST, 2, 0},
            {"DoD 5220.22-M", WipeAlgorithmId::DoD, 2, 1},
            {"NAVSO P-5239-26", WipeAlgorithmId::NAVSO, 3, 1},
        };
        for (const auto& method : methods) {
            const auto algorithm = WipeAlgorithm::create(method.id, result);
            compare(method.name, device, method.writes, method.reads,
                    [&] { result = PartitionWiper(*algorithm).wipe(device, nullptr); });
            if (result != Error::Success)
                return std::printf("error %u\n", result), 1;
        }
    }
    std::filesystem::remove(image);
}
