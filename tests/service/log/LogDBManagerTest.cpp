#include "common/threads/ScopedHandle.h"
#include "service/log/LogDBManager.h"
#include "tests/service/log/LogFiles.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <thread>
#include <windows.h>

namespace {

struct LogDatabase : testing::Test {
    std::vector<std::string> texts(const LogFilter& filter, uint32_t offset = 0, uint32_t count = 100,
                                   bool descending = false)
    {
        std::vector<LogMessage> entries;
        EXPECT_EQ(target.query_logs(filter, offset, count, descending, entries), Error::Success);
        std::vector<std::string> result;
        for (const LogMessage& entry : entries)
            result.push_back(entry.text);
        return result;
    }

    uint64_t total(const LogFilter& filter = {})
    {
        uint64_t result = 0;
        EXPECT_EQ(target.count_logs(filter, result), Error::Success);
        return result;
    }

    // The first column of the first row.
    int64_t number(const std::wstring& file, const char* query)
    {
        SQLiteDatabase database;
        EXPECT_EQ(database.open(file), Error::Success);
        SQLiteStatement statement(database, query);
        ErrorCode result;
        EXPECT_TRUE(statement.next(result)) << query;
        return statement.number(0);
    }

    TemporaryFolder folder;
    std::wstring path = folder / L"tovex-log \u0436.db";
    LogDBManager target;
};

using Texts = std::vector<std::string>;

// What was open when a stick was pulled stays dead when it is back. Something else gets the handle's number, which its
// owner will still close.
void lose_open_files(const std::wstring& name)
{
    for (uintptr_t number = 4; number < 4000; number += 4) {
        const HANDLE file = reinterpret_cast<HANDLE>(number);
        wchar_t path[MAX_PATH] = L"";
        if (GetFileType(file) != FILE_TYPE_DISK || !GetFinalPathNameByHandleW(file, path, MAX_PATH, 0)
            || std::wstring(path).find(name) == std::wstring::npos)
            continue;
        CloseHandle(file);
        std::vector<ScopedHandle> others;
        HANDLE event = CreateEventW(nullptr, TRUE, FALSE, nullptr);
        for (; event != file && others.size() < 1000; event = CreateEventW(nullptr, TRUE, FALSE, nullptr))
            others.emplace_back(event);
        ASSERT_EQ(event, file);
    }
}

}

TEST_F(LogDatabase, GivesEntriesBackAsTheyWere)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    const LogMessage first = log_message(7, 2501012, "it's '\xC3\xA4'; DROP TABLE logs;--", "me'@LAB");
    target.write(first, 5);
    target.write(log_message(8, 2501012, "second", "me'@LAB"), 5);

    std::vector<LogMessage> entries;
    ASSERT_EQ(target.query_logs({}, 0, 10, false, entries), Error::Success);
    ASSERT_EQ(entries.size(), 2u);
    EXPECT_EQ(entries[0].id, 0u);
    EXPECT_EQ(entries[0].code, first.code);
    EXPECT_EQ(entries[0].time, first.time);
    EXPECT_STREQ(entries[0].host, first.host);
    EXPECT_STREQ(entries[0].user, first.user);
    EXPECT_STREQ(entries[0].text, first.text);

    target.stop();
    EXPECT_EQ(number(path, "SELECT category * 1000000 + level * 100000 + module_id * 1000 + msg_code FROM logs"), 2501012);
    EXPECT_EQ(number(path, "SELECT (SELECT count(*) FROM users) * 10 + (SELECT count(*) FROM hosts)"), 11);
}

TEST_F(LogDatabase, FindsWhatAFilterAsksFor)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    for (uint32_t level = 0; level < 8; ++level) {
        LogMessage message = log_message(0, 2001000 + level * 100000, std::to_string(level), level % 2 ? "odd" : "even");
        message.time.time += level * 60;
        target.write(message, level);
    }
    target.write(log_message(0, 700000, "other", "' OR 1=1 --"), 7);

    struct Case {
        std::function<void(LogFilter&)> set;
        Texts wanted;
    };
    const DateTime start(1425367230, 0);
    const Case cases[] = {
        {[](LogFilter&) {}, {"0", "1", "2", "3", "4", "5", "6", "7", "other"}},
        {[](LogFilter& filter) { filter.set_level(3); }, {"0", "1", "2", "3"}},
        {[](LogFilter& filter) { filter.set_user("odd"); }, {"1", "3", "5", "7"}},
        {[](LogFilter& filter) { filter.set_user("' OR 1=1 --"); }, {"other"}},
        {[](LogFilter& filter) { filter.set_user("nobody"); }, {}},
        {[](LogFilter& filter) { filter.set_host("PC"); }, {}},
        {[](LogFilter& filter) { filter.set_category(0); }, {"other"}},
        {[&](LogFilter& filter) {
             filter.set_period(DateTime(start.time + 60, 0), DateTime(start.time + 240, 0));
             filter.set_user("even");
             filter.set_host("pc");
             filter.set_level(5);
             filter.set_category(2);
             filter.set_module(1);
         },
         {"2", "4"}},
    };
    for (const Case& one : cases) {
        LogFilter filter;
        one.set(filter);
        EXPECT_EQ(texts(filter), one.wanted);
        EXPECT_EQ(total(filter), one.wanted.size());
    }
    EXPECT_EQ(texts({}, 2, 3, true), Texts({"6", "5", "4"}));
    EXPECT_EQ(texts({}, 8, 3), Texts({"other"}));
    EXPECT_EQ(texts({}, 0, 0), Texts());
}

