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

void print(const char* what, double taken, double plain)
{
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
        const double written = best_seconds(Runs, [&] { pass_plainly(device, true); });
        const double read = best_seconds(Runs, [&] { pass_plainly(device, false); });

        CryptoDiskBackend backend;
        CryptoHeaderInfo header;
        KeyMaterial key;
        key.generate();
        header.version = backend.header_version();
        header.password.encrypt(L"password", key);
        ErrorCode result = Error::Success;
        const double filled = best_seconds(Runs, [&] {
            TaskProgress progress;
            result = backend.create(device, CreationMethod::NewRandomVolume, header, progress);
        });
        print("random bytes", filled, written);
        if (result != Error::Success)
            return std::printf("error %u\n", result), 1;

        static constexpr struct { const char* name; WipeAlgorithmId id; int writes; int reads; } methods[] = {
            {"GOST R50739-95", WipeAlgorithmId::GOST, 2, 0},
            {"DoD 5220.22-M", WipeAlgorithmId::DoD, 2, 1},
            {"NAVSO P-5239-26", WipeAlgorithmId::NAVSO, 3, 1},
        };
        for (const auto& method : methods) {
            const auto algorithm = WipeAlgorithm::create(method.id, result);
            const double wiped = best_seconds(Runs, [&] { result = PartitionWiper(*algorithm).wipe(device, nullptr); });
            print(method.name, wiped, method.writes * written + method.reads * read);
            if (result != Error::Success)
                return std::printf("error %u\n", result), 1;
        }
    }
    std::filesystem::remove(image);
}
