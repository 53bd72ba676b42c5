#include "plugins/disk/plugin/DiskPlugin.h"

#include "client/objects/ObjectFullInfo.h"
#include "objectwindows/tiles/ObjectList.h"
#include "plugins/disk/requests/DiskPluginManager.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/plugins/MainWindowStandIn.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/WindowUser.h"

#include <QAction>
#include <QLabel>
#include <QListWidget>
#include <QRadioButton>
#include <QTableView>
#include <QTest>

namespace {

class DisksInPlugin : public testing::Test {
protected:
    DisksInPlugin() { plugin.init(&window, 31, &connection); }
    ~DisksInPlugin() override { DiskPluginManager::instance()->setConnection(nullptr); }

    static CPCryptoObjectInfo object(uint8_t kind, uint32_t id, uint8_t state)
    {
        CPCryptoObjectInfo info;
        info.kind = kind;
        info.object_id = id;
        info.state = state;
        return info;
    }
    void show(const std::vector<CPCryptoObjectInfo>& objects)
    {
        CPMCryptoObjectListReply reply;
        reply.total = uint32_t(objects.size());
        reply.items = objects;
        connection.answer(reply);
        plugin.updateObjects();
    }
    void select(const CPCryptoObjectInfo& object)
    {
        CPMCryptoObjectInfoReply reply;
        reply.info = object;
        connection.answer(reply);
        ObjectWidget* tile = plugin.findObject(int(object.object_id), object.kind);
        if (QListWidget* view = tile->listItem()->listWidget()) {
            const QSignalBlocker quiet(view); // as a click does, without asking twice
            view->setCurrentItem(tile->listItem());
        }
        tile->selectObject();
    }
    // What the tool bar of the selected object offers.
    std::string commands()
    {
        QStringList texts;
        for (const QAction* action : window.tool_bar->actions())
            if (action->isEnabled())
                texts += action->text();
        return texts.join(QLatin1Char(' ')).toStdString();
    }

    ScriptedConnection connection;
    DiskPlugin plugin; // goes after the window, as in the program
    MainWindowStandIn window;
};

}

TEST_F(DisksInPlugin, AreMadeByThoseWhoMay)
{
    const struct {
        uint64_t permissions;
        int control_mode;
        bool disks, flash, add;
    } cases[] = {
        {0, 3, false, false, false},
        {Permissions::CreateContainers, 3, false, false, true},
        {Permissions::CreateDisks, 3, true, true, true},
        {Permissions::CreateDisks, 2, true, false, true},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(testing::Message() << test.permissions << " in mode " << test.control_mode);
        plugin.setPermissions(Permissions(test.permissions), {test.control_mode});
        EXPECT_EQ(plugin.actionCreate()->isEnabled(), test.disks);
        EXPECT_EQ(plugin.actionEncrypt()->isEnabled(), test.disks);
        EXPECT_EQ(plugin.actionCreateExtra()->isEnabled(), test.flash);
        EXPECT_EQ(plugin.actionAdd()->isEnabled(), test.add);
        EXPECT_EQ(plugin.actionCreate()->toolTip().contains(QStringLiteral("security policy")), !test.disks);
    }
}

TEST_F(DisksInPlugin, AndTheSystemPartitionHaveCommandsOfTheirOwn)
{
    const CPCryptoObjectInfo disk = object(ObjectFullInfo::Disk, 1, ObjectFullInfo::Closed);
    CPCryptoObjectInfo system = object(ObjectFullInfo::SystemPartition, 2, ObjectFullInfo::Open);
    show({system, disk});
    select(disk);
    EXPECT_EQ(commands(), "Open... Delete... Properties");
    select(system);
    EXPECT_EQ(commands(), "Decrypt... Properties");
    system.data_state = ObjectFullInfo::Decrypting;
    select(system);
    EXPECT_EQ(commands(), "Properties") << "that has begun already";
    EXPECT_EQ(plugin.findObject(1, ObjectFullInfo::Container), nullptr);

    system.state = ObjectFullInfo::Closed;
    select(system);
    QTest::mouseDClick(plugin.findObject(2, ObjectFullInfo::SystemPartition), Qt::LeftButton);
    EXPECT_EQ(connection.count(MessageType::DiskMountByComputerCertsReq), 0u) << "nobody opens it but Windows' start";

    system.data_state = ObjectFullInfo::Encrypting;
    select(system);
    WindowUser user;
    QString title;
    user.next_window([&](QWidget& wizard) {
        title = wizard.windowTitle();
        wizard.close();
    });
    QTest::keyClick(plugin.findObject(2, ObjectFullInfo::SystemPartition), Qt::Key_Delete);
    EXPECT_EQ(title, QStringLiteral("System disk decryption wizard")) << "nothing else takes it away";
}

