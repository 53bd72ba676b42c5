#include "common/paths/Paths.h"
#include "common/streams/File.h"
#include "common/threads/ScopedHandle.h"
#include "crypto/random/Random.h"
#include "crypto/random/RandomGeneratorISAAC.h"
#include "storage/wiping/FileWiper.h"
#include "storage/wiping/TreeWiper.h"
#include "tests/support/FolderLink.h"
#include "tests/support/TemporaryFolder.h"

#include <cstring>
#include <filesystem>
#include <functional>
#include <gtest/gtest.h>
#include <process.h>
#include <thread>
#include <windows.h>

namespace {

using Bytes = std::vector<uint8_t>;

class RandomBytes : public testing::Environment {
    void SetUp() override { Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned); }
};
[[maybe_unused]] const auto random_bytes = testing::AddGlobalTestEnvironment(new RandomBytes);

// Keeps what every pass wrote.
class MemoryTarget final : public WipeBackend {
public:
    explicit MemoryTarget(size_t size) : bytes(size, 0x3C) {}

    ErrorCode write(const void* data, int64_t size) override
    {
        auto first = static_cast<const uint8_t*>(data);
        writes.push_back({m_position, Bytes(first, first + size)});
        std::copy_n(first, size, bytes.begin() + m_position);
        return --writes_left == 0 ? Error::WriteProtected : Error::Success;
    }
    ErrorCode read(void* buffer, int64_t size) override
    {
        std::copy_n(bytes.begin() + m_position, size, static_cast<uint8_t*>(buffer));
        if (forgets)
            static_cast<uint8_t*>(buffer)[size - 1] ^= 1;
        return Error::Success;
    }
    ErrorCode seek(int64_t offset) override
    {
        m_position = offset;
        return Error::Success;
    }

    struct Write { int64_t offset; Bytes data; };
    Bytes bytes;
    std::vector<Write> writes;
    int writes_left = 0;
    bool forgets = false;

private:
    int64_t m_position = 0;
};

class Watcher final : public TaskController {
public:
    void set_answer(int) override {}
    ErrorCode ask(const TaskQuestion& question, int& given) override
    {
        asked = question.text;
        while_asked();
        given = answer;
        return Error::Success;
    }
    void add_progress(uint64_t count) override
    {
        reported += count;
        while_reported();
        TaskController::add_progress(count);
        if (reported >= cancel_at)
            cancel();
    }

    std::wstring asked;
    std::function<void()> while_asked = [] {};
    std::function<void()> while_reported = [] {};
    int answer = TaskQuestion::Delete;
    uint64_t reported = 0;
    uint64_t cancel_at = UINT64_MAX;
};

std::unique_ptr<WipeAlgorithm> algorithm(WipeAlgorithmId id)
{
    ErrorCode error = Error::Success;
    return WipeAlgorithm::create(id, error);
}

std::wstring make_file(const std::wstring& path, size_t size)
{
    const Bytes content(size, 'x');
    File file;
    EXPECT_EQ(file.create(path, File::WriteOnly, true), Error::Success);
    EXPECT_EQ(file.write(content.data(), size), Error::Success);
    return path;
}

bool is_empty(const TemporaryFolder& folder) { return std::filesystem::is_empty(folder.path()); }

}

