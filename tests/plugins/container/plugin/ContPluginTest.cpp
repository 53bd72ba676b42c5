#include "gui/system/ApplicationProperties.h"
#include "objectwindows/tiles/InfoWidget.h"
#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "tests/plugins/container/plugin/ContainersInWindow.h"

#include <QAction>
#include <QFile>
#include <QLabel>
#include <QMenu>
#include <QTabWidget>
#include <QTest>

namespace {

class ContainerPlugin : public testing::Test {
protected:
    ContainerPlugin() { plugin.init(&window, 31, nullptr); }
    ~ContainerPlugin() override { ContainerPluginManager::instance()->setConnection(nullptr); }

    void allow(uint64_t permissions) { plugin.setPermissions(Permissions(permissions), {}); }
    bool can_create() { return plugin.actionCreate()->isEnabled(); }
    bool can_add() { return plugin.actionAdd()->isEnabled(); }

    ContPlugin plugin; // goes after the window, as in the program
    MainWindowStandIn window;
};

class ContainersInList : public ContainersInWindow {
protected:
    QStringList shown() const // by the panel of the selected container
    {
        QStringList texts;
        for (const QLabel* label : window.panel->findChildren<QLabel*>())
            texts += label->text();
        return texts;
    }
};

}

TEST_F(ContainerPlugin, IsWhatTheMainWindowLooksFor)
{
    EXPECT_EQ(qobject_cast<VSKPluginInterface*>(static_cast<QObject*>(&plugin)), &plugin);
    EXPECT_EQ(plugin.title().toStdString(), "Cryptocontainer manager");
    EXPECT_EQ(plugin.version().toStdString(), "21.09.0");
    EXPECT_EQ(plugin.actionCreate()->shortcut(), QKeySequence(QStringLiteral("Shift+C")));
    EXPECT_EQ(plugin.actionCreateExtra(), nullptr);
    EXPECT_EQ(plugin.actionEncrypt(), nullptr);

    QTest::keyClick(&plugin, Qt::Key_F1);
    EXPECT_EQ(window.help, QStringList(QStringLiteral("cont_plugin")));
    QTest::mouseClick(plugin.startPageButton(), Qt::LeftButton);
    EXPECT_TRUE(window.object_list_shown);
}

TEST_F(ContainerPlugin, OffersWhatTheUserMayDo)
{
    const struct {
        uint64_t permissions;
        bool create;
        bool add;
    } cases[] = {
        {0, false, false},
        {Permissions::CreateContainers, true, true},
        {Permissions::CreateDisks, false, true},
    };
    for (const auto& test : cases) {
        allow(test.permissions);
        EXPECT_EQ(can_create(), test.create);
        EXPECT_EQ(can_add(), test.add);
        EXPECT_EQ(plugin.actionCreate()->toolTip().contains(QStringLiteral("security policy")), !test.create);
        plugin.updateActionState(true);
        EXPECT_FALSE(can_create() || can_add());
        plugin.updateActionState(false);
        EXPECT_EQ(can_create(), test.create);
        EXPECT_TRUE(can_add());
    }
    allow(0);
    EXPECT_TRUE(plugin.startPageButton()->isEnabled());
    plugin.enablePlugin(false);
    EXPECT_FALSE(can_create() || can_add());
    EXPECT_EQ(plugin.findObject(1, ObjectFullInfo::Container), nullptr);
    EXPECT_FALSE(plugin.closeAllObjects());
}

TEST(PropertiesOfContainers, HaveScriptsOnlyWhereAServiceElsewhereIsSetUp)
{
    for (const auto& [program, pages] : {std::pair(OwnComputer, "Information|Protection|Extra"),
                                         {ServiceSetup, "Information|Protection|User scripts"},
                                         {RemoteService, "Information|Protection|User scripts"}}) {
        qApp->setProperty("ApplicationSpec", program);
        ContPlugin plugin;
        MainWindowStandIn window;
        plugin.init(&window, 31, nullptr);
        const auto& tabs = *window.findChild<QTabWidget*>();
        QStringList titles;
        for (int tab = 0; tab < tabs.count(); ++tab)
            titles += tabs.tabText(tab);
        EXPECT_EQ(titles.join(QLatin1Char('|')).toStdString(), pages);
    }
    qApp->setProperty("ApplicationSpec", OwnComputer);
}

TEST_F(ContainersInList, AreDescribedWhenTheUserClicksThem)
{
    const uint32_t first = create(QStringLiteral("first"), QStringLiteral("secret"));
    const uint32_t second = create(QStringLiteral("second"), QStringLiteral("secret"));
    EXPECT_TRUE(shown().contains(QStringLiteral("second.ovk")) || shown().join(QChar()).contains(QStringLiteral("second")))
        << qPrintable(shown().join(QLatin1Char('|')));

    connection.forget_requests();
    connection.busy = true;
    WindowUser::click(*tile(first));
    EXPECT_EQ(connection.count(MessageType::ContainerInfoReq), 0u);
    EXPECT_TRUE(shown().join(QChar()).contains(QStringLiteral("first")));
    connection.busy = false;
    EXPECT_TRUE(can_press("Open..."));

    // Somebody else has removed it.
    connection.refuse(MessageType::ContainerInfoReq, Error::NotFound);
    user.answer("Ok");
    QTest::mousePress(tile(second), Qt::LeftButton);
    EXPECT_EQ(user.last_message().toStdString(), "Cryptocontainer not found.\nIt will be remove from list.");
    EXPECT_EQ(state(second), -1);
    EXPECT_EQ(window.tiles->count(), 1);
    EXPECT_TRUE(shown().join(QChar()).contains(QStringLiteral("first"))) << "the list selects the next one";
    EXPECT_TRUE(window.updates_run);

    const int selections = window.selections;
    connection.refuse(MessageType::ContainerListReq, Error::AccessDenied);
    plugin.updateObjects();
    EXPECT_NE(state(first), -1) << "what the service does not say stays as it is";
    plugin.updateObjects();
    EXPECT_NE(state(second), -1);
    EXPECT_EQ(window.selections, selections);
}

