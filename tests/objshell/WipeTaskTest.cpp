#include "common/settings/ProductInfo.h"
#include "objshell/wiping/FileWipeConsoleTask.h"
#include "objshell/wiping/GetSizeThread.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

class Files {
public:
    std::wstring make(const std::wstring& name, DWORD attributes = FILE_ATTRIBUTE_NORMAL) const
    {
        const std::filesystem::path path = m_folder / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << "content";
        SetFileAttributesW(path.c_str(), attributes);
        return path.wstring();
    }
    std::wstring operator/(const std::wstring& name) const { return m_folder / name; }
    bool has(const std::wstring& name) const { return std::filesystem::exists(m_folder / name); }

private:
    TemporaryFolder m_folder;
};

constexpr int Yes = TaskQuestion::Delete, No = TaskQuestion::Skip, Abort = TaskQuestion::Cancel;

// Answers the questions of a wipe in their order, and tells how many there were.
size_t run(ConsoleTask& task, const std::vector<int>& answers = {})
{
    size_t asked = 0;
    task.start();
    while (task.state() == ConsoleTask::Running) {
        if (task.controller().take_question()) {
            task.controller().set_answer(asked < answers.size() ? answers[asked] : Abort);
            ++asked;
        }
        Sleep(1);
    }
    return asked;
}

// Does what the test says, on its own thread.
class ScriptedTask final : public ConsoleTask {
public:
    explicit ScriptedTask(std::function<ErrorCode(TaskController&)> work) : m_work(std::move(work)) {}
    ~ScriptedTask() override { stop(); }

private:
    ErrorCode main() override { return m_work(controller()); }

    const std::function<ErrorCode(TaskController&)> m_work;
};

}

TEST(FileWipeConsoleTask, DestroysExactlyWhatItWasGiven)
{
    const Files files;
    files.make(L"Папка größe\\unten\\a b.txt");
    files.make(L"Папка größe\\empty\\x");
    std::filesystem::remove(files / L"Папка größe\\empty\\x");
    const std::wstring file = files.make(L"файл.txt"), other = files.make(L"файл.txt.bak");
    FileWipeConsoleTask task({file, files / L"Папка größe"}, WipeAlgorithmId::GOST);
    EXPECT_EQ(run(task), 0u);
    EXPECT_EQ(task.state(), ConsoleTask::Done);
    EXPECT_FALSE(files.has(L"файл.txt"));
    EXPECT_FALSE(files.has(L"Папка größe"));
    EXPECT_TRUE(files.has(L"файл.txt.bak"));

    FileWipeConsoleTask nothing({}, WipeAlgorithmId::DoD);
    run(nothing);
    EXPECT_EQ(nothing.state(), ConsoleTask::Done);
    EXPECT_THROW(FileWipeConsoleTask({}, WipeAlgorithmId(4)), std::runtime_error);
}

TEST(FileWipeConsoleTask, KeepsReadOnlyFilesThatItsUserKeeps)
{
    const Files files;
    const std::wstring first = files.make(L"folder\\a", FILE_ATTRIBUTE_READONLY),
                       second = files.make(L"folder\\b", FILE_ATTRIBUTE_READONLY), last = files.make(L"last");
    FileWipeConsoleTask task({files / L"folder", last}, WipeAlgorithmId::GOST);
    EXPECT_EQ(run(task, {No, Yes}), 2u);
    EXPECT_EQ(task.state(), ConsoleTask::Done);
    EXPECT_EQ(std::filesystem::exists(first) + std::filesystem::exists(second), 1);
    EXPECT_FALSE(files.has(L"last")) << "a folder that still holds something must not end the wipe";

    const std::wstring third = files.make(L"third", FILE_ATTRIBUTE_READONLY);
    FileWipeConsoleTask cancelled({third, files.make(L"last")}, WipeAlgorithmId::GOST);
    EXPECT_EQ(run(cancelled, {Abort}), 1u);
    EXPECT_EQ(cancelled.state(), ConsoleTask::Cancelled);
    EXPECT_TRUE(files.has(L"last"));
}

TEST(FileWipeConsoleTask, NamesTheFileThatEndedIt)
{
    const Files files;
    const std::wstring busy = files.make(L"folder\\busy"), last = files.make(L"last");
    const std::ifstream user(std::filesystem::path(busy).c_str());
    FileWipeConsoleTask in_use({files / L"folder", last}, WipeAlgorithmId::GOST);
    run(in_use);
    EXPECT_EQ(in_use.state(), ConsoleTask::Failed);
    EXPECT_EQ(in_use.error_text(English), L"Delete file error: file already in use by another application.\n\n" + busy);
    EXPECT_TRUE(files.has(L"last"));

    FileWipeConsoleTask missing({L"Q:\\missing", last}, WipeAlgorithmId::GOST);
    run(missing);
    EXPECT_EQ(missing.error_text(English), L"Delete file error: file or directory not found.\n\nQ:\\missing");
    EXPECT_TRUE(files.has(L"last"));
}

TEST(ConsoleTask, CanBeStoppedWhileItWaitsForAnAnswer)
{
    ScriptedTask task([](TaskController& controller) {
        int answer = 0;
        controller.ask({TaskQuestion::ReadOnlyFile, L"a"}, answer);
        return answer == TaskQuestion::Cancel && controller.is_cancelled() ? Error::Cancelled : Error::Success;
    });
    task.start();
    task.start(); // does nothing
    while (!task.controller().has_question())
        Sleep(1);
    EXPECT_EQ(task.error(), Error::Busy);
    task.stop();
    EXPECT_EQ(task.state(), ConsoleTask::Cancelled);
    EXPECT_FALSE(task.controller().has_question()) << "its text has gone with the asker";
}

TEST(ConsoleTask, FailsWithoutEndingTheProgram)
{
    ScriptedTask task([](TaskController&) -> ErrorCode { throw std::runtime_error("no random generator"); });
    run(task);
    EXPECT_EQ(task.state(), ConsoleTask::Failed);
    EXPECT_EQ(task.error(), Error::Failure);
}

TEST(GetSizeThread, AddsUpFilesAndRefusesWholeDrives)
{
    const Files files;
    const std::wstring first = files.make(L"folder\\a"), second = files.make(L"folder\\inner\\b");
    GetSizeThread sizes({files / L"folder", first});
    sizes.start();
    sizes.wait();
    EXPECT_EQ(sizes.totalSize(), 21u) << "a file that was named twice counts twice";
    for (const wchar_t* root : {L"C:\\", L"C:/", L"C:\\windows\\..", LR"(\\server\share)", LR"(\\server\share\)", LR"(\\?\C:\)"}) {
        GetSizeThread drive({first, root, second});
        drive.start();
        drive.wait();
        EXPECT_EQ(drive.error(), Error::PathNotFound) << root;
    }
}

TEST(GetSizeThread, TakesNoFileForAnotherOne)
{
    const Files files;
    const std::wstring file = files.make(L"a");
    for (const std::wstring& name : {file + L'.', file + L' '}) { // as a file server may have it
        GetSizeThread sizes({name});
        sizes.start();
        sizes.wait();
        EXPECT_EQ(sizes.error(), Error::Failure);
        EXPECT_EQ(sizes.failedPath(), name);
    }
}
