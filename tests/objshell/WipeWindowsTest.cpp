#include "common/settings/ConfigIni.h"
#include "objshell/wiping/ConsoleTask.h"
#include "objshell/wiping/ProgressDialog.h"
#include "objshell/wiping/WipeConsoleTaskQuerist.h"
#include "objshell/wiping/WipeRun.h"
#include "tests/support/FolderLink.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"

#include <QLabel>
#include <QProgressBar>
#include <QSignalSpy>
#include <QTest>

#include <fstream>
#include <gtest/gtest.h>

namespace {

// Goes on and ends when the test says so.
class HeldTask final : public ConsoleTask {
public:
    ~HeldTask() override { stop(); }
    void let_end() { m_may_end = true; }

private:
    ErrorCode main() override
    {
        while (!m_may_end && !controller().is_cancelled())
            Sleep(1);
        return controller().is_cancelled() ? Error::Cancelled : Error::Success;
    }

    std::atomic<bool> m_may_end = false;
};

QStringList texts(const QWidget& window)
{
    QStringList texts;
    for (const QLabel* label : window.findChildren<QLabel*>())
        texts += label->text();
    return texts;
}

}

TEST(ProgressDialog, FollowsTheWipeToItsEnd)
{
    HeldTask task;
    ProgressDialog dialog;
    dialog.setOperation(QStringLiteral("Removing:"), 1000, QStringLiteral("Removing files"));
    dialog.setTask(&task);
    dialog.setModal(false); // another window of this program stands for those of others
    task.controller().begin_stage(500, L"C:/folder/file");
    task.controller().add_progress(250);
    task.start();
    QSignalSpy finished(&dialog, qOverload<>(&ProgressDialog::finished));
    WindowUser::open(dialog);
    const auto bars = dialog.findChildren<QProgressBar*>();
    ASSERT_EQ(bars.size(), 2);
    EXPECT_TRUE(QTest::qWaitFor([&] { return bars[0]->value() == 5000 && bars[1]->value() == 2500; }));
    EXPECT_TRUE(texts(dialog).contains(QStringLiteral("C:\\folder\\file")));
    EXPECT_EQ(dialog.windowTitle(), QStringLiteral("Removing files"));
    QWidget other;
    WindowUser::open(other);
    EXPECT_TRUE(QTest::qWaitFor([&] { return dialog.windowTitle() == QStringLiteral("25% - Removing files"); }));

    task.let_end();
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(dialog.result(), QDialog::Accepted);
    dialog.close();
    EXPECT_EQ(finished.count(), 1);
}

TEST(ProgressDialog, TellsWhenItsUserHasHadEnough)
{
    for (const bool by_key : {false, true}) {
        HeldTask task;
        ProgressDialog dialog;
        dialog.setTask(&task);
        task.start();
        QSignalSpy finished(&dialog, qOverload<>(&ProgressDialog::finished));
        WindowUser::open(dialog);
        if (by_key)
            WindowUser::press(Qt::Key_Escape);
        else
            WindowUser::click(dialog, "Cancel");
        EXPECT_EQ(finished.count(), 1);
        EXPECT_EQ(dialog.result(), QDialog::Rejected);
    }
}

TEST(WorkClock, StandsStillWhileTheUserThinks)
{
    WorkClock clock(100);
    EXPECT_EQ(clock.elapsed(110), 10);
    clock.pause(110);
    EXPECT_EQ(clock.elapsed(140), 10);
    clock.go_on(140);
    EXPECT_EQ(clock.elapsed(145), 15);
}

class WipeWindows : public testing::Test {
protected:
    WipeWindows()
    {
        config.open();
        config.set_wipe_algorithm(1);
    }
    ~WipeWindows() override { config.set_wipe_algorithm(1); }

    std::wstring make(const std::wstring& name, DWORD attributes = FILE_ATTRIBUTE_NORMAL) const
    {
        const std::filesystem::path path = folder / name;
        std::ofstream(path) << "content";
        SetFileAttributesW(path.c_str(), attributes);
        return path.wstring();
    }

    const TemporaryFolder folder;
    ConfigIni config;
    WindowUser user;
};

TEST_F(WipeWindows, NameWhatGoesAndTellThatItHasGone)
{
    std::vector<std::wstring> paths;
    for (int i = 0; i < 12; ++i)
        paths.push_back(make(L"файл " + std::to_wstring(i)));
    WipeRun run(config);
    QSignalSpy finished(&run, &WipeRun::finished);
    user.answer("Yes");
    EXPECT_EQ(run.wipeFiles(paths), Error::Success);
    EXPECT_TRUE(user.last_message().contains(QString::fromStdWString(paths[0])));
    EXPECT_TRUE(user.last_message().endsWith(QStringLiteral("and 2 more")));
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(user.last_message(), QStringLiteral("Operation complete successfully."));
    EXPECT_TRUE(std::filesystem::is_empty(folder.path()));
}

