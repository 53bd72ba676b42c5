#include "common/files/SystemFile.h"
#include "common/results/ErrorCodeException.h"
#include "common/streams/File.h"
#include "common/streams/StreamBuffer.h"
#include "tests/support/TemporaryFolder.h"

#include <cerrno>
#include <fcntl.h>
#include <gtest/gtest.h>

namespace {

void write_file(const std::wstring& path, const std::string& content)
{
    File file;
    ASSERT_EQ(file.create(path, File::WriteOnly, true), Error::Success);
    ASSERT_EQ(file.write(content.data(), content.size()), Error::Success);
    ASSERT_EQ(file.flush(), Error::Success);
}

std::string read_file(const std::wstring& path)
{
    File file(path, File::ReadOnly);
    std::string content(file.size(), '\0');
    EXPECT_EQ(read_full(file, content.data(), content.size()), Error::Success);
    return content;
}

}

TEST(File, ReadsNoFurtherThanItsLimit)
{
    TemporaryFolder folder;
    write_file(folder / L"data", std::string(80, 'a') + std::string(20, 'b'));

    File file(folder / L"data", 7); // an unknown access opens for reading
    ASSERT_EQ(file.seek(80), Error::Success);
    char buffer[50];
    uint64_t count = 0;
    file.set_read_limit(30);
    EXPECT_EQ(file.read(buffer, 50, count), Error::Success);
    EXPECT_EQ(count, 20u);
    EXPECT_TRUE(file.at_end());
    EXPECT_EQ(file.read(buffer, 50, count), Error::Success);
    EXPECT_EQ(count, 0u);

    file.seek(10);
    file.set_read_limit(5);
    EXPECT_EQ(read_full(file, buffer, 6), Error::MalformedData);
    file.clear_read_limit();
    EXPECT_EQ(read_full(file, buffer, 50), Error::Success);
    EXPECT_NE(file.write("x", 1), Error::Success);
}

TEST(File, NeverReplacesAnExistingFileUnasked)
{
    TemporaryFolder folder;
    write_file(folder / L"kept", "old");
    File file;
    EXPECT_EQ(file.create(folder / L"kept", File::ReadWrite, false), Error::AlreadyExists);
    EXPECT_EQ(file.create(folder / L"kept", File::ReadOnly, true), Error::InvalidArgument);
    EXPECT_EQ(read_file(folder / L"kept"), "old");
    EXPECT_EQ(file.create(folder / L"kept", File::ReadWrite, true), Error::Success);
    EXPECT_EQ(file.size(), 0);
}

TEST(File, TellsWhyItCannotOpen)
{
    TemporaryFolder folder;
    const std::wstring base = folder.path().wstring() + L"\\";
    const struct {
        std::wstring path;
        ErrorCode expected;
    } cases[] = {
        {folder.path().wstring(), Error::IsDirectory},
        {folder / L"missing", Error::PathNotFound},
        {base + std::wstring(260 - base.size(), L'x'), Error::PathNotFound},
        {base + std::wstring(261 - base.size(), L'x'), Error::NameTooLong},
    };
    for (const auto& [path, expected] : cases) {
        File file;
        EXPECT_EQ(file.open(path, File::ReadWrite), expected) << path.size();
    }
    EXPECT_EQ(delete_file(folder / L"missing"), Error::NotFound);
    EXPECT_EQ(sys_unlink(folder / L"missing"), Error::PathNotFound);
    EXPECT_EQ(sys_mkdir(folder / L"new"), Error::Success);
    EXPECT_EQ(sys_mkdir(folder / L"new"), Error::AlreadyExists);
    EXPECT_EQ(sys_rmdir(folder / L"new"), Error::Success);
    EXPECT_FALSE(path_exists(folder / L"new"));
}

TEST(File, ReadsExactlyOrFails)
{
    TemporaryFolder folder;
    write_file(folder / L"ten", "0123456789");
    int descriptor = -1;
    ASSERT_EQ(sys_open(folder / L"ten", _O_RDONLY | _O_BINARY, descriptor), Error::Success);
    char buffer[10];
    int64_t position = 0;
    bool at_end = true;
    EXPECT_EQ(sys_seek(descriptor, -4, SEEK_END, &position), Error::Success);
    EXPECT_EQ(position, 6);
    EXPECT_EQ(sys_eof(descriptor, at_end), Error::Success);
    EXPECT_FALSE(at_end);
    EXPECT_EQ(sys_read_exact(descriptor, buffer, 10), Error::MalformedData);
    EXPECT_EQ(sys_eof(descriptor, at_end), Error::Success);
    EXPECT_TRUE(at_end);
    EXPECT_EQ(sys_close(descriptor), Error::Success);
}

TEST(File, AFullDiskIsNoSuccess)
{
    File file;
    ASSERT_EQ(file.open(L"Z:\\dev\\full", File::WriteOnly), Error::Success); // the host's disk without any space
    EXPECT_EQ(file.write("data", 4), Error::NoSpace);
    EXPECT_EQ(file.tell(), 0);
}

TEST(File, ComesWholeOutOfTheProgramOrNotAtAll)
{
    TemporaryFolder folder;
    uint32_t size = 0;
    EXPECT_EQ(extract_resource_file(L"greeting", folder / L"new", size), Error::Success);
    EXPECT_EQ(size, 5u);
    EXPECT_EQ(read_file(folder / L"new"), "hello");
    write_file(folder / L"kept", "old");
    EXPECT_EQ(extract_resource_file(L"greeting", folder / L"kept", size), Error::AlreadyExists);
    EXPECT_EQ(read_file(folder / L"kept"), "old");
    EXPECT_EQ(extract_resource_file(L"missing", folder / L"none", size), Error::NotFound);
    EXPECT_FALSE(path_exists(folder / L"none"));
}

TEST(StreamBuffer, GivesItsBytesInOrderAndKeepsThem)
{
    StreamBuffer buffer;
    buffer.write("abcde", 5);
    buffer.write("fgh", 3);
    std::string read;
    for (const uint64_t expected : {4, 4, 0}) {
        char piece[4];
        uint64_t count = 99;
        EXPECT_EQ(buffer.read(piece, 4, count), Error::Success);
        EXPECT_EQ(count, expected);
        read.append(piece, count);
    }
    EXPECT_EQ(read, "abcdefgh");
    EXPECT_EQ(buffer.bytes().size(), 8u);
}

TEST(Results, NumbersAndMessagesKeepTheirMeaning)
{
    EXPECT_EQ(error_code_from_errno(ENAMETOOLONG), 33u);
    EXPECT_EQ(error_code_from_errno(EPERM), 1u);
    EXPECT_EQ(error_code_from_errno(9999), 1u);

    const ErrorCodeException error(Error::NoSpace, "%s", std::string(3000, 'm').c_str());
    EXPECT_EQ(error.what(), std::string(1999, 'm'));
    EXPECT_EQ(error.code(), 19u);
}
