#include "gui/plugins/PluginFiles.h"
#include "logview/LogDialog.h"
#include "mainwindow/commands/RedButtonKey.h"
#include "mainwindow/pages/ObjectView.h"
#include "mainwindow/pages/PluginList.h"
#include "mainwindow/pages/StartPageNav.h"
#include "mainwindow/pages/StatusLabel.h"
#include "mainwindow/settings/SettingsDialog.h"
#include "mainwindow/window/tray/TrayIcon.h"
#include "tests/mainwindow/window/RunningWindow.h"
#include "tests/windows/WindowUser.h"

#include <QAction>
#include <QComboBox>
#include <QFile>
#include <QLabel>
#include <QListView>
#include <QTest>
#include <QToolTip>
#include <gtest/gtest.h>

namespace {

constexpr int patience = 20000; // milliseconds

class MainWindow : public testing::Test {
protected:
    void start(bool in_tray = false)
    {
        QFile::remove(running.settings.file().fileName()); // as at the very first start
        EXPECT_EQ(window.connectToService(), Error::Success);
        window.slotStart(in_tray);
    }

    template <class Widget> Widget& part() { return *window.findChild<Widget*>(); }

    QAction& command(const char* text)
    {
        for (QAction* action : window.findChildren<QAction*>())
            if (action->text() == QLatin1String(text))
                return *action;
        throw std::runtime_error(std::string("no command ") + text);
    }

    bool shows(const char* text)
    {
        const auto labels = window.findChildren<QLabel*>();
        return std::any_of(labels.begin(), labels.end(),
                           [&](const QLabel* label) { return label->isVisible() && label->text() == QLatin1String(text); });
    }

    bool comes_true(const std::function<bool()>& condition) { return QTest::qWaitFor(condition, patience); }

    std::unique_ptr<WindowService> service = std::make_unique<WindowService>();
    RunningWindow running;
    Navigator& window = running.window;
    WindowUser user;
};

}

TEST_F(MainWindow, ShowsTheObjectsThatTheServiceReports)
{
    start();
    EXPECT_TRUE(window.isVisible());
    EXPECT_TRUE(part<StartPageNav>().isVisible()) << "nothing to show yet";
    EXPECT_TRUE(running.calls().contains(QStringLiteral("may:15")));
    EXPECT_FALSE(command("&Actions").isVisible());
    EXPECT_FALSE(command("&Encrypt").isEnabled()) << "the plug-in has nothing for it";

    RunningWindow::plugin().setProperty("objects", QVariantList{1, 2});
    ASSERT_TRUE(comes_true([&] { return part<ObjectView>().count() == 2; }));
    EXPECT_FALSE(part<StartPageNav>().isVisible());
    EXPECT_TRUE(command("&Actions").isVisible() && command("&Actions").isEnabled());
    EXPECT_TRUE(shows("About the selected container"));

    RunningWindow::plugin().setProperty("objects", QVariantList());
    ASSERT_TRUE(comes_true([&] { return part<ObjectView>().count() == 0; }));
    EXPECT_FALSE(command("&Actions").isEnabled());
}

// An update while the program runs gets there.
TEST_F(MainWindow, LoadsNoPluginOfAnotherVersionAndSaysSo)
{
    const QString folder = QCoreApplication::applicationDirPath() + QStringLiteral("/plugins/");
    QFile own(folder + QStringLiteral("object_plugin.dll")), other(folder + QStringLiteral("other.dll"));
    ASSERT_TRUE(own.open(QFile::ReadOnly) && other.open(QFile::WriteOnly));
    QByteArray content = own.readAll();
    const int record = content.indexOf(QByteArrayLiteral("\xBD\x04\xEF\xFE")); // VS_FIXEDFILEINFO
    ASSERT_GT(record, 0);
    content[record + int(offsetof(VS_FIXEDFILEINFO, dwFileVersionMS))] = 99;
    other.write(content);
    other.close();

    EXPECT_EQ(loadPluginsOf<VSKPluginInterface>().size(), 1);
    start();
    command("Plugins list...").trigger();
    const QAbstractItemModel& lines = *part<PluginList>().findChild<QListView*>()->model();
    ASSERT_EQ(lines.rowCount(), 2);
    EXPECT_TRUE(lines.index(1, 0).data().toString().startsWith(QStringLiteral("other.dll 21.99.")));
    EXPECT_TRUE(other.remove());
}

TEST_F(MainWindow, OffersDroppedFilesToThePlugins)
{
    start();
    RunningWindow::plugin().setProperty("calls", {});
    emit part<ObjectView>().signalAddCryptoObjects({QStringLiteral("C:/notes.txt"), QStringLiteral("C:/a.ovk")});
    EXPECT_EQ(running.calls(), QStringList({QStringLiteral("add:C:/notes.txt"), QStringLiteral("add:C:/a.ovk")}));
    EXPECT_TRUE(comes_true([&] { return running.calls().contains(QStringLiteral("update")); })) << "the refresh has stopped";
}

