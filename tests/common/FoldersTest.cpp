#include "common/files/SystemFile.h"
#include "common/paths/DirectoryWalker.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

void make_file(const std::filesystem::path& path)
{
    std::filesystem::create_directories(path.parent_path());
    std::ofstream(path) << "content";
}

// Notes every visit, and fails at the path that ends with `fail_at`.
class Recorder final : public DirectoryWalker::ItemProc {
public:
    Recorder(std::vector<std::wstring>& visits, std::wstring mark) : m_visits(visits), m_mark(std::move(mark)) {}

    std::wstring fail_at;

    ErrorCode visit(const std::wstring& path, const WIN32_FIND_DATAW&) override
    {
        m_visits.push_back(m_mark + path);
        return !fail_at.empty() && path.ends_with(fail_at) ? Error::Cancelled : Error::Success;
    }

private:
    std::vector<std::wstring>& m_visits;
    std::wstring m_mark;
};

// Links can only be made by the host system below the emulated one, which shows them as reparse points.
bool make_link(const std::wstring& folder, std::wstring command)
{
    STARTUPINFOW start{};
    start.cb = sizeof start;
    PROCESS_INFORMATION process{};
    if (!CreateProcessW(L"Z:\\bin\\ln", command.data(), nullptr, nullptr, FALSE, 0, nullptr, folder.c_str(), &start, &process))
        return false;
    CloseHandle(process.hThread);
    CloseHandle(process.hProcess);
    for (int tries = 0; tries < 500; ++tries, Sleep(10)) {
        if (path_exists(folder + L"\\link"))
            return true;
    }
    return false;
}

}

TEST(Folders, FindsTheFoldersOfTheProgramAndTheSystem)
{
    std::wstring program, folder, text;
    ASSERT_EQ(folder_path(FolderKind::ProgramFile, program), 0);
    ASSERT_EQ(folder_path(FolderKind::Program, folder), 0);
    EXPECT_TRUE(path_exists(program));
    EXPECT_EQ(folder + path_file_name_w(program), program);
    for (const FolderKind kind : {FolderKind::CommonAppData, FolderKind::UserAppData, FolderKind::Documents, FolderKind::System,
                                  FolderKind::Current, FolderKind::Desktop, FolderKind::Temporary}) {
        EXPECT_EQ(folder_path(kind, text), 0) << int(kind);
        EXPECT_TRUE(path_exists(text)) << int(kind);
    }
    text = L"kept";
    EXPECT_EQ(folder_path(FolderKind(12), text), -1);
    EXPECT_EQ(text, L"kept");

    HANDLE token = nullptr;
    ASSERT_TRUE(OpenProcessToken(GetCurrentProcess(), TOKEN_QUERY | TOKEN_IMPERSONATE, &token));
    std::wstring own;
    folder_path(FolderKind::UserAppData, own);
    EXPECT_EQ(user_app_data_folder(token, text), 0);
    EXPECT_EQ(text, own);
    CloseHandle(token);
}

TEST(Folders, CreatesWhatIsMissingAndNothingBelowAFile)
{
    TemporaryFolder folder;
    make_file(folder.path() / L"file");
    EXPECT_EQ(create_directories(folder / L"x\\y//z\\"), Error::Success);
    EXPECT_TRUE(path_exists(folder / L"x\\y\\z"));
    EXPECT_EQ(create_directories(folder / L"x\\y\\z"), Error::Success);
    EXPECT_EQ(create_directories(folder / L"file\\y"), Error::AlreadyExists);
    EXPECT_EQ(create_directories(L"\\\\server"), Error::InvalidArgument);
    EXPECT_EQ(create_directories(L"\\\\server\\share"), Error::Success);
}