TEST(Wiping, OverwritesWithTheStandardsPasses)
{
    constexpr size_t MiB = 1048576;
    const Bytes pattern{0xE4, 0xFF, 0xFF, 0xFF, 0xE4, 0xFF};
    static constexpr struct { WipeAlgorithmId id; size_t chunk; size_t passes; } cases[] = {
        {WipeAlgorithmId::GOST, MiB, 2}, {WipeAlgorithmId::DoD, MiB, 2}, {WipeAlgorithmId::NAVSO, MiB / 8, 3}};
    for (const auto& one : cases) {
        MemoryTarget target(2 * MiB);
        Watcher watcher;
        const size_t count = one.chunk + 6;
        ASSERT_EQ(algorithm(one.id)->wipe(target, 100, count, &watcher), Error::Success);
        EXPECT_EQ(watcher.reported, count);
        ASSERT_EQ(target.writes.size(), 2 * one.passes);
        for (size_t i = 0; i < target.writes.size(); ++i) {
            EXPECT_EQ(target.writes[i].offset, int64_t(i < one.passes ? 100 : 100 + one.chunk));
            EXPECT_EQ(target.writes[i].data.size(), i < one.passes ? one.chunk : 6);
        }
        EXPECT_EQ(target.bytes[99], 0x3C);
        EXPECT_EQ(target.bytes[100 + count], 0x3C);

        const auto last = target.writes.end() - one.passes;
        switch (one.id) {
        case WipeAlgorithmId::GOST:
            EXPECT_EQ(last[0].data, Bytes(6, 0));
            EXPECT_EQ(last[1].data, Bytes(6, 0));
            break;
        case WipeAlgorithmId::DoD:
            EXPECT_EQ(last[0].data, Bytes(6, 0xC3));
            EXPECT_NE(last[1].data, Bytes(6, 0xC3));
            EXPECT_NE(last[1].data, Bytes(6, 0));
            break;
        case WipeAlgorithmId::NAVSO:
            EXPECT_EQ(last[0].data, Bytes(6, 1));
            EXPECT_EQ(last[1].data, pattern);
            EXPECT_NE(last[2].data, pattern);
            break;
        }
    }
    ErrorCode error = Error::Success;
    EXPECT_EQ(WipeAlgorithm::create(WipeAlgorithmId(4), error), nullptr);
    EXPECT_EQ(error, Error::InvalidArgument);
}

TEST(Wiping, StopsAtTheFirstFailure)
{
    MemoryTarget target(1000);
    target.writes_left = 1;
    EXPECT_EQ(algorithm(WipeAlgorithmId::GOST)->wipe(target, 0, 1000, nullptr), Error::WriteProtected);
    EXPECT_EQ(target.writes.size(), 1u);

    MemoryTarget forgetful(1000);
    forgetful.forgets = true;
    EXPECT_EQ(algorithm(WipeAlgorithmId::NAVSO)->wipe(forgetful, 0, 1000, nullptr), Error::InputOutput);
}

TEST(Wiping, LeavesNothingOfAFile)
{
    for (const WipeAlgorithmId id : {WipeAlgorithmId::GOST, WipeAlgorithmId::DoD, WipeAlgorithmId::NAVSO})
        for (const size_t size : {0, 100, 32768, 1500000}) {
            TemporaryFolder folder;
            const std::wstring path = make_file(folder / L"secret", size);
            EXPECT_EQ(FileWiper(*algorithm(id)).wipe(path, nullptr), Error::Success) << size;
            EXPECT_TRUE(is_empty(folder));
            make_file(path, size);
            EXPECT_EQ(TreeWiper(*algorithm(id)).wipe_item(path, nullptr), Error::Success) << size;
            EXPECT_TRUE(is_empty(folder));
        }
}

TEST(Wiping, KeepsAFileThatItMayNotWipe)
{
    TemporaryFolder folder;
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    const std::wstring path = make_file(folder / L"kept", 5000);
    {
        File open(path, File::ReadOnly);
        EXPECT_EQ(FileWiper(*gost).wipe(path, nullptr), Error::Busy);
    }
    SetFileAttributesW(path.c_str(), FILE_ATTRIBUTE_READONLY);
    EXPECT_EQ(FileWiper(*gost).wipe(path, nullptr), Error::ReadOnlyFile);

    Watcher watcher;
    watcher.answer = TaskQuestion::Skip;
    EXPECT_EQ(TreeWiper(*gost).wipe_item(path, &watcher), Error::Success);
    EXPECT_EQ(watcher.asked, path);
    EXPECT_EQ(watcher.reported, 5000u);
    watcher.answer = TaskQuestion::Cancel;
    EXPECT_EQ(TreeWiper(*gost).wipe_item(path, &watcher), Error::Cancelled);
    File kept(path, File::ReadOnly);
    Bytes content(5000);
    ASSERT_EQ(read_full(kept, content.data(), content.size()), Error::Success);
    EXPECT_EQ(content, Bytes(5000, 'x'));
    kept.close();

    watcher.answer = TaskQuestion::Delete;
    EXPECT_EQ(TreeWiper(*gost).wipe_item(path, &watcher), Error::Success);
    EXPECT_TRUE(is_empty(folder));
}