TEST_F(ContainersInList, KeepToThemselvesWhileAnotherPluginsObjectIsSelected)
{
    const uint32_t id = create(QStringLiteral("diary"), QStringLiteral("secret"));
    window.tiles->addItem(QStringLiteral("a disk"));
    window.tiles->setCurrentRow(window.tiles->count() - 1);
    const int selections = window.selections;
    plugin.updateObjects();
    plugin.retranslate();
    EXPECT_EQ(window.selections, selections) << "their panel and tool bar take the place of the disk's";
    WindowUser::click(*tile(id));
    EXPECT_GT(window.selections, selections);
}

TEST_F(ContainersInList, AreThereAgainAfterTheServiceHasRestarted)
{
    std::vector<uint32_t> ids;
    for (const char* name : {"first", "second", "third", "fourth"})
        ids.push_back(create(QLatin1String(name), QStringLiteral("secret")));
    QString error;
    for (const int removed : {0, 1}) // the others get their numbers
        EXPECT_EQ(manager.removeFromList(ids[removed], error), Error::Success);
    plugin.updateObjects();
    window.tiles->setCurrentRow(0); // when it goes, the list selects the next
    connection.pipe.disconnectFromService();
    ASSERT_TRUE(service().stop() && service().start());
    connect();
    plugin.updateObjects(); // without a word about the tiles that were there
    EXPECT_EQ(window.tiles->count(), 2);
    EXPECT_EQ(state(ids[3]), -1);
}

TEST_F(ContainersInList, CanBeCopiedForTheMenusOfTheTray)
{
    create(QStringLiteral("closed"), QStringLiteral("secret"));
    const uint32_t opened = create(QStringLiteral("opened"), QStringLiteral("secret"));
    open(opened, "secret");
    const auto count = [&](VSKPluginInterface::Selection selection) {
        ObjectList list;
        plugin.fillObjectList(selection, &list);
        const int found = list.tiles().size();
        if (selection == VSKPluginInterface::Selection::Opened) {
            EXPECT_EQ(list.tiles().value(0)->objectInfo().id, opened);
        }
        list.clear();
        return found;
    };
    EXPECT_EQ(count(VSKPluginInterface::Selection::All), 2);
    EXPECT_EQ(count(VSKPluginInterface::Selection::Closed), 1);
    EXPECT_EQ(count(VSKPluginInterface::Selection::Opened), 1);
}

TEST_F(ContainersInList, ComeFromFilesThatTheUserDrops)
{
    const uint32_t old = create(QStringLiteral("colleague"), QStringLiteral("secret"));
    const QString path = folder.filePath(QStringLiteral("colleague.ovk"));
    EXPECT_FALSE(plugin.addObjectFromFile(path)) << "it is there already";
    QString text;
    ASSERT_EQ(manager.removeFromList(old, text), Error::Success);
    plugin.updateObjects();
    ASSERT_EQ(window.tiles->count(), 0);

    ASSERT_TRUE(QFile::copy(path, folder.filePath(QStringLiteral("loud.OVK"))));
    EXPECT_FALSE(plugin.addObjectFromFile(folder.filePath(QStringLiteral("loud.OVK"))));
    EXPECT_FALSE(plugin.addObjectFromFile(folder.filePath(QStringLiteral("missing.ovk"))));
    qApp->setProperty("ApplicationSpec", 3);
    EXPECT_FALSE(plugin.addObjectFromFile(path));
    qApp->setProperty("ApplicationSpec", 0);
    EXPECT_TRUE(plugin.addObjectFromFile(path));
    EXPECT_EQ(window.tiles->count(), 1);
    EXPECT_TRUE(can_press("Open...")) << "it is selected, and closed";
}

TEST_F(ContainersInList, LeaveItWhenTheUserRemovesThem)
{
    const uint32_t id = create(QStringLiteral("old"), QStringLiteral("secret"));
    user.answer("Cancel");
    press("Delete...");
    EXPECT_NE(state(id), -1);
    EXPECT_TRUE(window.updates_run);

    user.answer("Remove");
    tile(id)->setFocus();
    WindowUser::press(Qt::Key_Delete);
    EXPECT_EQ(state(id), -1);
    EXPECT_EQ(window.tiles->count(), 0);
    EXPECT_TRUE(window.updates_run);
    EXPECT_TRUE(QFile::exists(path_of(QStringLiteral("old")))) << "only the list forgets it";
}