TEST_F(WipeWindows, WipeAlsoWithoutTheUsersPreferences)
{
    const ConfigIni none;
    WipeRun run(none);
    QSignalSpy finished(&run, &WipeRun::finished);
    user.answer("Yes");
    EXPECT_EQ(run.wipeFiles({make(L"a")}), Error::Success);
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_TRUE(std::filesystem::is_empty(folder.path()));
}

TEST_F(WipeWindows, TellThatOnlyTheLinkHasGone)
{
    const TemporaryFolder outside;
    std::filesystem::create_directories(folder / L"tree");
    ASSERT_TRUE(link_folder(outside.path().wstring(), folder / L"tree\\link"));
    WipeRun run(config);
    QSignalSpy finished(&run, &WipeRun::finished);
    user.answer("Yes");
    EXPECT_EQ(run.wipeFiles({folder / L"tree", make(L"tree\\a", FILE_ATTRIBUTE_READONLY)}), Error::Success);
    run_on_host("rm '" + host_path(folder / L"tree\\link") + '\''); // which this Windows cannot
    user.answer("Yes"); // to the read-only file, at which the wipe waits
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_TRUE(user.last_message().contains(QStringLiteral("what they lead to"))) << user.last_message().toStdString();
}

TEST_F(WipeWindows, WipeNothingWithoutTheUsersConsent)
{
    WipeRun run(config);
    user.answer("No");
    EXPECT_EQ(run.wipeFiles({make(L"a")}), Error::Cancelled);
    EXPECT_TRUE(std::filesystem::exists(folder / L"a"));
}

TEST_F(WipeWindows, WipeNothingWhenSomethingIsMissing)
{
    WipeRun run(config);
    const std::wstring missing = folder / L"missing";
    user.answer("Yes");
    user.answer("Ok");
    EXPECT_EQ(run.wipeFiles({make(L"a"), missing}), Error::Failure);
    EXPECT_TRUE(user.last_message().contains(QString::fromStdWString(missing)));
    EXPECT_TRUE(std::filesystem::exists(folder / L"a"));

    config.set_wipe_algorithm(4);
    user.answer("Yes");
    user.answer("Ok");
    EXPECT_EQ(run.wipeFiles({make(L"a")}), Error::OutOfMemory);
    EXPECT_EQ(user.last_message(), QStringLiteral("Can`t delete files: not enough memory."));
    EXPECT_TRUE(std::filesystem::exists(folder / L"a"));
}

TEST_F(WipeWindows, TakeAFolderTogetherWithWhatIsInIt)
{
    std::filesystem::create_directories(folder / L"Папка\\inner");
    const std::wstring file = make(L"Папка\\inner\\a"), neighbour = make(L"Папка 2");
    std::wstring in_capitals = file;
    CharUpperW(in_capitals.data());
    WipeRun run(config);
    QSignalSpy finished(&run, &WipeRun::finished);
    user.answer("Yes");
    EXPECT_EQ(run.wipeFiles({folder / L"Папка\\", in_capitals, neighbour, neighbour}), Error::Success);
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(user.last_message(), QStringLiteral("Operation complete successfully."));
    EXPECT_TRUE(std::filesystem::is_empty(folder.path()));
}

TEST_F(WipeWindows, AskOnceAboutAllReadOnlyFiles)
{
    WipeRun run(config);
    QSignalSpy finished(&run, &WipeRun::finished);
    user.answer("Yes");
    EXPECT_EQ(run.wipeFiles({make(L"a", FILE_ATTRIBUTE_READONLY), make(L"b", FILE_ATTRIBUTE_READONLY)}), Error::Success);
    user.answer("Yes to all");
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_TRUE(std::filesystem::is_empty(folder.path()));
}

TEST(Pictures, WipeQuestions)
{
    show_in_every_language([] {
        ConfigIni config;
        std::vector<std::wstring> paths;
        for (int i = 0; i < 14; ++i)
            paths.push_back(L"C:\\Users\\Anna\\Documents\\Отчёт für das Jahr " + std::to_wstring(2000 + i) + L".docx");
        WipeRun(config).wipeFiles(paths);
    });
}

TEST(Pictures, ReadOnlyFile)
{
    show_in_every_language([] {
        HeldTask task;
        std::thread worker([&] {
            int answer;
            task.controller().ask({TaskQuestion::ReadOnlyFile, L"C:/Users/Anna/Documents/Vertrag.pdf"}, answer);
        });
        while (!task.controller().has_question())
            Sleep(1);
        WipeConsoleTaskQuerist().ask(task.controller());
        worker.join();
    });
}

TEST(Pictures, WipeProgress)
{
    show_in_every_language([] {
        static HeldTask task;
        task.controller().clear();
        task.controller().begin_stage(800, L"C:/Users/Anna/Documents/Отчёт für das Jahr 2025/Anhang/Tabelle der Ausgaben.xlsx");
        task.controller().add_progress(300);
        task.start();
        auto* dialog = new ProgressDialog;
        dialog->setOperation(QCoreApplication::translate("WipeRun", "Removing:"), 1000,
                             QCoreApplication::translate("WipeRun", "Removing files"));
        dialog->setTask(&task);
        return dialog;
    });
}
