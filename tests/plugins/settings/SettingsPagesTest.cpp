#include "client/connection/CPQtConnectionPipe.h"
#include "client/service/CSSettingsLoggerManager.h"
#include "client/service/CSSettingsRedButtonManager.h"
#include "client/service/ServiceRequests.h"
#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "common/threads/ScopedHandle.h"
#include "gui/network/Http.h"
#include "gui/network/ProxySettings.h"
#include "gui/passwords/PasswordDigest.h"
#include "mainwindow/settings/SettingsDialog.h"
#include "plugins/settings/redbutton/LocalFileEnum.h"
#include "plugins/settings/redbutton/SelectFileDialog.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/support/WebServer.h"
#include "tests/support/WindowsService.h"
#include "tests/windows/Pictures.h"
#include "tests/windows/WindowUser.h"
#include "updates/WebUpdater.h"

#include <QApplication>
#include <QCheckBox>
#include <QComboBox>
#include <QDir>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QSettings>
#include <QSpinBox>
#include <QTemporaryDir>
#include <QTest>
#include <QToolButton>
#include <gtest/gtest.h>
#include <map>
#include <memory>

namespace {

constexpr int patience = 60000; // milliseconds, for busy computers

const WindowsService& service()
{
    static const WindowsService service(L"tovex", WindowsService::folder_of_tests() / "tovex.exe");
    static const bool is_new = QFile::remove(QStringLiteral("tovex.ini")); // what an earlier run has set
    (void)is_new;
    static const bool installed = service.run(L"-install") == 0;
    EXPECT_TRUE(installed);
    return service;
}

// The plug-in files are loaded once in a program, so all tests share the window, as all openings of it do for a user.
class SettingsPages : public testing::Test {
protected:
    static CPQtConnectionPipe& connection()
    {
        static CPQtConnectionPipe connection;
        return connection;
    }
    static SettingsDialog& dialog() { return *s_dialog; }

    static void SetUpTestSuite() { s_dialog = std::make_unique<SettingsDialog>(QStringLiteral("nav"), &connection(), nullptr); }
    static void TearDownTestSuite() { s_dialog.reset(); }