TEST(Wiping, ReachesTheEndOfAFileThatGrewWhileItsUserWasAsked)
{
    TemporaryFolder folder;
    const std::wstring path = make_file(folder / L"grows", 5000);
    SetFileAttributesW(path.c_str(), FILE_ATTRIBUTE_READONLY);
    Watcher watcher;
    watcher.while_asked = [&] {
        SetFileAttributesW(path.c_str(), FILE_ATTRIBUTE_NORMAL);
        std::filesystem::resize_file(path, 8000);
    };
    EXPECT_EQ(TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe_item(path, &watcher), Error::Success);
    EXPECT_EQ(watcher.reported, 8000u);
}

TEST(Wiping, TakesPathsThatAreTooLongToBeShown)
{
    TemporaryFolder folder;
    std::wstring path = folder.path().wstring();
    while (path.size() + 120 < 245) {
        path += L'\\' + std::wstring(100, L'd');
        std::filesystem::create_directory(path);
    }
    path = make_file(path + L'\\' + std::wstring(200, L'f'), 10);
    Watcher watcher;
    EXPECT_EQ(TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe_item(path, &watcher), Error::Success);
    EXPECT_FALSE(std::filesystem::exists(path));
}

TEST(Wiping, StopsBeforeTheNextFileWhenCancelled)
{
    TemporaryFolder folder;
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    const std::wstring large = make_file(folder / L"large", 3 << 20);
    Watcher watcher;
    watcher.cancel_at = 1 << 20;
    EXPECT_EQ(TreeWiper(*gost).wipe_item(large, &watcher), Error::Cancelled);
    EXPECT_EQ(watcher.reported, 1u << 20);
    EXPECT_TRUE(std::filesystem::is_empty(folder.path())); // half a file is none
    Watcher second;
    second.cancel_at = 1 << 20;
    EXPECT_EQ(FileWiper(*gost).wipe(make_file(folder / L"container", 3 << 20), &second), Error::Cancelled);
    EXPECT_TRUE(std::filesystem::is_empty(folder.path()));

    const std::wstring next = make_file(folder / L"next", 10);
    EXPECT_EQ(TreeWiper(*gost).wipe_item(next, &watcher), Error::Cancelled);
    EXPECT_EQ(FileWiper(*gost).wipe(next, &watcher), Error::Cancelled);
    File file(next, File::ReadOnly);
    char first = 0;
    ASSERT_EQ(read_full(file, &first, 1), Error::Success);
    EXPECT_EQ(first, 'x');
}

TEST(Wiping, LeavesTheNameOfAFolderThatStillHoldsSomething)
{
    TemporaryFolder folder;
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    const std::wstring full = folder / L"full";
    std::filesystem::create_directories(full + L"/empty");
    const std::wstring kept = make_file(full + L"/kept", 10);
    make_file(full + L"/other", 10);
    SetFileAttributesW(kept.c_str(), FILE_ATTRIBUTE_READONLY);
    Watcher watcher;
    watcher.answer = TaskQuestion::Skip;
    EXPECT_EQ(TreeWiper(*gost).wipe(full, &watcher), Error::Success);
    EXPECT_EQ(watcher.reported, 10u + 10u + 5u + 5u);
    EXPECT_TRUE(std::filesystem::exists(kept));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(full), {}), 1);

    watcher.answer = TaskQuestion::Delete;
    EXPECT_EQ(TreeWiper(*gost).wipe(full, &watcher), Error::Success);
    EXPECT_TRUE(is_empty(folder));
}

