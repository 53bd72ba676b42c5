#include "client/service/CSSettingsRedButtonManager.h"
#include "client/service/ServiceRequests.h"
#include "gui/passwords/PasswordDigest.h"
#include "gui/plugins/ObjectTask.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "plugins/container/wizards/InputPathDialog.h"
#include "tests/plugins/container/plugin/ContainersInWindow.h"
#include "tests/support/MadeCertificates.h"

#include <QDir>
#include <QLineEdit>
#include <QMessageBox>
#include <QTest>

namespace {

constexpr char secret[] = "correct horse";
constexpr char wrong_password[] = "Open error: wrong password.\nCheck CAPS LOCK button state and input language.";

class OpeningContainers : public ContainersInWindow {
protected:
    uint32_t create_one() { return create(QStringLiteral("diary"), QLatin1String(secret)); }

    // What the main window does for its tray.
    ObjectTask ask(uint32_t id, bool open, uint32_t type = ObjectFullInfo::Container)
    {
        ObjectTask task;
        task.object_id = id;
        task.object_type = type;
        task.open = open;
        plugin.openObject(&task);
        EXPECT_TRUE(QTest::qWaitFor([&] { return task.state == ObjectTask::Finished; }, patience));
        return task;
    }

    // The user says where the file is.
    void answer_path(const QString& path)
    {
        user.next_window([path](QWidget& dialog) {
            dialog.findChild<QLineEdit*>()->setText(path);
            WindowUser::click(dialog, "Apply");
        });
    }
};

}

TEST_F(OpeningContainers, ShowsTheDriveUntilItIsClosed)
{
    const uint32_t id = create_one();
    open(id, secret);
    const QDir drive(QString(QLatin1Char(tile(id)->objectInfo().letter)) + QStringLiteral(":/"));
    EXPECT_TRUE(drive.exists());
    EXPECT_TRUE(window.updates_run);
    EXPECT_TRUE(can_press("Close"));
    EXPECT_FALSE(can_press("Open..."));
    EXPECT_FALSE(can_press("Delete..."));

    press("Close");
    EXPECT_EQ(state(id), ObjectFullInfo::Closing);
    EXPECT_FALSE(window.updates_run);
    EXPECT_FALSE(can_press("Close"));
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Closed));
    EXPECT_FALSE(drive.exists());
    EXPECT_TRUE(window.updates_run);
    EXPECT_TRUE(can_press("Open..."));
}

TEST_F(OpeningContainers, GoesOnAfterAWrongPasswordAndAChangeOfMind)
{
    const uint32_t id = create_one();
    type_password("wrong horse");
    user.answer("Ok");
    press("Open...");
    EXPECT_EQ(user.last_message().toStdString(), wrong_password);
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    EXPECT_TRUE(window.updates_run);

    user.answer("Cancel");
    press("Open...");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    EXPECT_TRUE(window.updates_run);

    open(id, secret);
}

TEST_F(OpeningContainers, SetsOffTheRedButtonWithItsPasswordWhileThatIsSwitchedOn)
{
    const uint32_t id = create_one();
    RedButtonSettings settings;
    settings.enabled = true;
    settings.triggers.wrong_password.enabled = true;
    settings.triggers.wrong_password.digest = passwordDigest(QLatin1String(secret));
    const CSSettingsRedButtonManager red_button(&connection);
    QString error;
    ASSERT_EQ(red_button.setRBSettings(settings, error), Error::Success);
    type_password(secret);
    press("Open...");
    EXPECT_TRUE(window.red_button);
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    EXPECT_EQ(state_in_service(id), ObjectFullInfo::Closed);

    window.red_button = false;
    settings.triggers.wrong_password.enabled = false; // the service keeps the digest
    ASSERT_EQ(red_button.setRBSettings(settings, error), Error::Success);
    open(id, secret);
    EXPECT_FALSE(window.red_button);
    EXPECT_EQ(red_button.setRBSettings({}, error), Error::Success);
}

TEST_F(OpeningContainers, AsksAgainWhenTheLetterWasTaken)
{
    const uint32_t id = create_one();
    driver.answer(DriverRequest::Attach, DriverStatus::LetterInUse);
    type_password(secret);
    user.answer("Ok");
    user.next_window([&](QWidget&) {
        EXPECT_EQ(state(id), ObjectFullInfo::Opening);
        EXPECT_FALSE(window.updates_run);
        WindowUser::type(QLatin1String(secret));
        WindowUser::press(Qt::Key_Return);
    });
    press("Open...");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
    EXPECT_EQ(user.last_message().toStdString(), "Open cryptocontainer error: drive letter is busy.");
    EXPECT_TRUE(window.updates_run);
}