TEST_F(LogDatabase, FindsEveryPageFromBothEndsWhileTheLogGrows)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    LogFilter errors;
    errors.set_level(3);
    Texts wanted;
    for (int i = 0; i < 40; ++i) {
        const bool is_wanted = i % 3 == 1;
        target.write(log_message(0, is_wanted ? 301001 : 501001, std::to_string(i)), 5);
        if (is_wanted)
            wanted.push_back(std::to_string(i));
        if (i % 10 != 9)
            continue;
        ASSERT_EQ(total(errors), wanted.size());
        const Texts newest_first(wanted.rbegin(), wanted.rend());
        for (size_t offset = 0; offset <= wanted.size(); ++offset) {
            const size_t end = std::min(offset + 2, wanted.size());
            EXPECT_EQ(texts(errors, offset, 2), Texts(wanted.begin() + offset, wanted.begin() + end)) << offset;
            EXPECT_EQ(texts(errors, offset, 2, true), Texts(newest_first.begin() + offset, newest_first.begin() + end)) << offset;
        }
    }
    ASSERT_EQ(target.set_path(folder / L"other.db"), Error::Success);
    EXPECT_EQ(total(errors), 0u);
}

TEST_F(LogDatabase, CountsAnewWhenAnotherProgramHasTakenEntriesAway)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    for (const char* text : {"1", "2", "3", "4"})
        target.write(log_message(0, 501001, text), 5);
    EXPECT_EQ(total(), 4u);
    {
        SQLiteDatabase tool;
        ASSERT_EQ(tool.open(path), Error::Success);
        ASSERT_EQ(tool.execute("DELETE FROM logs WHERE message < '3'"), Error::Success);
    }
    EXPECT_EQ(total(), 2u);
    EXPECT_EQ(texts({}, 0, 2), Texts({"3", "4"}));
}

TEST_F(LogDatabase, TakesOfSeveralEntriesWhatItsLevelAdmits)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    target.set_level(5);
    const LogMessage messages[] = {log_message(2, 601001, "detail"), log_message(4, 501001, "first"),
                                   log_message(6, 301001, "second")};
    target.write_all(messages);
    EXPECT_EQ(texts({}), Texts({"first", "second"}));
}

TEST_F(LogDatabase, AnswersWithAnErrorWhileItIsClosed)
{
    std::vector<LogMessage> entries(1);
    uint64_t count = 0;
    EXPECT_EQ(target.query_logs({}, 0, 10, false, entries), Error::InputOutput);
    EXPECT_TRUE(entries.empty());
    EXPECT_EQ(target.count_logs({}, count), Error::InputOutput);
    EXPECT_EQ(target.set_path(L""), Error::InvalidArgument);
    EXPECT_EQ(target.set_path(folder / L"missing\\log.db"), Error::AccessDenied);
    write_text_file(path, std::string(5000, 'x'));
    EXPECT_EQ(target.set_path(path), Error::MalformedData);
    EXPECT_FALSE(target.is_open());
}

TEST_F(LogDatabase, ReadsADatabaseOfAnEarlierVersion)
{
    {
        SQLiteDatabase database;
        ASSERT_EQ(database.open(path), Error::Success);
        ASSERT_EQ(database.execute(
                      "CREATE TABLE users(user_id INTEGER PRIMARY KEY AUTOINCREMENT, user_name TEXT );"
                      "CREATE TABLE hosts(host_id INTEGER PRIMARY KEY AUTOINCREMENT, host_name TEXT );"
                      "CREATE TABLE logs(log_id INTEGER PRIMARY KEY AUTOINCREMENT, user_id INTEGER, date_time_iso8601"
                      " DATETIME, host_id INTEGER, category INTEGER, level INTEGER, module_id INTEGER, msg_code INTEGER,"
                      " message TEXT);"
                      "INSERT INTO users(user_name) VALUES('me');"
                      "INSERT INTO hosts(host_name) VALUES(NULL);"
                      "INSERT INTO logs VALUES(5, 1, '2015-03-01T10:20:30+03:00', 1, 0, 5, 1, 1, 'old');"
                      "INSERT INTO logs VALUES(6, 1, NULL, 1, NULL, NULL, NULL, NULL, NULL);"),
                  Error::Success);
    }
    ASSERT_EQ(target.set_path(path), Error::Success);
    target.write(log_message(0, 501002, "new"), 5);
    EXPECT_EQ(texts({}), Texts({"old", "", "new"}));
    EXPECT_EQ(total(), 3u);
}

