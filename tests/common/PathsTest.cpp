#include "common/paths/NarrowPaths.h"
#include "common/paths/PathBuffer.h"
#include "common/paths/Paths.h"

#include <filesystem>
#include <gtest/gtest.h>

TEST(PathBuffer, PutsPathsTogether)
{
    const wchar_t* cases[][2] = {{L"C:\\a", L"C:\\a\\b"}, {L"C:\\a\\", L"C:\\a\\b"}, {L"", L"b"}};
    for (const auto& [start, expected] : cases) {
        PathBuffer path(start);
        path.append(L"b");
        EXPECT_STREQ(path.c_str(), expected);
    }
    PathBuffer path;
    path.set_drive(L'X');
    path.append_format(L"%ls-%u", L"part", 7);
    path.add_extension(L"old");
    EXPECT_STREQ(path.c_str(), L"X:\\part-7.old");
    EXPECT_TRUE(path.has_extension(L"old"));
    EXPECT_FALSE(path.has_extension(L"OLD"));
    path.replace_all(L"t", L"tt");
    EXPECT_EQ(path.strip_extension(), 10u);
    EXPECT_STREQ(path.c_str(), L"X:\\partt-7");
    EXPECT_EQ(path.strip_extension(), 2u);

    PathBuffer folder;
    path.assign(L"C:\\dir\\file");
    path.folder_to(folder);
    EXPECT_STREQ(folder.c_str(), L"C:\\dir");
    wchar_t name[4];
    path.file_name_to(name, 4);
    EXPECT_STREQ(name, L"fil");
    EXPECT_EQ(path.status(), Error::Success);
}

TEST(PathBuffer, RemembersThatAPathDidNotFit)
{
    PathBuffer path(std::wstring(258, L'x'));
    path.append(L"y");
    EXPECT_EQ(path.length(), 260u);
    EXPECT_EQ(path.status(), Error::Success);
    path.append(L"z");
    EXPECT_EQ(path.length(), 0u);
    EXPECT_EQ(path.status(), Error::PathBufferOverflow);
    path.assign(L"C:\\short");
    EXPECT_EQ(path.status(), Error::PathBufferOverflow);
    path.assign_join(PathBuffer(L"C:"), L"a");
    EXPECT_STREQ(path.c_str(), L"C:\\a");
    EXPECT_EQ(path.status(), Error::Success);
}

TEST(Paths, TakesPathsApart)
{
    const struct {
        const wchar_t *path, *parent, *folder, *name, *extension, *replaced;
    } cases[] = {
        {L"C:\\dir\\file.txt", L"C:\\dir", L"C:\\dir\\", L"file.txt", L"txt", L"C:\\dir\\file.new"},
        {L"C:/dir/fi.le/", L"C:/dir", L"C:/dir/", L"fi.le/", L"", L"C:/dir/fi.le/"},
        {L"C:\\d.ir\\file", L"C:\\d.ir", L"C:\\d.ir\\", L"file", L"", L"C:\\d.ir\\file"},
        {L"C:\\dir\\", L"C:", L"C:\\", L"dir\\", L"", L"C:\\dir\\"},
        {L"file.", L"", L"", L"file.", L"", L"file.new"},
        {L"", L"", L"", L"", L"", L""},
    };
    for (const auto& [path, parent, folder, name, extension, replaced] : cases) {
        EXPECT_EQ(parent_path(path), parent);
        EXPECT_EQ(path_folder_w(path), folder);
        EXPECT_EQ(path_file_name_w(path), name);
        EXPECT_EQ(path_extension_w(path), extension);
        EXPECT_EQ(replace_extension(path, L"new"), replaced);
    }
    std::wstring folder = L"kept", name;
    EXPECT_EQ(split_path(L"alone", folder, name), Error::Failure);
    EXPECT_EQ(folder, L"kept");
    EXPECT_EQ(split_path(L"a\\b/c", folder, name), Error::Success);
    EXPECT_EQ(folder + L'|' + name, L"a\\b|c");
    EXPECT_TRUE(is_absolute_path(L"c:/x") && is_absolute_path(L"\\x") && !is_absolute_path(L"c:x"));
    for (const wchar_t* path : {L"C:\\private", L"C:/private", L"\\\\server\\share\\private"})
        EXPECT_TRUE(is_full_path(path)) << std::filesystem::path(path);
    for (const wchar_t* path : {L"", L"config", L".", L"C:config", L"\\windows", L"\\\\", L"\\\\.\\pipe\\name", L"\\\\?\\C:\\private"})
        EXPECT_FALSE(is_full_path(path)) << std::filesystem::path(path);
    EXPECT_EQ(full_path(L"C:\\link\\..\\private/file"), L"C:\\private\\file");
    EXPECT_EQ(drive_of_path(L"X:\\dir"), L"X:");
    EXPECT_EQ(drive_of_path(L"\\\\server\\x"), L"");
}

TEST(Paths, KnowsWhatAServerWouldHaveToAnswer)
{
    for (const wchar_t* path : {L"\\\\server\\share\\file", L"//server/share/file", L"\\??\\UNC\\server\\share\\file"})
        EXPECT_TRUE(is_on_server(path)) << std::filesystem::path(path);
    for (const wchar_t* path : {L"C:\\file", L"\\Device\\HarddiskVolume1", L"\\", L""})
        EXPECT_FALSE(is_on_server(path)) << std::filesystem::path(path);
}

TEST(Paths, FindsTheWayBetweenFolders)
{
    EXPECT_EQ(make_relative_path(L"C:\\A", L"c:/ab/x"), L"../ab/x");
    EXPECT_EQ(make_relative_path(L"C:\\A", L"C:\\a\\b\\c"), L"b/c");
    EXPECT_EQ(resolve_relative_path(L"C:/a/b", L"../../c"), L"c:/c");
    EXPECT_EQ(resolve_relative_path(L"C:/a/b", L"../../../c"), L"");
    EXPECT_EQ(resolve_relative_path(L"C:/a/", L"./x\\y"), L"c:/a/x/y");
}

TEST(NarrowPaths, TakesPathsApart)
{
    EXPECT_STREQ(path_extension("C:\\d.ir\\file"), "");
    EXPECT_STREQ(path_extension("C:\\dir/file.a.b"), ".b");
    EXPECT_STREQ(path_file_name("file"), "file");
    EXPECT_STREQ(path_last_two("C:\\a\\b/c"), "b/c");
    EXPECT_STREQ(path_last_two("b\\c"), "");
    EXPECT_EQ(path_folder("C:\\dir\\"), "C:");
    for (const char* inside : {"C:\\", "C:\\name"})
        EXPECT_TRUE(in_drive_root(inside)) << inside;
    for (const char* outside : {"C:\\name\\", "C:name", "C:", ""})
        EXPECT_FALSE(in_drive_root(outside)) << outside;
}

TEST(NarrowPaths, FindsFilesBesideTheProgram)
{
    const char* cases[][2] = {
        {"  \"C:\\Program Files\\x\\p.exe\" /s", "C:\\Program Files\\x\\log"},
        {"C:\\x\\p.exe -a C:\\y\\z", "C:\\x\\log"},
        {"\"C:\\x\\p.exe", "C:\\x\\log"},
        {"p.exe C:\\y", "log"},
        {"", "log"},
    };
    for (const auto& [command, expected] : cases)
        EXPECT_EQ(path_beside_command(command, "log"), expected) << command;
}
