// Wiping many small files and a large one, as users do from Explorer, beside overwriting and deleting them plainly.
#include "bench/Seconds.h"
#include "crypto/random/Random.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "storage/wiping/TreeWiper.h"
#include "tests/support/TemporaryFolder.h"

#include <cstdio>
#include <fstream>
#include <vector>

namespace {

constexpr int Folders = 100, FilesInFolder = 100;
constexpr size_t SmallSize = 1024, LargeSize = 256 << 20, Chunk = 1 << 20; // bytes

struct Wipe {
    static ErrorCode remove(const std::wstring& path)
    {
        ErrorCode error = Error::Success;
        return TreeWiper(*WipeAlgorithm::create(WipeAlgorithmId::GOST, error)).wipe(path, nullptr);
    }
};

class PlainRemoval final : public DirectoryWalker::ItemProc {
public:
    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW& entry) override
    {
        if (entry.dwFileAttributes & FILE_ATTRIBUTE_DIRECTORY)
            return RemoveDirectoryW(path.c_str()) ? Error::Success : Error::Failure;
        write(path, std::filesystem::file_size(path));
        return DeleteFileW(path.c_str()) ? Error::Success : Error::Failure;
    }

    static ErrorCode remove(const std::wstring& path)
    {
        PlainRemoval removal;
        return DirectoryWalker(nullptr, &removal).walk(path);
    }

    static void write(const std::filesystem::path& path, size_t size)
    {
        static const std::vector<char> zeros(Chunk);
        std::fstream file(path, std::filesystem::exists(path) ? std::ios::in | std::ios::out | std::ios::binary
                                                              : std::ios::out | std::ios::binary);
        for (size_t done = 0; done < size; done += Chunk)
            file.write(zeros.data(), std::streamsize(std::min(Chunk, size - done)));
    }
};

template <class Removal> double removal_seconds(void (*make)(const std::filesystem::path&))
{
    const TemporaryFolder folder;
    make(folder / L"all");
    return seconds([&] {
        if (Removal::remove(folder / L"all") != Error::Success)
            std::puts("something was left");
    });
}

void make_small_files(const std::filesystem::path& folder)
{
    for (int i = 0; i < Folders; ++i) {
        std::filesystem::create_directories(folder / std::to_string(i));
        for (int j = 0; j < FilesInFolder; ++j)
            PlainRemoval::write(folder / std::to_string(i) / std::to_string(j), SmallSize);
    }
}

void make_large_file(const std::filesystem::path& path)
{
    PlainRemoval::write(path, LargeSize);
}

}

int main()
{
    Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned);
    const double small = removal_seconds<Wipe>(make_small_files), plain_small = removal_seconds<PlainRemoval>(make_small_files);
    constexpr int count = Folders * FilesInFolder;
    std::printf("small files  %7.0f files/s   plain %7.0f files/s\n", count / small, count / plain_small);
    const double large = removal_seconds<Wipe>(make_large_file), plain_large = removal_seconds<PlainRemoval>(make_large_file);
    std::printf("large file   %7.1f MB/s      plain %7.1f MB/s\n", LargeSize / large / 1e6, LargeSize / plain_large / 1e6);
}
