#include "common/threads/ScopedHandle.h"
#include "service/log/LogTargetFile.h"
#include "tests/service/log/LogFiles.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <thread>
#include <windows.h>

namespace {

struct TextLog : testing::Test {
    TextLog()
    {
        target.set_path(path);
        target.set_generations(5);
        target.set_size_limit(1);
    }

    TemporaryFolder folder;
    std::wstring path = folder / L"tovex-log.txt";
    LogTargetFile target;
};

const std::string NearlyFull(1048570, 'x');

}

TEST_F(TextLog, AppendsOneLineForAnEntry)
{
    write_text_file(path, "before\r\n");
    EXPECT_EQ(target.open(), Error::Success);
    EXPECT_EQ(target.open(), Error::AlreadyExists);
    target.write(log_message(42, 501001, "TOVEX service started..."), 5);
    target.close();
    target.write(log_message(43, 501002, "lost"), 5);

    const std::vector<std::string> lines = lines_of(path);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[1], "2015-03-03T07:20:30+00:00 pc 000042 ID:<0-5-01001> <SYSTEM>: TOVEX service started...");
}

TEST_F(TextLog, KeepsFiveOldFiles)
{
    write_text_file(path, NearlyFull);
    for (int i = 0; i < 5; ++i)
        write_text_file(path + L"." + std::to_wstring(i) + L".old", std::to_string(i));
    target.start();
    target.write(log_message(1, 501001, "last of the old file"), 5);

    const std::vector<std::string> live = lines_of(path);
    ASSERT_EQ(live.size(), 1u);
    EXPECT_TRUE(live[0].ends_with(" Logfile turned over"));
    EXPECT_GT(std::filesystem::file_size(path + L".0.old"), NearlyFull.size());
    for (int i = 1; i < 5; ++i)
        EXPECT_EQ(lines_of(path + L"." + std::to_wstring(i) + L".old")[0], std::to_string(i - 1));
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path()), {}), 6);
}

TEST_F(TextLog, GoesOnAppendingWhileAnotherProgramHoldsTheFile)
{
    write_text_file(path, NearlyFull);
    write_text_file(path + L".0.old", "old");
    ScopedHandle reader(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                    OPEN_EXISTING, 0, nullptr));
    ASSERT_TRUE(reader);
    target.start();
    for (int i = 0; i < 3; ++i)
        target.write(log_message(i, 501001, "kept"), 5);
    EXPECT_EQ(lines_of(path).size(), 3u); // the first line follows the filling
    EXPECT_EQ(lines_of(path + L".0.old"), std::vector<std::string>{"old"});

    reader.close();
    target.set_size_limit(1); // tries again
    target.start();
    EXPECT_EQ(lines_of(path + L".0.old").size(), 3u);
    EXPECT_EQ(lines_of(path + L".1.old"), std::vector<std::string>{"old"});
}

TEST_F(TextLog, LosesNothingWhenATurnoverWasCutShort)
{
    write_text_file(path + L".old", "moved aside");
    write_text_file(path + L".1.old", "moved up");
    write_text_file(path, NearlyFull);
    target.start();
    target.write(log_message(1, 501001, "last of the old file"), 5);
    const std::vector<std::wstring> files = generations_of(path);
    ASSERT_EQ(files.size(), 4u);
    EXPECT_EQ(lines_of(files[2])[0], "moved aside");
    EXPECT_EQ(lines_of(files[3])[0], "moved up");
}

TEST_F(TextLog, LosesNothingWhenFilesAreTurnedOverUnderLoad)
{
    target.start();
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 4; ++thread) {
        threads.emplace_back([&, thread] {
            for (int i = 0; i < 1000; ++i)
                target.write(log_message(thread * 1000 + i, 501001, std::string(1000, 'x')), 5);
        });
    }
    threads.clear();

    const std::vector<std::wstring> files = generations_of(path);
    EXPECT_EQ(files.size(), 5u);
    size_t lines = 0;
    for (const std::wstring& file : files)
        lines += lines_of(file).size();
    EXPECT_EQ(lines, 4000 + files.size() - 1); // a live file begins with the turnover line
}

TEST_F(TextLog, GoesOnInAnotherFile)
{
    const std::wstring other = folder / L"other.txt";
    EXPECT_EQ(target.set_path(L""), Error::InvalidArgument);
    target.start();
    EXPECT_EQ(target.set_path(folder / L"missing\\log.txt"), Error::PathNotFound);
    EXPECT_FALSE(target.is_open());
    EXPECT_EQ(target.set_path(other), Error::Success);
    target.start();
    target.write(log_message(1, 501001, "here"), 5);
    EXPECT_EQ(lines_of(other).size(), 1u);
}