TEST(Folders, CopiesAndDeletesTheFilesThatThereAre)
{
    TemporaryFolder folder;
    make_file(folder.path() / L"from" / L"a");
    make_file(folder.path() / L"to" / L"old");
    EXPECT_EQ(copy_files(folder / L"from", folder / L"new\\to", {L"a", L"missing"}), Error::Success);
    EXPECT_TRUE(path_exists(folder / L"new\\to\\a"));
    EXPECT_EQ(delete_files(folder / L"from", {L"missing", L"a"}), Error::Success);
    EXPECT_FALSE(path_exists(folder / L"from\\a"));
    EXPECT_EQ(delete_files(folder / L"nowhere", {L"a"}), Error::PathNotFound);
    EXPECT_EQ(move_file(folder / L"new\\to\\a", folder / L"moved"), Error::Success);
    EXPECT_EQ(move_file(folder / L"new\\to\\a", folder / L"moved"), Error::Failure);
}

TEST(DirectoryWalker, VisitsFoldersAroundTheirContent)
{
    TemporaryFolder folder;
    make_file(folder.path() / L"tree" / L"in" / L"file");
    std::vector<std::wstring> visits;
    Recorder before(visits, L"<"), after(visits, L">");
    std::wstring tree = folder / L"tree";
    EXPECT_EQ(DirectoryWalker(&before, &after).walk(tree + L"\\"), Error::Success);
    to_slashes(tree);
    const std::vector<std::wstring> expected = {L"<" + tree, L"<" + tree + L"/in", L"<" + tree + L"/in/file",
                                                L">" + tree + L"/in/file", L">" + tree + L"/in", L">" + tree};
    EXPECT_EQ(visits, expected);

    visits.clear();
    after.fail_at = L"/in/file";
    EXPECT_EQ(DirectoryWalker(nullptr, &after).walk(tree), Error::Cancelled);
    EXPECT_EQ(visits.size(), 1u);
    EXPECT_EQ(DirectoryWalker(nullptr, &after).walk(tree + L"/missing"), Error::PathNotFound);
}

TEST(DirectoryWalker, TakesOnlyLinksForLinks)
{
    static constexpr struct { DWORD attributes; DWORD tag; bool link; } cases[] = {
        {FILE_ATTRIBUTE_REPARSE_POINT, IO_REPARSE_TAG_MOUNT_POINT, true},
        {FILE_ATTRIBUTE_REPARSE_POINT, IO_REPARSE_TAG_SYMLINK, true},
        {FILE_ATTRIBUTE_REPARSE_POINT, 0, true},
        {FILE_ATTRIBUTE_REPARSE_POINT, IO_REPARSE_TAG_DEDUP, false},
        {FILE_ATTRIBUTE_REPARSE_POINT, 0x9000001A, false}, // a file of the cloud
        {FILE_ATTRIBUTE_DIRECTORY, IO_REPARSE_TAG_SYMLINK, false},
    };
    for (const auto& one : cases) {
        WIN32_FIND_DATAW entry{};
        entry.dwFileAttributes = one.attributes;
        entry.dwReserved0 = one.tag;
        EXPECT_EQ(is_link(entry), one.link) << std::hex << one.tag;
    }
}

TEST(DirectoryWalker, NeverLeavesTheTreeThroughALink)
{
    TemporaryFolder folder;
    make_file(folder.path() / L"outside" / L"precious");
    make_file(folder.path() / L"tree" / L"file");
    ASSERT_TRUE(make_link(folder / L"tree", L"ln -s ../outside link"));
    std::vector<std::wstring> visits;
    Recorder after(visits, L"");
    EXPECT_EQ(DirectoryWalker(nullptr, &after).walk(folder / L"tree"), Error::Success);
    EXPECT_EQ(visits.size(), 3u);
    EXPECT_EQ(std::count_if(visits.begin(), visits.end(), [](auto& path) { return path.ends_with(L"/link"); }), 1);

    visits.clear();
    EXPECT_EQ(DirectoryWalker(nullptr, &after).walk(folder / L"tree\\link"), Error::Success);
    EXPECT_EQ(visits.size(), 1u);
}