TEST_F(MainWindow, OutlivesTheServiceAndFindsItAgain)
{
    start();
    for (int round = 0; round < 3; ++round) {
        SCOPED_TRACE(round);
        command("Parameters...").trigger();
        ASSERT_TRUE(part<SettingsDialog>().isVisible());
        running.plugin().setProperty("calls", {});
        user.answer("Ok");
        service.reset();
        ASSERT_TRUE(comes_true([&] { return shows("Disconnect from service"); }));
        EXPECT_EQ(user.last_message(), QStringLiteral("Disconnect from service.\nNavigator will be attempt connect to service now."));
        EXPECT_FALSE(part<SettingsDialog>().isVisible());
        EXPECT_EQ(running.calls().mid(running.calls().indexOf(QStringLiteral("off"))),
                  QStringList({QStringLiteral("off"), QStringLiteral("may:0")}));
        QTest::qWait(1500); // an attempt in vain
        EXPECT_NE(QApplication::overrideCursor(), nullptr);

        service = std::make_unique<WindowService>();
        ASSERT_TRUE(comes_true([&] { return running.calls().contains(QStringLiteral("update")); }));
        EXPECT_TRUE(shows("Ready"));
        EXPECT_TRUE(running.calls().contains(QStringLiteral("on")) && running.calls().contains(QStringLiteral("may:15")));
        EXPECT_EQ(QApplication::overrideCursor(), nullptr);
    }
}

TEST_F(MainWindow, ShowsOnlyWhatANewServiceKnows)
{
    start();
    RunningWindow::plugin().setProperty("objects", QVariantList{1, 2});
    ASSERT_TRUE(comes_true([&] { return part<ObjectView>().count() == 2; }));
    user.answer("Ok");
    service.reset();
    ASSERT_TRUE(comes_true([&] { return shows("Disconnect from service"); }));
    running.plugin().setProperty("calls", {});
    RunningWindow::plugin().setProperty("objects", QVariantList{3});
    service = std::make_unique<WindowService>();
    ASSERT_TRUE(comes_true([&] { return part<ObjectView>().isVisible(); }));
    EXPECT_EQ(part<ObjectView>().count(), 1);
    EXPECT_TRUE(running.calls().contains(QStringLiteral("select:3")));
    EXPECT_FALSE(running.calls().contains(QStringLiteral("select:1")));
}

TEST_F(MainWindow, MayStartBeforeTheService)
{
    service.reset();
    EXPECT_EQ(window.connectToService(), Error::Failure);
    user.answer("Ok");
    window.slotStart(false);
    service = std::make_unique<WindowService>();
    ASSERT_TRUE(comes_true([&] { return running.calls().contains(QStringLiteral("update")); }));
    EXPECT_TRUE(shows("Ready"));
}

TEST_F(MainWindow, HangsUpOnAServiceThatDoesNotWantIt)
{
    const struct {
        ServiceAnswers service;
        ErrorCode result;
        const char* message;
    } cases[] = {
        {{.greeting = Error::UnsupportedVersion},
         Error::UnsupportedVersion,
         "TOVEX service does not support this version of Navigator.\nContact your system administrator."},
        {{.greeting = Error::AccessDenied}, Error::AccessDenied, nullptr},
        {{.hangs_up = true}, Error::Failure, nullptr},
        {{.update_mode = Error::InvalidArgument},
         Error::InvalidArgument,
         "Error to install the update mode of data objects.\nError code: 2."},
    };
    for (const auto& [answers, result, message] : cases) {
        SCOPED_TRACE(result);
        service.reset();
        service = std::make_unique<WindowService>(answers);
        RunningWindow other; // one that has said nothing yet
        if (message)
            user.answer("Ok");
        EXPECT_EQ(other.window.connectToService(), result);
        // The service needs a moment to see that the line is free again. The reason is not told again.
        EXPECT_TRUE(comes_true([&] { return other.window.connectToService() == result; }));
        if (message) {
            EXPECT_EQ(user.last_message(), QLatin1String(message));
        }
    }
}

TEST_F(MainWindow, ComplainsOnceWhenEveryQuestionOfARefreshFails)
{
    service.reset();
    service = std::make_unique<WindowService>(ServiceAnswers{.questions = Error::Failure});
    int messages = 0;
    user.next_window([&](QWidget& box) {
        ++messages;
        QTest::qWait(4500); // two more refreshes are due
        WindowUser::click(box, "Ok");
    });
    start();
    QTest::qWait(4500); // and two more
    EXPECT_EQ(messages, 1);
    EXPECT_TRUE(running.calls().contains(QStringLiteral("may:0")));
}