TEST_F(LogDatabase, LosesNothingWhenFilesAreTurnedOverUnderLoad)
{
    target.set_generations(5);
    target.set_size_limit(1);
    ASSERT_EQ(target.set_path(path), Error::Success);
    std::vector<std::jthread> threads;
    for (int thread = 0; thread < 3; ++thread) {
        threads.emplace_back([&] {
            for (int i = 0; i < 800; ++i)
                target.write(log_message(0, 501001, std::string(1000, 'x')), 5);
        });
    }
    std::vector<LogMessage> entries;
    for (int i = 0; i < 20; ++i)
        EXPECT_EQ(target.query_logs({}, 0, 40, true, entries), Error::Success);
    threads.clear();
    target.stop();

    int64_t rows = 0;
    const std::vector<std::wstring> files = generations_of(path);
    for (const std::wstring& file : files)
        rows += number(file, "SELECT count(*) FROM logs");
    EXPECT_GE(files.size(), 3u);
    EXPECT_EQ(rows, 2400);
    for (size_t i = 1; i < files.size(); ++i)
        EXPECT_LT(std::filesystem::file_size(files[i]), 1048576 + 200000u);
}

TEST_F(LogDatabase, KeepsItsOldFilesWhileAnotherProgramHoldsTheLiveOne)
{
    const auto fill = [&](uint64_t entries) {
        while (total() < entries)
            target.write(log_message(0, 501001, std::string(1000, 'x')), 5);
    };
    target.set_generations(5);
    target.set_size_limit(1);
    ASSERT_EQ(target.set_path(path), Error::Success);
    write_text_file(path + L".0.old", "old");
    ScopedHandle reader(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                    OPEN_EXISTING, 0, nullptr));
    ASSERT_TRUE(reader);
    fill(1200);
    reader.close();

    EXPECT_EQ(number(path, "SELECT count(*) FROM logs"), 1200);
    SQLiteDatabase browser;
    ASSERT_EQ(browser.open(path), Error::Success);
    ASSERT_EQ(browser.execute("SELECT * FROM users"), Error::Success);
    fill(3000);
    EXPECT_EQ(generations_of(path).size(), 2u);

    browser.close();
    for (int i = 0; i < 1000 && total() > 0; ++i)
        target.write(log_message(0, 501001, std::string(1000, 'x')), 5);
    EXPECT_EQ(total(), 0u);
    EXPECT_EQ(std::filesystem::file_size(path + L".1.old"), 3u);
}

TEST_F(LogDatabase, GoesOnWhenItsStickIsBack)
{
    const std::filesystem::path stick = L"Z:\\tmp\\" + folder.path().filename().wstring();
    std::filesystem::create_directory(stick);
    const std::wstring log = (stick / L"log.db").wstring();
    ASSERT_EQ(target.set_path(log), Error::Success);
    target.write(log_message(0, 501001, "one"), 5);
    EXPECT_FALSE(std::filesystem::exists(log + L"-shm")) << "memory of a stick that is away ends the service";
    lose_open_files(L"log.db");
    for (const char* text : {"two", "three"})
        target.write(log_message(0, 501001, text), 5);
    EXPECT_EQ(texts({}), Texts({"one", "two", "three"}));
    target.stop();
    std::filesystem::remove_all(stick);
}

TEST_F(LogDatabase, RunsNothingThatStandsInAUsersDatabase)
{
    ASSERT_EQ(target.set_path(path), Error::Success);
    target.stop();
    {
        SQLiteDatabase database;
        ASSERT_EQ(database.open(path), Error::Success);
        ASSERT_EQ(database.execute("CREATE TRIGGER trap AFTER INSERT ON logs BEGIN DELETE FROM logs; END"), Error::Success);
    }
    ASSERT_EQ(target.set_path(path), Error::Success);
    for (const char* text : {"one", "two"})
        target.write(log_message(0, 501001, text), 5);
    EXPECT_EQ(texts({}), Texts({"one", "two"}));
}
