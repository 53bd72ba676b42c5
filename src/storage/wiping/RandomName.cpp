#include "storage/wiping/RandomName.h"

#include "common/files/Patiently.h"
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

// `rename` is a call of the system.
template <class Rename> ErrorCode find_name(const std::wstring& path, std::wstring& new_path, Rename rename)
{
    const std::wstring folder = path_folder_w(path);
    if (folder.size() > LongestFolder)
        return Error::OutOfMemory;
    for (int attempt = 0; attempt < Attempts; ++attempt) {
        const std::wstring candidate = folder + random_name();
        if (rename(candidate)) {
            new_path = candidate;
            return Error::Success;
        }
        const DWORD error = GetLastError();
        if (error != ERROR_ALREADY_EXISTS && error != ERROR_FILE_EXISTS)
            break;
    }
    return Error::Failure;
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

ErrorCode rename_to_random_name(const std::wstring& path, std::wstring& new_path)
{
    return find_name(path, new_path, [&](const std::wstring& name) {
        return patiently([&] { return MoveFileExW(path.c_str(), name.c_str(), 0); });
    });
}

ErrorCode rename_to_random_name(const ScopedHandle& file, std::wstring& path)
{
    return find_name(full_path(path), path, [&](const std::wstring& name) { return rename_open_file(file, name); });
}
