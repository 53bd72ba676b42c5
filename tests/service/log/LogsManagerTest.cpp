#include "common/settings/OptionsSettings.h"
#include "service/log/Logger.h"
#include "service/log/LogsManager.h"
#include "tests/service/log/LogFiles.h"
#include "tests/service/log/SyslogReceiver.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <atomic>
#include <thread>

namespace {

// A program's folder with a blank in its name, and what a service finds there.
struct ServiceLogs : testing::Test {
    ServiceLogs()
    {
        LoggerSettings settings;
        settings.local_db_path = database;
        save(settings);
    }

    void save(const LoggerSettings& settings)
    {
        OptionsSettings file(options);
        file.setValue(QStringLiteral("logger/local_db_path"), QString::fromStdWString(settings.local_db_path));
        file.setValue(QStringLiteral("logger/mode_local_db"), settings.mode_local_db);
        file.setValue(QStringLiteral("logger/txt_file_size"), settings.txt_file_size);
    }

    ErrorCode start(LogsManager& manager)
    {
        const ErrorCode result = manager.init(program, options);
        manager.apply_settings();
        return result;
    }

    static void log(const wchar_t* text)
    {
        Logger::instance().log_service_user(501001, text);
        EXPECT_EQ(Logger::instance().flush(5000), Error::Success);
    }

    static uint64_t total(LogsManager& manager)
    {
        uint64_t result = 0;
        EXPECT_EQ(manager.count_logs({}, result), Error::Success);
        return result;
    }

    TemporaryFolder folder;
    std::wstring program = folder / L"My service";
    std::wstring options = folder / L"tovex.ini";
    std::wstring database = folder / L"log \u0416.db";
    std::wstring text_log = folder / L"My service\\logs\\tovex-log.txt";
};

const std::wstring DefaultPath = L"logs\\tovex-log.db";

}

TEST_F(ServiceLogs, StartWithTextAndDatabase)
{
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    EXPECT_EQ(lines_of(text_log).size(), 1u);
    EXPECT_EQ(total(manager), 1u);

    Logger::instance().log_service_user(501002, L"written before the targets close");
    manager.shutdown();
    log(L"nobody listens");
    EXPECT_EQ(lines_of(text_log).size(), 2u);
}

TEST_F(ServiceLogs, KeepTheSavedSizeAfterARestart)
{
    LoggerSettings settings;
    settings.local_db_path = database;
    settings.txt_file_size = 3;
    save(settings);
    std::filesystem::create_directories(std::filesystem::path(text_log).parent_path());
    write_text_file(text_log, std::string(2000000, 'x'));
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    EXPECT_EQ(generations_of(text_log).size(), 1u);
}

TEST_F(ServiceLogs, FollowChangedSettingsAtOnce)
{
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    SyslogReceiver receiver;
    LoggerSettings settings = manager.get_settings();
    settings.mode_syslog = true;
    settings.address_syslog = receiver.address();
    settings.local_db_path = folder / L"other.db";
    ASSERT_EQ(manager.set_settings(settings), Error::Success);
    log(L"one");
    EXPECT_TRUE(receiver.receive().ends_with(": one"));
    EXPECT_EQ(total(manager), 1u);

    settings.mode_local_db = false;
    ASSERT_EQ(manager.set_settings(settings), Error::Success);
    log(L"two");
    EXPECT_EQ(lines_of(text_log).size(), 2u);
    std::vector<LogMessage> entries;
    EXPECT_EQ(manager.query_logs({}, 0, 1, false, entries), Error::InputOutput);

    manager.shutdown();
    LogsManager restarted(DefaultPath);
    ASSERT_EQ(start(restarted), Error::Success);
    EXPECT_EQ(restarted.get_settings(), settings);
}

TEST_F(ServiceLogs, FollowTheTextLogsNewSizeWithoutADatabase)
{
    std::filesystem::create_directories(std::filesystem::path(text_log).parent_path());
    write_text_file(text_log, std::string(2000000, 'x'));
    LoggerSettings settings;
    settings.mode_local_db = false;
    settings.txt_file_size = 100;
    save(settings);
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    EXPECT_EQ(generations_of(text_log).size(), 1u);
    settings.txt_file_size = 1;
    ASSERT_EQ(manager.set_settings(settings), Error::Success);
    log(L"two");
    EXPECT_EQ(generations_of(text_log).size(), 2u);
}

TEST_F(ServiceLogs, LoseNothingWhileTheirSettingsChange)
{
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    LoggerSettings settings = manager.get_settings();
    std::atomic<bool> changing = true;
    size_t logged = 0;
    std::thread writer([&] {
        for (; changing; ++logged)
            Logger::instance().write_to_targets(log_message(0, 501001, "one"));
    });
    for (settings.db_file_size = 10; settings.db_file_size < 30; ++settings.db_file_size)
        EXPECT_EQ(manager.set_settings(settings), Error::Success);
    changing = false;
    writer.join();
    EXPECT_EQ(total(manager), logged);
    EXPECT_EQ(lines_of(text_log).size(), logged);
}

