#include "storage/wiping/RandomName.h"

#include "common/paths/Paths.h"
#include "crypto/random/Random.h"

#include <cstddef>
#include <cstring>
#include <vector>
#include <windows.h>

namespace {

constexpr size_t NameLength = 13;
constexpr size_t LongestFolder = 245;

// A name is hardly ever taken once; this many times means that the generator repeats itself.
constexpr int Attempts = 100;

std::wstring random_name()
{
    char name[NameLength + 1];
    Random::get_text(Random::UpperCase | Random::LowerCase | Random::Digits, name, sizeof name);
    return std::wstring(name, name + NameLength);
}

bool rename_open_file(const ScopedHandle& file, const std::wstring& path)
{
    const size_t size = path.size() * sizeof(wchar_t);
    std::vector<std::byte> buffer(sizeof(FILE_RENAME_INFO) + size);
    auto& order = *reinterpret_cast<FILE_RENAME_INFO*>(buffer.data());
    order.FileNameLength = DWORD(size);
    std::memcpy(order.FileName, path.c_str(), size);
    return SetFileInformationByHandle(file.get(), FileRenameInfo, &order, DWORD(buffer.size()));
}

}

ErrorCode rename_to_random_name(const ScopedHandle& file, std::wstring& path)
{
    const std::wstring folder = path_folder_w(full_path(path));
    if (folder.size() > LongestFolder)
        return Error::OutOfMemory;
    for (int attempt = 0; attempt < Attempts; ++attempt) {
        const std::wstring candidate = folder + random_name();
        if (rename_open_file(file, candidate)) {
            path = candidate;
            return Error::Success;
        }
        const DWORD error = GetLastError();
        if (error != ERROR_ALREADY_EXISTS && error != ERROR_FILE_EXISTS)
            break;
    }
    return Error::Failure;
}