TEST(Wiping, NamesWhatItCouldNotWipe)
{
    TemporaryFolder folder;
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    const std::wstring full = folder / L"full";
    std::filesystem::create_directory(full);
    const std::wstring busy = make_file(full + L"/busy", 10);
    make_file(full + L"/other", 10);
    const File holder(busy, File::ReadOnly);
    EXPECT_EQ(TreeWiper(*gost).wipe(full, nullptr), Error::Busy);
    std::vector<std::pair<std::wstring, ErrorCode>> failed;
    const auto on_failure = [&](const std::wstring& path, ErrorCode error) {
        failed.emplace_back(path, error);
        return true;
    };
    EXPECT_EQ(TreeWiper(*gost).wipe(full, nullptr, on_failure), Error::Success);
    ASSERT_EQ(failed.size(), 1u);
    EXPECT_TRUE(std::filesystem::equivalent(failed[0].first, busy));
    EXPECT_EQ(failed[0].second, Error::Busy);
    EXPECT_FALSE(std::filesystem::exists(full + L"/other"));
}

TEST(Wiping, OutlastsAVirusScanner)
{
    TemporaryFolder folder;
    const std::wstring path = make_file(folder / L"secret", 100);
    std::thread scanner;
    Watcher watcher;
    watcher.while_reported = [&] {
        if (scanner.joinable())
            return;
        scanner = std::thread([&] { // opens what is closed, and keeps it for a moment
            const auto open = [&] { return CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr); };
            HANDLE file = open();
            while (file == INVALID_HANDLE_VALUE && GetLastError() == ERROR_SHARING_VIOLATION)
                file = open();
            Sleep(200);
            CloseHandle(file);
        });
    };
    EXPECT_EQ(FileWiper(*algorithm(WipeAlgorithmId::GOST)).wipe(path, &watcher), Error::Success);
    scanner.join();
    EXPECT_TRUE(is_empty(folder));
}

TEST(Wiping, GoesOnPastWhatOthersDeleteMeanwhile)
{
    TemporaryFolder folder;
    const std::wstring full = folder / L"full";
    for (const wchar_t* name : {L"a", L"b/deep/file", L"c", L"d"}) {
        std::filesystem::create_directories(std::filesystem::path(full + L'/' + name).parent_path());
        make_file(full + L'/' + name, 10);
    }
    Watcher watcher;
    watcher.while_reported = [&] { // at the first file, so the walk knows of the others
        for (const wchar_t* name : {L"/b", L"/d"})
            std::filesystem::remove_all(full + name);
    };
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    TreeWiper wiper(*gost);
    EXPECT_EQ(wiper.wipe(full, &watcher), Error::Success);
    EXPECT_TRUE(is_empty(folder));
    EXPECT_EQ(wiper.wipe(full, &watcher), Error::Success) << "all of it has gone by now";
    EXPECT_EQ(wiper.wipe(L"Q:\\away\\file", &watcher), Error::PathNotFound);
    std::wstring deep = L"C:"; // each folder that is not there needs another look
    while (deep.size() < 30000)
        deep += L"\\a";
    EXPECT_EQ(wiper.wipe(deep, &watcher), Error::PathNotFound);
}

TEST(Wiping, TakesNoFileForDeletedThatWindowsOnlyDoesNotFind)
{
    TemporaryFolder folder;
    const std::wstring path = folder / L"secret.", there = literal_path(path);
    ASSERT_EQ(CloseHandle(CreateFileW(there.c_str(), GENERIC_WRITE, 0, nullptr, CREATE_NEW, 0, nullptr)), TRUE);
    EXPECT_EQ(TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe(path, nullptr), Error::PathNotFound);
    EXPECT_TRUE(DeleteFileW(there.c_str()));
}

