// What NTFS does with files and Wine does not.
#include "storage/wiping/TreeWiper.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <winioctl.h>

namespace {

// Files whose names go on behind that of another one are its streams here.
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

// A file named "sparse" has these parts, and each question is answered with one of them.
constexpr FILE_ALLOCATED_RANGE_BUFFER parts[] = {{{.QuadPart = 1 << 20}, {.QuadPart = 65536}}, {{.QuadPart = 3 << 20}, {.QuadPart = 65536}}};

template <class Function> Function original(const char* name)
{
    return reinterpret_cast<Function>(reinterpret_cast<void*>(GetProcAddress(GetModuleHandleW(L"kernel32"), name)));
}

DWORD WINAPI attributes_of(const wchar_t* path)
{
    static const auto system = original<decltype(&GetFileAttributesW)>("GetFileAttributesW");
    return system(path) | (std::wstring_view(path).ends_with(L"sparse") ? FILE_ATTRIBUTE_SPARSE_FILE : 0);
}

BOOL WINAPI control(HANDLE device, DWORD code, void* in, DWORD in_size, void* out, DWORD out_size, DWORD* count, OVERLAPPED* overlapped)
{
    static const auto system = original<decltype(&DeviceIoControl)>("DeviceIoControl");
    if (code != FSCTL_QUERY_ALLOCATED_RANGES)
        return system(device, code, in, in_size, out, out_size, count, overlapped);
    const int64_t from = static_cast<FILE_ALLOCATED_RANGE_BUFFER*>(in)->FileOffset.QuadPart;
    const auto& part = parts[from > parts[0].FileOffset.QuadPart];
    *static_cast<FILE_ALLOCATED_RANGE_BUFFER*>(out) = part;
    *count = sizeof part;
    SetLastError(ERROR_MORE_DATA);
    return &part == std::end(parts) - 1;
}

std::string content_of(const std::filesystem::path& path)
{
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator(file), {}};
}

class Watcher final : public TaskController {
public:
    void set_answer(int) override {}
    ErrorCode ask(const TaskQuestion&, int&) override { return Error::Failure; }
};

class WipingOnNtfs : public testing::Test {
protected:
    const TemporaryFolder folder;
    ErrorCode error = Error::Success;
    const std::unique_ptr<WipeAlgorithm> algorithm = WipeAlgorithm::create(WipeAlgorithmId::GOST, error);
};

}

// In place of the addresses that the linker takes from the system's libraries.
extern "C" {
extern const decltype(&FindFirstStreamW) __imp_FindFirstStreamW;
extern const decltype(&FindNextStreamW) __imp_FindNextStreamW;
extern const decltype(&GetFileAttributesW) __imp_GetFileAttributesW;
extern const decltype(&DeviceIoControl) __imp_DeviceIoControl;
const decltype(&FindFirstStreamW) __imp_FindFirstStreamW = first_stream;
const decltype(&FindNextStreamW) __imp_FindNextStreamW = next_stream;
const decltype(&GetFileAttributesW) __imp_GetFileAttributesW = attributes_of;
const decltype(&DeviceIoControl) __imp_DeviceIoControl = control;
}

TEST_F(WipingOnNtfs, OverwritesWhatIsKeptBesideTheContentOfAFile)
{
    const std::string secret = "the secret";
    for (const wchar_t* name : {L"file", L"file author", L"file notes"})
        std::ofstream(folder.path() / name) << secret;
    streams = {L" notes", L" author", L"::$DATA"};
    EXPECT_EQ(TreeWiper(*algorithm).wipe_item(folder / L"file", nullptr), Error::Success);
    EXPECT_FALSE(std::filesystem::exists(folder / L"file"));
    for (const wchar_t* name : {L"file author", L"file notes"}) {
        EXPECT_EQ(content_of(folder / name).size(), secret.size());
        EXPECT_NE(content_of(folder / name), secret);
    }
}

TEST_F(WipingOnNtfs, DoesNotFillTheDiskWithTheGapsOfASparseFile)
{
    const std::filesystem::path file = folder / L"sparse", other_name = folder / L"other";
    std::ofstream(file, std::ios::binary) << std::string(4 << 20, 'x');
    std::filesystem::create_hard_link(file, other_name); // shows what was overwritten
    Watcher watcher;
    EXPECT_EQ(TreeWiper(*algorithm).wipe_item(file.wstring(), &watcher), Error::Success);
    EXPECT_FALSE(std::filesystem::exists(file));
    std::string expected(4 << 20, 'x');
    for (const auto& part : parts)
        expected.replace(size_t(part.FileOffset.QuadPart), size_t(part.Length.QuadPart), size_t(part.Length.QuadPart), '\0');
    EXPECT_TRUE(content_of(other_name) == expected);
    EXPECT_EQ(watcher.total_progress(), 4u << 20);
}