TEST_F(MainWindow, TellsTheStateOfTheCentralManagement)
{
    ServiceAnswers answers;
    answers.control_mode.control_mode = 1;
    answers.control_mode.management_state = 2;
    answers.control_mode.management_address = "control.example";
    service.reset();
    service = std::make_unique<WindowService>(answers);
    start();
    EXPECT_TRUE(part<StatusLabel>().isVisible());
}

TEST_F(MainWindow, LivesInTheTray)
{
    start();
    auto& tray = part<TrayIcon>();
    command("Minimize to tray").trigger();
    ASSERT_TRUE(tray.isVisible());
    EXPECT_NO_THROW(command("&Minimize"));

    QToolTip::showText({}, QStringLiteral("about something"), &window);
    window.close();
    EXPECT_FALSE(window.isVisible());
    EXPECT_NO_THROW(command("&Restore").trigger());
    EXPECT_TRUE(window.isVisible());

    window.showMinimized();
    EXPECT_TRUE(comes_true([&] { return !window.isVisible(); }));
    emit tray.activated(QSystemTrayIcon::Trigger);
    EXPECT_TRUE(window.isVisible() && !window.isMinimized());

    user.answer("Ok"); // this service has no log
    command("Logs list...").trigger();
    auto& log = part<LogDialog>();
    window.showMinimized();
    QCoreApplication::processEvents();
    EXPECT_TRUE(window.isVisible()) << "another window is open";
    emit tray.activated(QSystemTrayIcon::Trigger);
    EXPECT_FALSE(window.isMinimized());

    log.showMinimized();
    ASSERT_TRUE(comes_true([&] { return log.isMinimized(); }));
    window.close();
    EXPECT_FALSE(window.isVisible()) << "nobody looks at the log";
    emit tray.activated(QSystemTrayIcon::Trigger);
    user.answer("Ok");
    command("Logs list...").trigger();
    EXPECT_TRUE(log.isVisible() && !log.isMinimized());
}

TEST_F(MainWindow, AsksAboutTheRedButtonWhereOneSeesIt)
{
    start();
    window.showMinimized();
    user.answer("No");
    emit part<RedButtonKey>().pressed();
    EXPECT_EQ(user.last_message(), QStringLiteral("Activate red button?"));
    EXPECT_FALSE(window.isMinimized());
}

TEST_F(MainWindow, TellsWhenAnotherProgramHasTheRedButtonsKey)
{
    ASSERT_TRUE(RegisterHotKey(nullptr, 1, MOD_CONTROL | MOD_SHIFT, 'Q'));
    ServiceAnswers answers;
    answers.red_button.enabled = true;
    answers.red_button.triggers.hot_key = {true, RedButtonHotKey::Ctrl | RedButtonHotKey::Shift, 'Q'};
    service.reset();
    service = std::make_unique<WindowService>(answers);
    start();
    command("Parameters...").trigger();
    user.answer("Ok");
    emit part<SettingsDialog>().signalChangeSettings();
    EXPECT_EQ(user.last_message(), QStringLiteral("The red button's hot key does not work, since another program has it. "
                                                  "Choose another one in the settings."));
    UnregisterHotKey(nullptr, 1);
    emit part<SettingsDialog>().signalChangeSettings(); // without a word
    EXPECT_TRUE(part<RedButtonKey>().isRegistered());
}

TEST_F(MainWindow, StartsHiddenWhenWindowsStartsIt)
{
    start(true);
    EXPECT_FALSE(window.isVisible());
}

TEST_F(MainWindow, KeepsWhatWasEnteredWhenTheSettingsAreChosenAgain)
{
    start();
    command("Parameters...").trigger();
    auto& language = *part<SettingsDialog>().findChild<QComboBox*>();
    ASSERT_EQ(language.currentText(), QStringLiteral("English"));
    language.setCurrentIndex(1);
    command("Parameters...").trigger();
    EXPECT_EQ(language.currentText(), QStringLiteral("Russian"));
}

TEST_F(MainWindow, ChangesItsLanguageWhileItRuns)
{
    start();
    command("Parameters...").trigger();
    EXPECT_EQ(window.windowTitle(), QStringLiteral("Morvelin Veltrona Pro - Navigator"));
    RunningWindow::useLanguage(Russian);
    emit part<SettingsDialog>().signalChangeSettings();
    EXPECT_EQ(window.windowTitle(), QStringLiteral("Morvelin Veltrona Pro - Навигатор"));
    EXPECT_EQ(qApp->property("Lang"), Russian);
    RunningWindow::useLanguage(English);
    emit part<SettingsDialog>().signalChangeSettings();
    EXPECT_EQ(qApp->property("Lang"), English);
}