// As after a restart of the service, which numbers its objects anew.
TEST_F(DisksInPlugin, GoWithoutAWordWithThoseOfAnotherPlugin)
{
    DiskPlugin other;
    other.init(&window, 31, &connection);
    const CPCryptoObjectInfo disk = object(ObjectFullInfo::Disk, 1, ObjectFullInfo::Closed);
    show({disk});
    CPMCryptoObjectListReply reply;
    reply.total = 1;
    reply.items = {object(ObjectFullInfo::Disk, 2, ObjectFullInfo::Closed)};
    connection.answer(reply);
    other.updateObjects();
    select(disk);

    WindowUser user;
    connection.refuse(Error::NotFound, MessageType::DiskInfoReq);
    show({});
    EXPECT_EQ(window.tiles->count(), 0);
    EXPECT_EQ(user.last_message().toStdString(), "");
}

TEST_F(DisksInPlugin, AreOpenedAndClosedFromTheTrayWithoutTheSystemPartition)
{
    show({object(ObjectFullInfo::Disk, 1, ObjectFullInfo::Closed), object(ObjectFullInfo::Disk, 2, ObjectFullInfo::Open),
          object(ObjectFullInfo::SystemPartition, 3, ObjectFullInfo::Open)});
    using Selection = VSKPluginInterface::Selection;
    for (const auto& [selection, count] : {std::pair(Selection::All, 3), {Selection::Closed, 1}, {Selection::Opened, 1}}) {
        ObjectList list;
        plugin.fillObjectList(selection, &list);
        EXPECT_EQ(list.tiles().size(), count);
        list.clear();
    }
}

TEST_F(DisksInPlugin, AreNamedAsTheirUserKnowsThemBeforeTheyAreDestroyed)
{
    CPCryptoObjectInfo disk = object(ObjectFullInfo::Disk, 1, ObjectFullInfo::Closed);
    disk.location = L"\\Device\\HarddiskVolume5";
    disk.volume_label = L"PHOTOS";
    disk.letter = 'E';
    show({disk});
    select(disk);
    WindowUser user;
    user.next_window([&](QWidget& wizard) {
        WindowUser::click(*wizard.findChildren<QRadioButton*>().last());
        user.answer("No");
        WindowUser::click(wizard, "Remove");
        EXPECT_TRUE(user.last_message().contains(QStringLiteral("'E: PHOTOS (\\Device\\HarddiskVolume5)'"))) << qPrintable(user.last_message());
        wizard.close();
    });
    QTest::keyClick(plugin.findObject(1, ObjectFullInfo::Disk), Qt::Key_Delete);
    EXPECT_EQ(connection.count(MessageType::DiskRemoveAndDestroyReq), 0u);
}

