#include "storage/wiping/Place.h"
#include "storage/wiping/WipeThread.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <windows.h>

TEST(WipeThread, DestroysWhatItCanAndSparesTheRest)
{
    const TemporaryFolder folder;
    const auto make = [&](const std::wstring& name) {
        std::filesystem::create_directories((folder.path() / name).parent_path());
        std::ofstream(folder.path() / name) << "secret";
        return folder / name;
    };
    const auto exists = [&](const std::wstring& name) { return std::filesystem::exists(folder.path() / name); };
    make(L"tree\\deep\\file");
    SetFileAttributesW(make(L"tree\\protected").c_str(), FILE_ATTRIBUTE_READONLY);
    SetFileAttributesW(make(L"container").c_str(), FILE_ATTRIBUTE_READONLY);
    make(L"busy\\a\\first");
    make(L"busy\\file");
    make(L"busy\\z\\last");
    make(L"neighbour");
    const HANDLE held = CreateFileW((folder / L"busy\\file").c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr);

    const std::vector<WipeTarget> targets{{folder / L"missing", WipeTarget::File},
                                          {folder / L"container", WipeTarget::File},
                                          {folder / L"busy", WipeTarget::Tree},
                                          {folder / L"tree", WipeTarget::Tree},
                                          {make(L"single"), WipeTarget::Tree}};
    WipeThread wipe(targets);
    wipe.start();
    while (wipe.is_running())
        Sleep(5);
    CloseHandle(held);
    EXPECT_FALSE(exists(L"tree") || exists(L"container") || exists(L"single"));
    EXPECT_TRUE(exists(L"busy\\file") && exists(L"neighbour"));
    EXPECT_FALSE(exists(L"busy\\a") || exists(L"busy\\z")) << "one file in use saved the others";
}

// Users can give others' files a second name, also where the service is to destroy everything.
TEST(WipeThread, TakesOnlyTheNameOfAFileThatHasAnotherOne)
{
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / L"tree");
    for (const wchar_t* name : {L"private", L"letters"}) {
        std::ofstream(folder.path() / name) << "secret";
        ASSERT_TRUE(CreateHardLinkW((folder / L"tree\\").append(name).c_str(), (folder / name).c_str(), nullptr));
    }
    const auto as_it_is = [](const std::wstring& path) { return path; };
    WipeThread wipe({{.path = folder / L"tree\\private", .without_links = as_it_is},
                     {.path = folder / L"tree", .kind = WipeTarget::Tree, .without_links = as_it_is}});
    wipe.start();
    while (wipe.is_running())
        Sleep(5);
    EXPECT_FALSE(std::filesystem::exists(folder / L"tree"));
    for (const wchar_t* name : {L"private", L"letters"}) {
        std::string content;
        std::ifstream(folder.path() / name) >> content;
        EXPECT_EQ(content, "secret");
    }
}

TEST(Place, IsNotThatOfAPathWhichALinkLedIntoAnotherFolder)
{
    const TemporaryFolder folder;
    std::filesystem::create_directories(folder / L"victim\\letters");
    const std::wstring victim = folder / L"victim\\letters", drive = victim.substr(0, 2);
    EXPECT_TRUE(is_place_of_path(place_of(victim), victim));
    EXPECT_FALSE(is_place_of_path(place_of(victim), drive + L"\\victim\\letters"));
    EXPECT_FALSE(is_place_of_path(L"", victim));
}
