#include "storage/wiping/RandomName.h"

#include "common/files/Patiently.h"
#include "common/paths/Paths.h"
#include "crypto/random/Random.h"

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

}

ErrorCode rename_to_random_name(const std::wstring& path, std::wstring& new_path)
{
    const std::wstring folder = path_folder_w(path);
    if (folder.size() > LongestFolder)
        return Error::OutOfMemory;
    for (int attempt = 0; attempt < Attempts; ++attempt) {
        const std::wstring candidate = folder + random_name();
        if (patiently([&] { return MoveFileExW(path.c_str(), candidate.c_str(), 0); })) {
            new_path = candidate;
            return Error::Success;
        }
        const DWORD error = GetLastError();
        if (error != ERROR_ALREADY_EXISTS && error != ERROR_FILE_EXISTS)
            break;
    }
    return Error::Failure;
}

ErrorCode delete_under_random_name(const std::wstring& path)
{
    std::wstring new_path;
    return delete_under_random_name(path, new_path);
}

ErrorCode delete_under_random_name(const std::wstring& path, std::wstring& new_path)
{
    if (rename_to_random_name(path, new_path) != Error::Success || !patiently([&] { return DeleteFileW(new_path.c_str()); }))
        return Error::Failure;
    return Error::Success;
}