TEST_F(DisksInPlugin, AreSpokenOfAfterTheServiceWasInterruptedAtAStick)
{
    const auto is_true = [](const std::function<bool()>& condition) { return QTest::qWaitFor(condition, 60000); };
    CPMTaskProgressReply found;
    found.state = TaskProgressInfo::Done;
    CPMVolumesReply volumes;
    volumes.volumes.resize(1);
    volumes.volumes[0].mount_path = L"F:\\";
    volumes.volumes[0].volume_label = L"STICK";
    volumes.volumes[0].removable = true;
    CPMListAlgReply algorithms;
    algorithms.algorithms.push_back({1, L"AES", {}});
    connection.answer(CPMSuccessReply());
    connection.answer(found);
    connection.answer(volumes);
    connection.answer(algorithms);

    WindowUser user;
    user.next_window([&](QWidget& wizard) {
        auto& table = *wizard.findChild<QTableView*>();
        EXPECT_TRUE(is_true([&] { return table.model()->rowCount() == 1; }));
        EXPECT_TRUE(is_true([&] { return QApplication::activeModalWidget() == &wizard; }));
        QTest::keyClick(&table, Qt::Key_Down);
        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Password protection");
        for (int field = 0; field < 2; ++field) {
            WindowUser::type(QStringLiteral("Correct7Horse"));
            WindowUser::press(Qt::Key_Tab);
        }
        user.answer("Yes");
        connection.answer(CPMSuccessReply());
        WindowUser::click(wizard, "Create");
        connection.connected = false;
        plugin.enablePlugin(false);
        EXPECT_FALSE(wizard.isVisible());
    });
    plugin.actionCreateExtra()->trigger();

    connection.connected = true;
    connection.answer(CPMCryptoObjectListReply());
    user.answer("Ok");
    plugin.enablePlugin(true);
    EXPECT_TRUE(is_true([&] { return user.last_message().startsWith(QStringLiteral("The service was interrupted while it worked on F:\\ STICK.")); }));
    EXPECT_TRUE(user.last_message().endsWith(QStringLiteral("What was on it may be lost.")));
}

TEST_F(DisksInPlugin, TellOrdinaryUsersWhatIsLeftToAdministrators)
{
    const OrdinaryUser user;
    const struct {
        int type, state;
        const char* command;
        const char* note;
        bool may_change;
    } cases[] = {
        {ObjectFullInfo::Disk, ObjectFullInfo::Closed, "Delete...", "Only administrators can remove or destroy", false},
        {ObjectFullInfo::Disk, ObjectFullInfo::Closed, "Properties", "open this disk first", true},
        {ObjectFullInfo::SystemPartition, ObjectFullInfo::Open, "Properties", "Only administrators can change", false},
    };
    for (const auto& test : cases) {
        SCOPED_TRACE(test.note);
        const CPCryptoObjectInfo disk = object(uint8_t(test.type), 1, uint8_t(test.state));
        show({disk});
        select(disk);
        WindowUser at_window;
        at_window.next_window([&](QWidget& window) {
            const QList<QLabel*> labels = window.findChildren<QLabel*>();
            EXPECT_TRUE(std::ranges::any_of(labels, [&](const QLabel* label) {
                return !label->isHidden() && label->text().contains(QLatin1String(test.note));
            }));
            if (const QWidget* change = WindowUser::find_button(window, "Password")) {
                EXPECT_EQ(change->isEnabled(), test.may_change);
            }
            window.close();
        });
        for (QAction* action : window.tool_bar->actions())
            if (action->text() == QLatin1String(test.command))
                action->trigger();
        show({});
    }
}

// A destruction that was cut short has taken the key all the same.
TEST_F(DisksInPlugin, AreLookedAtAgainWhenTheirRemovalFailed)
{
    CPCryptoObjectInfo disk = object(ObjectFullInfo::Disk, 1, ObjectFullInfo::Closed);
    show({disk});
    select(disk);
    WindowUser user;
    user.next_window([&](QWidget& wizard) {
        WindowUser::click(*wizard.findChildren<QRadioButton*>().last());
        user.answer("Yes");
        user.answer("Ok");
        CPMTaskProgressReply progress;
        progress.state = TaskProgressInfo::Failed;
        connection.answer(progress);
        WindowUser::click(wizard, "Remove");
        EXPECT_TRUE(QTest::qWaitFor([&] { return WindowUser::find_button(wizard, "Remove") != nullptr; }, 60000));
        disk.state = ObjectFullInfo::Unavailable;
        CPMCryptoObjectListReply reply;
        reply.total = 1;
        reply.items = {disk};
        connection.answer(reply);
        wizard.close();
    });
    QTest::keyClick(plugin.findObject(1, ObjectFullInfo::Disk), Qt::Key_Delete);
    EXPECT_EQ(plugin.findObject(1, ObjectFullInfo::Disk)->objectInfo().state, ObjectFullInfo::Unavailable);
}