TEST(Wiping, IsNotLedElsewhereByALinkThatComesMeanwhile)
{
    TemporaryFolder folder, outside;
    for (const wchar_t* name : {L"a", L"b"}) {
        std::filesystem::create_directories(folder / L"tree/sub");
        make_file(folder / L"tree/sub/" + name, 10);
        make_file(outside / name, 10);
    }
    for (const std::wstring& parent : {folder / L"tree/sub", outside.path().wstring()})
        std::filesystem::create_directory(parent + L"/empty");
    Watcher watcher;
    const std::string tree = host_path(folder / L"tree"); // Windows itself moves no folder in which files are open
    watcher.while_reported = [&] {
        run_on_host("[ -L '" + tree + "/sub' ] || { cd '" + tree + "' && mv sub ../aside && ln -s '" + host_path(outside.path()) + "' sub; }");
    };
    const auto gost = algorithm(WipeAlgorithmId::GOST);
    int failures = 0;
    TreeWiper(*gost).wipe(folder / L"tree", &watcher, [&](const std::wstring&, ErrorCode) { return ++failures > 0; });
    EXPECT_GT(failures, 0);
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(outside.path()), {}), 3);
    run_on_host("rm '" + tree + "/sub'"); // which this Windows cannot
}

TEST(Wiping, TellsOfAFolderThatStaysSinceSomebodyHasADeletedFileOpen)
{
    constexpr DWORD everything = FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE;
    static constexpr struct { DWORD duration_ms; bool is_other_kept; ErrorCode result; } cases[] = {
        {300, false, Error::Success}, {2500, false, Error::Busy}, {2500, true, Error::Success}};
    for (const auto& one : cases) {
        TemporaryFolder folder;
        const std::wstring full = folder / L"full", below = full + L"/below";
        std::filesystem::create_directories(below);
        make_file(below + L"/other", 10);
        const std::wstring scanned = make_file(below + L"/scanned", 10);
        Watcher watcher;
        watcher.answer = TaskQuestion::Skip;
        if (one.is_other_kept)
            SetFileAttributesW((below + L"/other").c_str(), FILE_ATTRIBUTE_READONLY);
        // Who only looks at the attributes keeps nobody from writing or deleting, but the deleted file in its folder.
        ScopedHandle open(CreateFileW(scanned.c_str(), FILE_READ_ATTRIBUTES, everything, nullptr, OPEN_EXISTING, 0, nullptr));
        ASSERT_TRUE(open);
        const std::jthread scanner([&] {
            Sleep(one.duration_ms);
            open.close();
        });
        EXPECT_EQ(TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe(full, &watcher), one.result) << one.duration_ms;
        EXPECT_FALSE(std::filesystem::exists(scanned));
        EXPECT_EQ(std::filesystem::exists(below), one.duration_ms > 1000);
        SetFileAttributesW((below + L"/other").c_str(), FILE_ATTRIBUTE_NORMAL);
    }
}

TEST(Wiping, RemovesAReadOnlyFolder)
{
    TemporaryFolder folder;
    const std::wstring path = folder / L"kept";
    std::filesystem::create_directory(path);
    SetFileAttributesW(path.c_str(), FILE_ATTRIBUTE_READONLY);
    EXPECT_EQ(TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe_item(path, nullptr), Error::Success);
    EXPECT_TRUE(is_empty(folder));
}

TEST(Wiping, NeverFollowsALinkOutOfTheFolder)
{
    TemporaryFolder folder, outside;
    const std::wstring kept = make_file(outside / L"kept", 10);
    ASSERT_TRUE(link_folder(outside.path().wstring(), folder / L"link"));
    ASSERT_TRUE(GetFileAttributesW((folder / L"link").c_str()) & FILE_ATTRIBUTE_REPARSE_POINT);
    // Not every Windows can remove a link that was made outside of it.
    if (TreeWiper(*algorithm(WipeAlgorithmId::GOST)).wipe_item(folder / L"link", nullptr) == Error::Success) {
        EXPECT_TRUE(is_empty(folder));
    }
    EXPECT_TRUE(std::filesystem::exists(kept));
}