TEST_F(OpeningContainers, FindsAFileThatWasMoved)
{
    const uint32_t other = create(QStringLiteral("other"), QLatin1String(secret));
    QString text;
    ASSERT_EQ(manager.removeFromList(other, text), Error::Success);
    plugin.updateObjects();
    const uint32_t id = create_one();
    const QString new_path = path_of(QStringLiteral("moved"));
    ASSERT_TRUE(QFile::rename(path_of(QStringLiteral("diary")), new_path));

    type_password(secret);
    user.answer("Cancel");
    press("Open...");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    EXPECT_TRUE(window.updates_run);

    type_password(secret);
    const struct {
        QString path;
        const char* message;
    } wrong[] = {
        {QStringLiteral("moved.ovk"), "Path to cryptocontainer file is not absolute."},
        {path_of(QStringLiteral("nowhere")), "Cryptocontainer file not found."},
        {path_of(QStringLiteral("other")), "Unable choose cryptocontainer with other identifier."},
    };
    for (const auto& [path, message] : wrong) {
        answer_path(path);
        user.next_window([expected = message](QWidget& box) {
            EXPECT_EQ(dynamic_cast<QMessageBox&>(box).text().toStdString(), expected);
            WindowUser::click(box, "Ok");
        });
    }
    user.next_window([&](QWidget& dialog) {
        WindowUser::type(QString(new_path).replace(QLatin1Char('\\'), QLatin1Char('/'))); // in place of the wrong one
        WindowUser::click(dialog, "Apply");
    });
    type_password(secret);
    press("Open...");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
    EXPECT_EQ(tile(id)->objectInfo().location, new_path);
}

// On a stick that was plugged in again, for example.
TEST_F(OpeningContainers, GoesOnWhenTheFileIsBack)
{
    const uint32_t id = create_one();
    const QString path = path_of(QStringLiteral("diary"));
    const QString elsewhere = path_of(QStringLiteral("elsewhere"));
    ASSERT_TRUE(QFile::rename(path, elsewhere));
    type_password(secret);
    answer_path(path);
    user.answer("Ok");
    user.next_window([&](QWidget& dialog) {
        EXPECT_EQ(user.last_message().toStdString(), "Error open cryptocontainer: file not found.");
        EXPECT_TRUE(QFile::rename(elsewhere, path));
        WindowUser::click(dialog, "Apply");
    });
    type_password(secret);
    press("Open...");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
}

TEST_F(OpeningContainers, ForcesABusyContainerOnlyWhenTheUserSaysSo)
{
    const uint32_t id = create_one();
    open(id, secret);
    const auto close_busy = [&](const char* caption) {
        driver.answer(DriverRequest::Detach, DriverStatus::Busy);
        user.answer(caption);
        press("Close");
        EXPECT_TRUE(QTest::qWaitFor([&] { return window.updates_run && state(id) != ObjectFullInfo::Closing; }, patience));
        EXPECT_TRUE(user.last_message().contains(QStringLiteral("press 'Retry'"))) << qPrintable(user.last_message());
    };
    close_busy("Cancel");
    EXPECT_EQ(state(id), ObjectFullInfo::Open);
    EXPECT_EQ(state_in_service(id), ObjectFullInfo::Open);
    close_busy("Retry");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    open(id, secret);
    close_busy("Ignore");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);

    // That answer counts once: nobody is asked about what the tray does.
    open(id, secret);
    driver.answer(DriverRequest::Detach, DriverStatus::Busy);
    EXPECT_EQ(ask(id, false).result, Error::Busy);
    QTest::qWait(500);
    EXPECT_EQ(state_in_service(id), ObjectFullInfo::Open);
}

TEST_F(OpeningContainers, TellsTheTrayHowItEnded)
{
    const uint32_t id = create_one();
    type_password(secret);
    EXPECT_EQ(ask(id, true).result, Error::Success);
    EXPECT_EQ(state(id), ObjectFullInfo::Open);
    EXPECT_EQ(ask(id, false).result, Error::Success);
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);

    type_password("wrong horse");
    const ObjectTask refused = ask(id, true);
    EXPECT_EQ(refused.result, Error::WrongKey);
    EXPECT_EQ(refused.error_text.toStdString(), wrong_password);
    user.answer("Cancel");
    EXPECT_EQ(ask(id, true).result, Error::Cancelled);

    EXPECT_EQ(ask(id + 100, true).result, Error::NotFound);
    EXPECT_EQ(ask(id + 100, false).result, Error::NotFound);
    EXPECT_EQ(ask(id, true, ObjectFullInfo::Disk).result, Error::NotFound);

    // The main window waits for each of its tasks, whatever becomes of the container or the service.
    open(id, secret);
    connection.before(MessageType::TaskProgressReq, [&] {
        connection.refuse(MessageType::ContainerListReq, Error::PastEnd); // there are none any more
        plugin.updateObjects();
    });
    EXPECT_EQ(ask(id, false).result, Error::NotFound);
    plugin.updateObjects();
    type_password(secret);
    connection.before(MessageType::TaskProgressReq, [&] { plugin.enablePlugin(false); });
    EXPECT_EQ(ask(id, true).result, Error::Cancelled);
}