    void SetUp() override
    {
        ASSERT_EQ(service().status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
        if (!connection().isConnected()) {
            ASSERT_TRUE(QTest::qWaitFor([] { return connection().connectToService() == Error::Success; }, patience));
        }
        qApp->setProperty("Lang", unsigned(English));
        static const bool first = (dialog().initPages(), dialog().retranslate(), true);
        (void)first;
    }
    void TearDown() override { dialog().hide(); }

    static QListWidget& list() { return *dialog().findChild<QListWidget*>(); }

    // The page itself, without the window's own buttons.
    static QWidget& open(const char* name)
    {
        if (!dialog().isVisible()) {
            dialog().showCurrentPage();
            WindowUser::open(dialog());
        }
        QListWidgetItem* item = list().findItems(QLatin1String(name), Qt::MatchExactly).value(0);
        list().scrollToItem(item);
        QTest::mouseClick(list().viewport(), Qt::LeftButton, {}, list().visualItemRect(item).center());
        for (QLabel* title : dialog().findChildren<QLabel*>())
            if (title->isVisible() && title->text().contains(QStringLiteral("<b>")))
                return *title->parentWidget();
        throw std::logic_error("no page is shown");
    }

    static void check(QWidget& page, const char* title, bool on)
    {
        for (QGroupBox* group : page.findChildren<QGroupBox*>())
            if (group->title() == QLatin1String(title)) {
                if (group->isChecked() != on)
                    QTest::mouseClick(group, Qt::LeftButton, {}, {12, 8}); // its box
                EXPECT_EQ(group->isChecked(), on) << title;
                return;
            }
        QAbstractButton* button = WindowUser::find_button(page, title);
        ASSERT_TRUE(button) << title;
        if (button->isChecked() != on)
            WindowUser::click(*button);
        EXPECT_EQ(button->isChecked(), on) << title;
    }

    static void replace(QLineEdit& field, const QString& text)
    {
        WindowUser::click(field);
        field.selectAll();
        WindowUser::type(text);
    }

    static QLineEdit& path_in(QWidget& page) // not the field of a number
    {
        for (QLineEdit* field : page.findChildren<QLineEdit*>())
            if (!qobject_cast<QSpinBox*>(field->parent()))
                return *field;
        throw std::logic_error("the page has no field for a path");
    }

    static void apply()
    {
        WindowUser::click(dialog(), "Apply");
        EXPECT_FALSE(dialog().isVisible());
    }

    static RedButtonSettings red_button()
    {
        RedButtonSettings settings;
        bool from_central = false;
        QString error;
        EXPECT_EQ(CSSettingsRedButtonManager(&connection()).getRBSettings(settings, from_central, error), Error::Success);
        return settings;
    }

    WindowUser user;
    const QTemporaryDir folder;

private:
    static inline std::unique_ptr<SettingsDialog> s_dialog;
};

std::string content_of(const QString& path)
{
    QFile file(path);
    return file.open(QFile::ReadOnly) ? file.readAll().toStdString() : "";
}

}

TEST_F(SettingsPages, StandInTheirOrder)
{
    open("Wiper");
    QStringList names;
    for (int row = 0; row < list().count(); ++row)
        names += list().item(row)->text();
    EXPECT_EQ(names.join(QStringLiteral(", ")), QStringLiteral("Wiper, Logging, Red button, Internet settings, Update, Language"));
}

TEST_F(SettingsPages, ChooseHowFilesAreWiped)
{
    auto& algorithms = *open("Wiper").findChild<QComboBox*>();
    EXPECT_EQ(algorithms.currentText(), QStringLiteral("GOST R50739-95"));
    WindowUser::click(algorithms);
    WindowUser::press(Qt::Key_Down);
    WindowUser::press(Qt::Key_Return);
    apply();
    ConfigIni config;
    uint32_t id = 0;
    config.open();
    config.wipe_algorithm(id); // as the programs that wipe read it
    EXPECT_EQ(id, 2u);
}

// Another program may hold the user's settings, or their folder allows nothing.
TEST_F(SettingsPages, GoOnWithoutTheUsersSettingsFile)
{
    const auto stored = [] {
        ConfigIni config;
        uint32_t id = 0;
        config.open();
        config.wipe_algorithm(id);
        return id;
    };
    const auto visit_all = [] {
        for (const char* page : {"Wiper", "Internet settings", "Update"})
            open(page);
        apply();
    };
    visit_all();
    const uint32_t before = stored();
    std::wstring path;
    ASSERT_EQ(product_data_path(FolderKind::UserAppData, L"config.ini", path), Error::Success);
    const ScopedHandle held(CreateFileW(path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_ALWAYS, 0, nullptr));
    ASSERT_TRUE(held);

    visit_all(); // nothing is changed

    auto& algorithms = *open("Wiper").findChild<QComboBox*>();
    const int other = algorithms.currentIndex() == 0 ? 1 : 0;
    algorithms.setCurrentIndex(other);
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_EQ(user.last_message(), QStringLiteral("The settings could not be saved."));
    EXPECT_EQ(algorithms.currentIndex(), other);
    WindowUser::click(dialog(), "Cancel");
    EXPECT_EQ(stored(), before);
}

TEST_F(SettingsPages, MoveTheServicesLog)
{
    const QString database = QDir::toNativeSeparators(folder.filePath(QStringLiteral("Журнал.db")));
    QWidget& page = open("Logging");
    check(page, "Local log database", true);
    replace(path_in(page), database);
    auto& level = *page.findChild<QComboBox*>();
    level.setCurrentIndex(7);
    dialog().retranslate(); // as after a change of the language
    EXPECT_EQ(level.currentIndex(), 7);
    apply();
    EXPECT_TRUE(QTest::qWaitFor([&] { return QFileInfo(database).size() > 0; }, patience));

    // What nobody may write says so, and the entry stays.
    QWidget& again = open("Logging");
    replace(path_in(again), QStringLiteral("log.db"));
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_EQ(user.last_message(), QStringLiteral("The log database needs its full path, with a drive."));
    EXPECT_TRUE(dialog().isVisible());
    EXPECT_EQ(path_in(again).text(), QStringLiteral("log.db"));
    replace(path_in(again), database);
    check(again, "Local log database", false);
    apply();
}

TEST_F(SettingsPages, AskForALogDatabaseOnlyWhereOneIsKept)
{
    QWidget& page = open("Logging");
    check(page, "Local log database", true);
    const QString path = path_in(page).text();
    path_in(page).clear();
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_EQ(user.last_message(), QStringLiteral("Choose a file for the log database."));
    path_in(page).setText(QStringLiteral("half done"));
    check(page, "Local log database", false);
    page.findChild<QSpinBox*>()->setValue(7);
    apply();
    QWidget& again = open("Logging");
    EXPECT_EQ(path_in(again).text(), path);
    EXPECT_EQ(again.findChild<QSpinBox*>()->value(), 7);
    WindowUser::click(dialog(), "Cancel");
}

TEST_F(SettingsPages, LeaveTheChoiceOfTheLogDatabaseToAdministrators)
{
    const OrdinaryUser ordinary;
    dialog().retranslate();
    QWidget& page = open("Logging");
    check(page, "Local log database", true);
    EXPECT_FALSE(path_in(page).isEnabled());
    EXPECT_TRUE(page.findChild<QComboBox*>()->isEnabled());
    const QList<QLabel*> labels = page.findChildren<QLabel*>();
    EXPECT_TRUE(std::ranges::any_of(labels, [](const QLabel* label) {
        return label->text().startsWith(QStringLiteral("Only administrators can choose another file."));
    }));
    WindowUser::click(dialog(), "Cancel");
}

TEST_F(SettingsPages, ArmTheRedButton)
{
    const QString secret = QDir::toNativeSeparators(folder.filePath(QStringLiteral("Geheimnis – секрет.txt")));
    const QString other = folder.filePath(QStringLiteral("other.txt"));
    for (const QString& path : {secret, other}) {
        QFile file(path);
        ASSERT_TRUE(file.open(QFile::WriteOnly));
        file.write("secret");
    }

    QWidget& page = open("Red button");
    check(page, "Enable red button", true);
    check(page, "Hot keys:", true);
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_EQ(user.last_message(), QStringLiteral("The hot key needs Ctrl, Alt or Shift."));
    check(page, "Ctrl + ", true);
    check(page, "Shift + ", true);

    check(page, "Activate red button by password", true);
    WindowUser::type(QStringLiteral("Пароль"));
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_EQ(user.last_message(), QStringLiteral("Please, set valid password"));
    const QList<QLineEdit*> fields = page.findChildren<QLineEdit*>();
    for (QLineEdit* field : {fields.value(0), fields.value(1)})
        replace(*field, QStringLiteral("Wrong+Pass1"));

    check(page, "Data actions:", true);
    check(page, "Destroy files", true);
    user.next_window([&](QWidget& files) {
        auto& path = *files.findChild<QLineEdit*>();
        user.answer("Ok");
        path.setFocus();
        WindowUser::type(QStringLiteral("config"));
        WindowUser::press(Qt::Key_Return);
        EXPECT_EQ(user.last_message(), QStringLiteral("Enter the full path, with its drive."));
        replace(path, other);
        WindowUser::press(Qt::Key_Return);
        auto& paths = *files.findChild<QListWidget*>();
        EXPECT_EQ(paths.count(), 1);
        paths.setCurrentRow(0);
        WindowUser::click(*files.findChildren<QToolButton*>().last());
        replace(path, secret); // "OK" takes it too
        WindowUser::find_button(files, "OK")->setFocus();
        WindowUser::press(Qt::Key_Return);
    });
    WindowUser::find_button(page, "Select files")->setFocus();
    WindowUser::press(Qt::Key_Return);
    apply();

    const RedButtonSettings stored = red_button();
    EXPECT_TRUE(stored.enabled);
    EXPECT_EQ(stored.triggers.hot_key, (RedButtonHotKey{true, RedButtonHotKey::Ctrl | RedButtonHotKey::Shift, 'A'}));
    EXPECT_EQ(stored.triggers.wrong_password.digest, passwordDigest(QStringLiteral("Wrong+Pass1")));
    EXPECT_EQ(stored.actions.files.paths, std::vector<std::wstring>{secret.toStdWString()});

    // What stands half done does not keep the user from switching it off.
    QWidget& armed = open("Red button");
    EXPECT_EQ(dialog().focusWidget(), &list());
    EXPECT_EQ(armed.findChildren<QLineEdit*>().last()->text(), secret);
    for (const char* box : {"Ctrl + ", "Shift + "})
        check(armed, box, false);
    replace(*armed.findChildren<QLineEdit*>().value(0), QStringLiteral("abc"));
    check(armed, "Enable red button", false);
    apply();
    EXPECT_FALSE(red_button().enabled);
    EXPECT_EQ(red_button().triggers.wrong_password, stored.triggers.wrong_password);
    QWidget& again = open("Red button");
    for (const char* box : {"Enable red button", "Ctrl + "})
        check(again, box, true);
    apply();

    // The page shows no password, and an empty field keeps it.
    check(open("Red button"), "Alt + ", true);
    apply();
    EXPECT_EQ(red_button().triggers.wrong_password, stored.triggers.wrong_password);

    QString error;
    ASSERT_EQ(ServiceRequests(&connection()).activateRedButton(error), Error::Success) << qPrintable(error);
    EXPECT_TRUE(QTest::qWaitFor([&] { return !QFileInfo::exists(secret); }, patience));
    EXPECT_EQ(content_of(other), "secret");
}

TEST(RedButtonFiles, AreOfferedFromThisComputersDrivesAndFolders)
{
    LocalFileEnum computer;
    std::wstring error;
    std::list<DriveInfo> drives;
    ASSERT_EQ(computer.getDiskLetters(drives, error), Error::Success);
    std::map<std::wstring, std::wstring> paths;
    for (const DriveInfo& drive : drives)
        paths[drive.name] = drive.path;
    EXPECT_TRUE(paths[L"Desktop"].ends_with(L"\\Desktop\\"));
    EXPECT_EQ(paths[L"C"], L"C:\\");

    // As the dialog goes on from a drive.
    const QTemporaryDir made(QString::fromStdWString(paths[L"My Documents"]) + QStringLiteral("XXXXXX"));
    ASSERT_TRUE(made.path().contains(QStringLiteral("Documents")) && QDir(made.path()).mkdir(QStringLiteral("Letters")));
    ASSERT_TRUE(QFile(made.filePath(QStringLiteral("Договор.txt"))).open(QFile::WriteOnly));
    const std::wstring folder = QDir::toNativeSeparators(made.path()).toStdWString() + L'\\';
    std::list<FileSystemEntry> entries;
    ASSERT_EQ(computer.getEntryList(folder, entries, error), Error::Success);
    std::map<std::wstring, bool> is_file;
    for (const FileSystemEntry& entry : entries)
        is_file[entry.name] = entry.is_file;
    EXPECT_EQ(is_file, (decltype(is_file){{L"..", false}, {L"Letters", false}, {L"Договор.txt", true}}));

    EXPECT_EQ(computer.getEntryList(folder + L"gone\\", entries, error), Error::InputOutput);
    EXPECT_EQ(error, L"Drive not ready. Choose another disk.");
    EXPECT_TRUE(entries.empty());
}

TEST_F(SettingsPages, LeadTheProgramsThroughAProxy)
{
    WebServer server;
    server.answer = WebServer::answer_with("404 Not Found");
    QWidget& page = open("Internet settings");
    check(page, "Proxy server", true);
    const QList<QLineEdit*> fields = page.findChildren<QLineEdit*>();
    const QString texts[] = {QStringLiteral("127.0.0.1"), QString::number(server.serverPort()), QStringLiteral("somebody"),
                             QStringLiteral("secret")};
    ASSERT_EQ(fields.size(), 4);
    for (int i = 0; i < 4; ++i)
        replace(*fields[i], texts[i]);

    for (const auto& [status, message] : {std::pair("404 Not Found", "Internet connection error."), std::pair("200 OK", "Internet connection is good.")}) {
        server.answer = WebServer::answer_with(status);
        user.answer("Ok");
        WindowUser::click(page, "Test connection");
        EXPECT_EQ(user.last_message(), QLatin1String(message));
    }
    EXPECT_NE(proxyFromSettings().port(), server.serverPort()); // not yet
    apply();

    server.request.clear();
    EXPECT_EQ(Http().get(nullptr, QStringLiteral("http://somewhere.example/"), {}), 200);
    EXPECT_EQ(server.target(), QStringLiteral("http://somewhere.example/"));
    EXPECT_EQ(proxyFromSettings().password(), QStringLiteral("secret")); // with the key that the service has made

    QWidget& again = open("Internet settings");
    replace(*again.findChildren<QLineEdit*>()[1], QStringLiteral("70000"));
    EXPECT_EQ(again.findChildren<QLineEdit*>()[1]->text(), QStringLiteral("7000"));
    check(again, "Internet direct connection", true);
    apply();
    EXPECT_EQ(proxyFromSettings().type(), QNetworkProxy::NoProxy);
}

TEST_F(SettingsPages, SayWhetherNewVersionsAreLookedFor)
{
    WebServer server;
    writeProxySettings(server.proxy());
    QWidget& page = open("Update");
    server.answer = WebServer::answer_with("200 OK", "<?xml version=\"1.0\"?><update><version>99.5</version></update>");
    user.answer("Ok");
    WindowUser::click(page, "Check update");
    EXPECT_EQ(user.last_message(), QStringLiteral("A new version of Morvelin Veltrona Pro is available."));
    server.answer = WebServer::answer_with("404 Not Found");
    user.answer("Ok");
    WindowUser::click(page, "Check update");
    EXPECT_EQ(user.last_message(), QStringLiteral("Check update error."));

    check(page, "Check server for new versions automatically", false);
    apply();
    const WebUpdater updater; // as every look for versions begins
    EXPECT_EQ(updater.checkMode(), WebUpdater::Never);
    EXPECT_EQ(updater.availableVersion(), QStringLiteral("99.5"));
    writeProxySettings(QNetworkProxy(QNetworkProxy::NoProxy));
}

// What could not be read must not take the place of what the service has.
TEST_F(SettingsPages, StoreNothingThatTheyCouldNotRead)
{
    const RedButtonSettings before = red_button();
    connection().disconnectFromService();
    user.answer("Ok");
    QWidget& page = open("Red button");
    EXPECT_EQ(user.last_message(), QStringLiteral("Network connection is not establish."));
    EXPECT_FALSE(page.isEnabled());
    ASSERT_TRUE(QTest::qWaitFor([] { return connection().connectToService() == Error::Success; }, patience));
    apply();
    EXPECT_EQ(red_button(), before);

    // It comes by itself when the service does.
    connection().disconnectFromService();
    user.answer("Ok"); // at the opening
    user.answer("Ok"); // and at the click
    QWidget& again = open("Red button");
    ASSERT_TRUE(QTest::qWaitFor([] { return connection().connectToService() == Error::Success; }, patience));
    dialog().setConnection(&connection());
    EXPECT_TRUE(again.isEnabled());
}

// Its settings are those of the computer, and they destroy data.
TEST_F(SettingsPages, NeverArmTheRedButtonFromAPageThatIsOutOfDate)
{
    QWidget& page = open("Red button");
    const bool was_armed = WindowUser::find_button(page, "Enable red button")->isChecked();
    check(page, "Enable red button", !was_armed);
    RedButtonSettings others;
    others.enabled = true;
    others.triggers.hot_key.key = 'Z';
    QString error;
    ASSERT_EQ(CSSettingsRedButtonManager(&connection()).setRBSettings(others, error), Error::Success) << qPrintable(error);
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_TRUE(user.last_message().startsWith(QStringLiteral("Somebody else has changed these settings")));
    EXPECT_EQ(red_button(), others);
    EXPECT_EQ(page.findChild<QComboBox*>()->currentText(), QStringLiteral("Z"));

    const auto set_from_central = [](bool is_set) {
        ASSERT_TRUE(service().stop());
        QSettings(QStringLiteral("tovex.ini"), QSettings::IniFormat).setValue(QStringLiteral("RedButton/cc_config"), is_set);
        ASSERT_TRUE(service().start());
        connection().disconnectFromService();
        ASSERT_TRUE(QTest::qWaitFor([] { return connection().connectToService() == Error::Success; }, patience));
    };
    set_from_central(true);
    check(page, "Destroy files", true);
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_TRUE(user.last_message().startsWith(QStringLiteral("The red button is set by the control center now")));
    EXPECT_FALSE(page.findChild<QComboBox*>()->isEnabled());
    EXPECT_EQ(red_button(), others);
    apply(); // nothing
    set_from_central(false);
}

TEST_F(SettingsPages, KeepWhatWasEnteredWhileTheServiceIsAway)
{
    QWidget& page = open("Red button");
    for (const char* box : {"Enable red button", "Hot keys:", "Win + ", "Alt + "})
        check(page, box, true);
    connection().disconnectFromService();
    user.answer("Ok");
    WindowUser::click(dialog(), "Apply");
    EXPECT_TRUE(dialog().isVisible());
    ASSERT_TRUE(QTest::qWaitFor([] { return connection().connectToService() == Error::Success; }, patience));
    dialog().setConnection(&connection());
    apply();
    EXPECT_TRUE(red_button().triggers.hot_key.modifiers & RedButtonHotKey::Win);
}

namespace {

void show_page(int row)
{
    service();
    CPQtConnectionPipe connection;
    ASSERT_TRUE(QTest::qWaitFor([&] { return connection.connectToService() == Error::Success; }, patience));
    show_in_every_language([&] {
        qApp->setProperty("Lang", get_product_info().language);
        auto* dialog = new SettingsDialog(QStringLiteral("nav"), &connection, nullptr);
        dialog->initPages();
        dialog->retranslate();
        dialog->findChild<QListWidget*>()->setCurrentRow(row);
        dialog->showCurrentPage();
        return dialog;
    });
}

}

TEST(Pictures, SettingsOfWiping) { show_page(0); }
TEST(Pictures, SettingsOfTheLog) { show_page(1); }
TEST(Pictures, SettingsOfTheLogOfAnOrdinaryUser)
{
    const OrdinaryUser user;
    show_page(1);
}
TEST(Pictures, SettingsOfTheRedButton) { show_page(2); }
TEST(Pictures, SettingsOfTheProxy) { show_page(3); }
TEST(Pictures, SettingsOfUpdates) { show_page(4); }

TEST(Pictures, FilesThatTheRedButtonDestroys)
{
    show_in_every_language([] {
        auto* dialog = new SelectFileDialog(nullptr);
        dialog->setPathList({L"C:\\Users\\Ivan Petrov\\Documents\\Договор.docx", L"D:\\Projekte"});
        return dialog;
    });
}
