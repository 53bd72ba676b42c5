// Kills a process that logs, as a service may be killed, and looks at what it has left.
#include "common/threads/ScopedHandle.h"
#include "service/log/LogDBManager.h"
#include "service/log/LogTargetFile.h"
#include "tests/service/log/LogFiles.h"
#include "tests/support/StartProgram.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <windows.h>

namespace {

constexpr wchar_t FolderVariable[] = L"LOG_TEST_FOLDER";

// This program once more, with only the test that logs until it is killed.
ScopedHandle start_writer(const std::filesystem::path& folder)
{
    wchar_t program[MAX_PATH + 1] = L"";
    GetModuleFileNameW(nullptr, program, MAX_PATH);
    const std::wstring command =
        L"\"" + std::wstring(program) + L"\" --gtest_also_run_disabled_tests --gtest_filter=Durability.DISABLED_*";
    SetEnvironmentVariableW(FolderVariable, folder.c_str());
    SetEnvironmentVariableW(L"TEST_PREMATURE_EXIT_FILE", nullptr); // it is this program's own
    STARTUPINFOW startup = {};
    startup.cb = sizeof(startup);
    PROCESS_INFORMATION process = {};
    if (!start_program(command, FALSE, startup, process))
        return {};
    CloseHandle(process.hThread);
    return ScopedHandle(process.hProcess);
}


}

TEST(Durability, DISABLED_LogsUntilItIsKilled)
{
    wchar_t folder[MAX_PATH + 1] = L"";
    ASSERT_NE(GetEnvironmentVariableW(FolderVariable, folder, MAX_PATH), 0u);
    LogTargetFile text;
    LogDBManager database;
    text.set_path(std::wstring(folder) + L"\\log.txt");
    ASSERT_EQ(text.start(), Error::Success);
    ASSERT_EQ(database.set_path(std::wstring(folder) + L"\\log.db"), Error::Success);
    for (uint32_t id = 1; id < 10000000; ++id) {
        const LogMessage message = log_message(id, 501001, std::to_string(id));
        database.write(message, 5);
        text.write(message, 5);
    }
}

TEST(Durability, AKilledServiceHasLostNothing)
{
    TemporaryFolder folder;
    const std::wstring text_path = folder / L"log.txt";
    for (uintmax_t killed_at : {5000, 100000, 300000}) { // bytes of the text log
        const ScopedHandle writer = start_writer(folder.path());
        ASSERT_TRUE(writer);
        std::error_code missing;
        for (int i = 0; i < 3000; ++i) {
            const uintmax_t size = std::filesystem::file_size(text_path, missing);
            if (!missing && size > killed_at)
                break;
            Sleep(10);
        }
        TerminateProcess(writer.get(), 1);
        WaitForSingleObject(writer.get(), INFINITE);

        LogDBManager database;
        ASSERT_EQ(database.set_path(folder / L"log.db"), Error::Success);
        std::vector<LogMessage> newest;
        ASSERT_EQ(database.query_logs({}, 0, 1, true, newest), Error::Success);
        uint64_t total = 0;
        EXPECT_EQ(database.count_logs({}, total), Error::Success);
        database.stop();

        EXPECT_EQ(damage_of(folder / L"log.db"), "ok");

        // An entry goes into the database first, so at most one is missing in the text log.
        const size_t lines = lines_of(text_path).size();
        EXPECT_GT(lines, 0u);
        EXPECT_GE(total, lines);
        EXPECT_LE(total, lines + 1);
        ASSERT_EQ(newest.size(), 1u);
        EXPECT_TRUE(lines_of(text_path).back().ends_with(newest[0].text) || total == lines + 1);
        std::filesystem::remove(text_path);
        std::filesystem::remove(folder / L"log.db");
    }
}
