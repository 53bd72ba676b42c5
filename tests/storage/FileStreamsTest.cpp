#include "storage/wiping/TreeWiper.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

// Wine has no streams. Here the files whose names go on behind that of another one are its streams.
std::vector<std::wstring> streams;

BOOL WINAPI next_stream(HANDLE, void* data)
{
    if (streams.empty()) {
        SetLastError(ERROR_HANDLE_EOF);
        return FALSE;
    }
    wcscpy(static_cast<WIN32_FIND_STREAM_DATA*>(data)->cStreamName, streams.back().c_str());
    streams.pop_back();
    return TRUE;
}

HANDLE WINAPI first_stream(const wchar_t* path, STREAM_INFO_LEVELS, void* data, DWORD)
{
    WIN32_FIND_DATAW entry;
    return next_stream(nullptr, data) ? FindFirstFileW(path, &entry) : INVALID_HANDLE_VALUE;
}

std::string content_of(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator(file), {}};
}

}

extern "C" {
extern const decltype(&FindFirstStreamW) __imp_FindFirstStreamW;
extern const decltype(&FindNextStreamW) __imp_FindNextStreamW;
const decltype(&FindFirstStreamW) __imp_FindFirstStreamW = first_stream;
const decltype(&FindNextStreamW) __imp_FindNextStreamW = next_stream;
}

TEST(Wiping, OverwritesWhatIsKeptBesideTheContentOfAFile)
{
    const TemporaryFolder folder;
    const std::string secret = "the secret";
    for (const wchar_t* name : {L"file", L"file author", L"file notes"})
        std::ofstream(folder.path() / name) << secret;
    streams = {L" notes", L" author", L"::$DATA"};
    ErrorCode error = Error::Success;
    const auto algorithm = WipeAlgorithm::create(WipeAlgorithmId::GOST, error);
    EXPECT_EQ(TreeWiper(*algorithm).wipe_item(folder / L"file", nullptr), Error::Success);
    EXPECT_FALSE(std::filesystem::exists(folder / L"file"));
    for (const wchar_t* name : {L"file author", L"file notes"}) {
        EXPECT_EQ(content_of(folder / name).size(), secret.size());
        EXPECT_NE(content_of(folder / name), secret);
    }
}