TEST_F(ServiceLogs, RefuseADatabaseThatCannotBeOpened)
{
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    const LoggerSettings before = manager.get_settings();
    for (const std::wstring& path : {std::wstring(), folder / L"missing\\log.db", folder.path().wstring()}) {
        LoggerSettings settings = before;
        settings.local_db_path = path;
        settings.mode_syslog = true;
        EXPECT_EQ(manager.set_settings(settings), Error::Failure);
        EXPECT_EQ(manager.get_settings(), before);
    }
    log(L"two");
    EXPECT_EQ(total(manager), 2u);

    manager.shutdown();
    LogsManager restarted(DefaultPath);
    EXPECT_EQ(start(restarted), Error::Success);
}

TEST_F(ServiceLogs, GoOnWithoutADatabaseThatIsAway)
{
    LoggerSettings settings;
    settings.local_db_path = folder / L"stick\\log.db";
    save(settings);
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    EXPECT_GE(total(manager), 1u) << "in the default one";
    EXPECT_NE(lines_of(text_log).front().find("stick"), std::string::npos);
    EXPECT_EQ(manager.get_settings().local_db_path, settings.local_db_path) << "for when the stick is back";

    settings = manager.get_settings();
    settings.db_file_size = 7;
    EXPECT_EQ(manager.set_settings(settings), Error::Success);
    EXPECT_EQ(manager.get_settings(), settings);
    EXPECT_GE(total(manager), 1u);
    std::filesystem::create_directory(folder / L"stick");
    EXPECT_EQ(manager.set_settings(settings), Error::Success);
    log(L"back");
    EXPECT_TRUE(std::filesystem::exists(settings.local_db_path));

    manager.shutdown();
    std::filesystem::remove(program + L"\\logs\\tovex-log.db");
    std::filesystem::create_directory(program + L"\\logs\\tovex-log.db");
    LogsManager restarted(DefaultPath);
    ASSERT_EQ(start(restarted), Error::Success);
    log(L"two");
    EXPECT_NE(lines_of(text_log).back().find("two"), std::string::npos);
}

TEST_F(ServiceLogs, StartWhileAUserKeepsTheTextLogToHimself)
{
    std::filesystem::create_directories(std::filesystem::path(text_log).parent_path());
    ScopedHandle user(CreateFileW(text_log.c_str(), GENERIC_READ, 0, nullptr, CREATE_NEW, 0, nullptr));
    LogsManager manager(DefaultPath);
    ASSERT_EQ(start(manager), Error::Success);
    log(L"one");
    EXPECT_EQ(total(manager), 2u) << "with what is wrong";
    user.close();
    log(L"two");
    EXPECT_EQ(lines_of(text_log).size(), 1u);
}

TEST_F(ServiceLogs, BeginAnewWhenTheDatabaseIsDamaged)
{
    for (const size_t whole : {0, 40000}) { // bytes: nothing, and all but what the entries stand in
        {
            LogsManager manager(DefaultPath);
            ASSERT_EQ(start(manager), Error::Success);
            log(L"old");
        }
        std::fstream file(std::filesystem::path(database), std::ios::in | std::ios::out | std::ios::binary);
        file.seekp(whole);
        file << std::string(std::filesystem::file_size(database) - whole, 'x');
        file.close();

        LogsManager manager(DefaultPath);
        ASSERT_EQ(start(manager), Error::Success);
        log(L"new");
        EXPECT_EQ(total(manager), 1u);
        EXPECT_TRUE(std::filesystem::exists(database + L".damaged"));
    }
}

TEST_F(ServiceLogs, TakeDefaultsForWhatTheOptionsDoNotSay)
{
    write_text_file(options, "[logger]\r\naddress_syslog=logs.example.org\r\nlocal_db_path=\r\n");
    LogsManager manager(DefaultPath);
    ASSERT_EQ(manager.init(program, options), Error::Success);
    const LoggerSettings settings = manager.get_settings();
    EXPECT_TRUE(settings.mode_local_db);
    EXPECT_TRUE(settings.local_db_path.ends_with(L"\\logs\\tovex-log.db"));
    EXPECT_EQ(settings.local_db_log_level, 6u);
    EXPECT_EQ(settings.db_file_size, 100u);
    EXPECT_EQ(settings.txt_file_size, 100u);
    EXPECT_FALSE(settings.mode_syslog);
    EXPECT_EQ(settings.address_syslog, "");
}

TEST_F(ServiceLogs, LeaveOtherTextsOfTheOptionsFileWhole)
{
    // "Группа" as an administrator's editor stores it, in the code page Windows-1251.
    write_text_file(options, "[TOVEX]\r\ngroup=\xC3\xF0\xF3\xEF\xEF\xE0\r\n");
    LogsManager manager(DefaultPath);
    ASSERT_EQ(manager.init(program, options), Error::Success);
    LoggerSettings settings = manager.get_settings();
    settings.local_db_path = folder / L"M\u00FCller \u0416.db";
    ASSERT_EQ(manager.set_settings(settings), Error::Success);
    ASSERT_EQ(manager.set_settings(settings), Error::Success);

    manager.shutdown();
    LogsManager restarted(DefaultPath);
    ASSERT_EQ(restarted.init(program, options), Error::Success);
    EXPECT_EQ(restarted.get_settings().local_db_path, settings.local_db_path);
    EXPECT_EQ(OptionsSettings(options).value(QStringLiteral("TOVEX/group")).toString().toStdWString(),
              L"\u0413\u0440\u0443\u043F\u043F\u0430");
}
