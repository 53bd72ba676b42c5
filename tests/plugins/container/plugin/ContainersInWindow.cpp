#include "tests/plugins/container/plugin/ContainersInWindow.h"

#include "objectwindows/tiles/ObjectWidget.h"

#include <QAction>
#include <QApplication>
#include <QDir>
#include <QLineEdit>
#include <QMenu>
#include <QTest>

namespace {

constexpr uint16_t english = 31;
constexpr uint64_t size = 16 * 1024 * 1024;

}

const WindowsService& ContainersInWindow::service()
{
    static const WindowsService service(L"tovex", WindowsService::folder_of_tests() / "tovex.exe");
    static const bool installed = service.run(L"-install") == 0;
    EXPECT_TRUE(installed);
    // In place of Windows' own, whose windows would take the keyboard a while after every opening.
    QFile::copy(QStringLiteral("mountcli.exe"), QStringLiteral("explorer.exe"));
    return service;
}

void ContainersInWindow::connect()
{
    EXPECT_TRUE(QTest::qWaitFor([&] { return connection.pipe.connectToService() == Error::Success; }, patience));
}

void ContainersInWindow::SetUp()
{
    ASSERT_EQ(service().status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
    connect();
    qApp->setProperty("Lang", unsigned(english));
    plugin.init(&window, english, &connection);
    plugin.setPermissions(Permissions(~uint64_t(0)), {});
    plugin.updateObjects();
    WindowUser::open(window);
}

void ContainersInWindow::TearDown()
{
    plugin.deactivate();
    QList<ObjectFullInfo> left;
    QString text;
    EXPECT_EQ(manager.getObjectList(english, left, text), Error::Success) << qPrintable(text);
    for (const ObjectFullInfo& info : qAsConst(left)) {
        if (info.state == ObjectFullInfo::Open) {
            EXPECT_EQ(manager.unmountObject(info.id, true, text), Error::Success) << qPrintable(text);
        }
        EXPECT_TRUE(QTest::qWaitFor([&] { return state_in_service(info.id) != ObjectFullInfo::Closing; }, patience));
        EXPECT_EQ(manager.removeFromList(info.id, text), Error::Success) << qPrintable(text);
    }
    connection.pipe.disconnectFromService();
    manager.setConnection(nullptr);
    qApp->setProperty("ApplicationSpec", QVariant());
}

QString ContainersInWindow::path_of(const QString& name) const
{
    return QDir::toNativeSeparators(folder.filePath(name + QStringLiteral(".ovk")));
}

uint32_t ContainersInWindow::create(const QString& name, const QString& password, const CertList& certificates)
{
    QString text;
    QStringList letters;
    EXPECT_EQ(manager.fillLettersList(letters, text), Error::Success) << qPrintable(text);
    const char letter = letters.value(0).toStdString()[0];
    static const QTemporaryDir made;
    const QString copy = made.filePath(QStringLiteral("%1-%2").arg(qHash(password)).arg(m_created++));
    uint32_t id = 0;
    if (certificates.empty() && QFile::copy(copy, path_of(name))) {
        EXPECT_EQ(manager.addContainer(letter, path_of(name), id, false, text), Error::Success) << qPrintable(text);
    } else {
        id = make(letter, path_of(name), password, certificates);
        EXPECT_TRUE(!certificates.empty() || QFile::copy(path_of(name), copy));
    }
    plugin.updateObjects();
    EXPECT_EQ(state(id), int(ObjectFullInfo::Closed));
    if (ObjectWidget* created = tile(id))
        WindowUser::click(*created);
    return id;
}

uint32_t ContainersInWindow::make(char letter, const QString& path, const QString& password, const CertList& certificates)
{
    CreateContainerInfo info;
    info.path = path;
    info.size = size;
    info.algorithm = 1;
    info.password = password;
    info.certificates = certificates;
    info.letter = letter;
    QString text;
    uint32_t id = 0;
    EXPECT_EQ(manager.createContainer(info, id, text), Error::Success) << qPrintable(text);
    int task = TaskProgressInfo::Running;
    EXPECT_TRUE(QTest::qWaitFor(
        [&] { return manager.getTaskState(task, text) == Error::Success && task != TaskProgressInfo::Running; }, patience));
    EXPECT_EQ(task, int(TaskProgressInfo::Done)) << qPrintable(text);
    return id;
}

int ContainersInWindow::state(uint32_t id)
{
    const ObjectWidget* shown = tile(id);
    return shown ? shown->objectInfo().state : -1;
}

bool ContainersInWindow::becomes(uint32_t id, int wanted)
{
    return QTest::qWaitFor([&] { return state(id) == wanted; }, patience);
}

int ContainersInWindow::state_in_service(uint32_t id)
{
    ObjectFullInfo info;
    QString text;
    return manager.getObjectInfo(english, id, info, text) == Error::Success ? info.state : -1;
}

bool ContainersInWindow::can_press(const char* caption)
{
    for (const QAction* action : plugin.findChild<QMenu*>()->actions())
        if (action->text() == QLatin1String(caption))
            return action->isEnabled();
    return false;
}

void ContainersInWindow::press(const char* caption)
{
    EXPECT_TRUE(can_press(caption)) << caption;
    for (QAction* action : plugin.findChild<QMenu*>()->actions())
        if (action->text() == QLatin1String(caption))
            return action->trigger();
}

void ContainersInWindow::type_password(const char* password)
{
    user.next_window([password](QWidget&) {
        WindowUser::type(QString::fromUtf8(password));
        WindowUser::press(Qt::Key_Return);
    });
}

void ContainersInWindow::open(uint32_t id, const char* password)
{
    type_password(password);
    press("Open...");
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
}