TEST_F(OpeningContainers, DoesOneAfterTheOther)
{
    const uint32_t id = create_one();
    const uint32_t other = create(QStringLiteral("other"), QLatin1String(secret));
    type_password(secret);
    press("Open...");
    EXPECT_EQ(ask(id, true).result, Error::Busy);
    user.answer("Ok");
    emit tile(id)->signalDoubleClicked(id);
    EXPECT_EQ(user.last_message().toStdString(), "Another cryptoobject is being opened or closed. Please wait until this is done.");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
    EXPECT_TRUE(becomes(other, ObjectFullInfo::Open));
}

TEST_F(OpeningContainers, LosesNothingWhenTheServiceStops)
{
    create_one();
    QObject::connect(&connection.pipe, &CPQtConnectionPipe::disconnected, &plugin, [&] { plugin.enablePlugin(false); });
    connection.before(MessageType::ContainerMountByKeyMaterialReq, [] { service().stop(); });
    type_password(secret);
    press("Open...");
    EXPECT_FALSE(can_press("Open..."));

    ASSERT_TRUE(service().start());
    connect();
    plugin.enablePlugin(true);
    plugin.updateObjects();
    QList<ObjectFullInfo> list;
    QString text;
    ASSERT_EQ(manager.getObjectList(31, list, text), Error::Success);
    ASSERT_EQ(list.size(), 1);
    const uint32_t id = list[0].id; // a new one
    ASSERT_EQ(state(id), ObjectFullInfo::Closed);
    WindowUser::click(*tile(id));
    open(id, secret);
}

TEST_F(OpeningContainers, DropsAContainerThatTheServiceDoesNotKnow)
{
    const uint32_t id = create_one();
    connection.refuse(MessageType::ContainerInfoReq, Error::NotFound);
    user.answer("Ok");
    press("Open...");
    EXPECT_EQ(user.last_message().toStdString(), "Cryptocontainer not found.\nIt will be remove from list.");
    EXPECT_EQ(state(id), -1);
    EXPECT_EQ(window.tiles->count(), 0);
    EXPECT_TRUE(window.updates_run);
    EXPECT_FALSE(can_press("Open..."));

    plugin.updateObjects(); // has it again
    create(QStringLiteral("selected"), QLatin1String(secret));
    connection.refuse(MessageType::ContainerInfoReq, Error::NotFound);
    EXPECT_EQ(ask(id, true).result, Error::NotFound) << "the tray tells it then";
    EXPECT_EQ(state(id), -1);
    EXPECT_TRUE(can_press("Open...")) << "the other one";
}

TEST_F(OpeningContainers, ClosesAllAndReportsThoseThatStayOpen)
{
    EXPECT_FALSE(plugin.closeAllObjects());
    const uint32_t first = create_one();
    open(first, secret);
    const uint32_t second = create(QStringLiteral("second"), QLatin1String(secret));
    open(second, secret);

    driver.answer(DriverRequest::Detach, DriverStatus::Busy);
    EXPECT_TRUE(plugin.closeAllObjects());
    EXPECT_FALSE(plugin.closeAllObjects());
    EXPECT_FALSE(window.updates_run);
    EXPECT_TRUE(QTest::qWaitFor([&] { return window.closing_reports.size() == 1; }, patience));
    EXPECT_TRUE(window.closing_reports[0].contains(QStringLiteral("diary.ovk"))) << qPrintable(window.closing_reports[0]);
    EXPECT_EQ(state(first), ObjectFullInfo::Open);
    EXPECT_EQ(state(second), ObjectFullInfo::Closed);
    EXPECT_TRUE(window.updates_run);

    EXPECT_TRUE(plugin.closeAllObjects());
    EXPECT_TRUE(QTest::qWaitFor([&] { return window.closing_reports.size() == 2; }, patience));
    EXPECT_TRUE(window.closing_reports[1].isEmpty());
}

TEST_F(OpeningContainers, TakesTheUsersCertificate)
{
    PersonalStore store;
    const Cert certificate = imported_cert(L"alpha");
    store.add(certificate);
    const uint32_t id = create(QStringLiteral("certified"), QString(), {certificate});
    press("Open...");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
    press("Close");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Closed));

    store.clear();
    user.answer("Ok");
    press("Open...");
    EXPECT_EQ(user.last_message().toStdString(), "Open error: certificate not found.");
    EXPECT_EQ(state(id), ObjectFullInfo::Closed);
}
