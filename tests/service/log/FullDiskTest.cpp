#include "common/settings/OptionsSettings.h"
#include "service/log/LogDBManager.h"
#include "service/log/LogTargetFile.h"
#include "service/log/LogsManager.h"
#include "tests/service/log/LogFiles.h"
#include "tests/support/SmallDisk.h"

#include <gtest/gtest.h>

namespace {

struct FullDisk : SmallDisk {
    uint64_t total(LogDBManager& database)
    {
        uint64_t result = 0;
        EXPECT_EQ(database.count_logs({}, result), Error::Success);
        return result;
    }
};

void write(LogTarget& target, int count)
{
    for (int i = 0; i < count; ++i)
        target.write(log_message(i, 501001, std::string(1000, 'x') + "."), 5);
}

}

TEST_F(FullDisk, LeavesNoHalfLinesInTheTextLog)
{
    const std::wstring path = disk + L"\\log.txt";
    LogTargetFile target;
    target.set_path(path);
    fill(1000000);
    ASSERT_EQ(target.start(), Error::Success);
    write(target, 1500);
    const size_t lines = lines_of(path).size();
    EXPECT_GT(lines, 800u);
    EXPECT_LT(lines, 1000u);

    ASSERT_EQ(target.start(), Error::Success);
    make_room();
    write(target, 10);
    EXPECT_EQ(lines_of(path).size(), lines + 10);
    for (const std::string& line : lines_of(path))
        ASSERT_TRUE(line.starts_with("2015-") && line.ends_with("x.")) << line;
    target.stop();
    std::filesystem::remove(path);
}

TEST_F(FullDisk, LeavesTheDatabaseWholeAndTheServiceStarting)
{
    const std::wstring path = disk + L"\\log.db";
    uint64_t stored = 0;
    {
        LogDBManager target;
        ASSERT_EQ(target.set_path(path), Error::Success);
        write(target, 300);
        fill();
        write(target, 1000);
        stored = total(target);
        EXPECT_GE(stored, 300u);
        EXPECT_LT(stored, 1300u);
    }
    fill();
    LogDBManager restarted;
    ASSERT_EQ(restarted.set_path(path), Error::Success);
    EXPECT_EQ(total(restarted), stored);
    write(restarted, 1000);

    make_room();
    const uint64_t before = total(restarted);
    write(restarted, 10);
    EXPECT_EQ(total(restarted), before + 10);
    restarted.stop();
    EXPECT_EQ(damage_of(path), "ok");
    std::filesystem::remove(path);
}

TEST_F(FullDisk, RefusesSettingsThatCannotBeSaved)
{
    const std::wstring options = disk + L"\\tovex.ini";
    OptionsSettings(options).setValue(QStringLiteral("logger/local_db_path"), QString::fromStdWString(disk + L"\\kept.db"));
    LogsManager manager(L"logs\\tovex-log.db");
    ASSERT_EQ(manager.init(disk, options), Error::Success);
    manager.apply_settings();
    const LoggerSettings before = manager.get_settings();
    LoggerSettings settings = before;
    settings.db_file_size = 7;
    fill();
    EXPECT_EQ(manager.set_settings(settings), Error::NoSpace);
    EXPECT_EQ(manager.get_settings(), before);
    make_room();
    EXPECT_EQ(manager.set_settings(settings), Error::Success);
}

TEST_F(FullDisk, StartsWithoutADatabaseUntilThereIsRoom)
{
    fill();
    LogDBManager target;
    ASSERT_EQ(target.set_path(disk + L"\\new.db"), Error::Success);
    write(target, 1);
    make_room();
    write(target, 2);
    EXPECT_EQ(total(target), 2u);
}

// A database on such a drive is the service's alone.
TEST_F(FullDisk, HasNothingAgainstAnotherSpellingOfTheDatabasesPath)
{
    LogDBManager target;
    ASSERT_EQ(target.set_path(disk + L"\\spelt.db"), Error::Success);
    write(target, 1);
    EXPECT_EQ(target.set_path(disk + L"/Spelt.db"), Error::Success);
    write(target, 1);
    EXPECT_EQ(total(target), 2u);
}
