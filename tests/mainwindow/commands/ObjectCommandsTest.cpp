#include "gui/plugins/ObjectTask.h"
#include "mainwindow/commands/ObjectMenus.h"
#include "mainwindow/commands/ObjectOpener.h"
#include "mainwindow/commands/ObjectsCloser.h"
#include "mainwindow/commands/ObjectsProductSpec.h"
#include "objectwindows/tiles/ObjectList.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "tests/windows/WindowUser.h"

#include <QAction>
#include <QMenu>
#include <QSignalSpy>
#include <QSystemTrayIcon>
#include <QTest>
#include <gtest/gtest.h>

namespace {

// With objects of one type, which it opens and closes when the test says so.
class Plugin final : public VSKPluginInterface {
public:
    explicit Plugin(int type) : VSKPluginInterface("test", "1"), m_type(type) {}
    ~Plugin() { m_objects.clear(); }

    void add(uint32_t id, int state, const char* location, char letter = 0)
    {
        ObjectFullInfo object;
        object.id = id;
        object.type = m_type;
        object.state = state;
        object.location = QString::fromUtf8(location);
        object.letter = letter;
        object.label = QStringLiteral("DATA");
        m_objects.addObject(QStringLiteral("Container"), object);
    }
    void finish(ErrorCode result, const char* error = "")
    {
        task->result = result;
        task->error_text = QString::fromUtf8(error);
        task->state = ObjectTask::Finished;
        task = nullptr;
    }

    ObjectTask* task = nullptr; // the last one that it got
    int closings = 0;           // how often it was asked to close all

    bool closeAllObjects() override
    {
        ++closings;
        return has(ObjectFullInfo::Open);
    }
    void fillObjectList(Selection selection, ObjectList* target) override
    {
        for (const ObjectWidget* tile : m_objects.tiles())
            if (tile->objectInfo().state == (selection == Selection::Opened ? ObjectFullInfo::Open : ObjectFullInfo::Closed))
                target->addObject(tile->typeName(), tile->objectInfo());
    }
    ObjectWidget* findObject(int id, int type) override { return type == m_type ? m_objects.findObject(id) : nullptr; }
    void openObject(ObjectTask* new_task) override { task = new_task; }
    void clearObjects() override { m_objects.clear(); }

    void init(QObject*, int, ConnectionInterface*) override {}
    void retranslate() override {}
    void enablePlugin(bool) override {}
    void setConnection(ConnectionInterface*) override {}
    void updateActionState(bool) override {}
    void setPermissions(const Permissions&, const ControlModeRecord&) override {}
    void deactivate() override {}
    bool addObjectFromFile(const QString&) override { return false; }
    void updateObjects() override {}
    QAction* actionCreate() override { return nullptr; }
    QAction* actionCreateExtra() override { return nullptr; }
    QAction* actionAdd() override { return nullptr; }
    QAction* actionEncrypt() override { return nullptr; }
    QWidget* startPageButton() override { return nullptr; }

private:
    bool has(int state) const
    {
        const auto& tiles = m_objects.tiles();
        return std::any_of(tiles.begin(), tiles.end(), [state](ObjectWidget* tile) { return tile->objectInfo().state == state; });
    }

    const int m_type;
    ObjectList m_objects;
};

}

class ObjectCommands : public testing::Test {
protected:
    ObjectCommands()
    {
        containers.add(1, ObjectFullInfo::Closed, "C:\\data\\R&D.ovk");
        containers.add(2, ObjectFullInfo::Open, "C:\\data\\Мои данные.ovk", 'E');
        disks.add(2, ObjectFullInfo::Open, "\\Device\\HarddiskVolume2", 'F');
        menus.updateTrayMenu();
        WindowUser::open(window);
    }

    void choose(QMenu* menu, int number) { menu->actions().at(number)->trigger(); }

    // What the balloons said since the last call.
    static std::string outcome(QSignalSpy& spy)
    {
        QStringList texts;
        for (const auto& arguments : spy)
            texts += (arguments.at(0).toBool() ? QStringLiteral("+") : QStringLiteral("-")) + arguments.at(1).toString();
        spy.clear();
        return texts.join(QLatin1Char('|')).toStdString();
    }
    std::string next_outcome()
    {
        EXPECT_TRUE(QTest::qWaitFor([&] { return menus.open_menu->isEnabled(); }));
        return outcome(opened);
    }

    WindowUser user;
    QWidget window;
    QSystemTrayIcon tray_icon;
    Plugin containers{ObjectFullInfo::Container}, disks{ObjectFullInfo::Disk};
    QList<VSKPluginInterface*> plugins{&containers, &disks};
    ObjectsProductSpec red_button{&window};
    ObjectMenus menus{&window, plugins, &red_button};
    ObjectOpener opener{&window, &menus, &tray_icon};
    ObjectsCloser closer{&window, &menus, &tray_icon};
    QSignalSpy opened{&opener, &ObjectOpener::signalOutcome}, closed{&closer, &ObjectsCloser::signalOutcome};
};

TEST_F(ObjectCommands, StandInTheTraysMenu)
{
    const auto texts = [](QMenu* menu) {
        QStringList texts;
        for (const QAction* action : menu->actions())
            texts += action->text();
        return texts.join(QLatin1Char('|')).toStdString();
    };
    EXPECT_EQ(texts(menus.open_menu), "Container - R&&D.ovk [DATA]");
    EXPECT_EQ(texts(menus.close_menu), "Container - Мои данные.ovk, E [DATA]|Container - HarddiskVolume2, F [DATA]");
    EXPECT_TRUE(menus.tray_close_all->isEnabled() && menus.close_all->isEnabled());

    containers.clearObjects();
    disks.clearObjects();
    menus.updateFileMenu();
    EXPECT_FALSE(menus.tray_close_all->isEnabled() || menus.close_all->isEnabled());
    menus.updateTrayMenu();
    EXPECT_FALSE(menus.open_menu->isEnabled() || menus.close_menu->isEnabled());
}

TEST_F(ObjectCommands, CloseAnObjectAndTellHowItWent)
{
    choose(menus.close_menu, 0);
    ASSERT_NE(containers.task, nullptr);
    EXPECT_EQ(disks.task, nullptr);
    EXPECT_EQ(containers.task->object_id, 2u);
    EXPECT_EQ(containers.task->object_type, uint32_t(ObjectFullInfo::Container));
    EXPECT_FALSE(containers.task->open);
    // One at a time, even if the tray's menu opens again meanwhile.
    EXPECT_FALSE(red_button.redButtonAction()->isEnabled());
    menus.updateTrayMenu();
    EXPECT_FALSE(menus.open_menu->isEnabled() || menus.close_menu->isEnabled() || menus.tray_close_all->isEnabled());
    choose(menus.open_menu, 0);
    EXPECT_FALSE(containers.task->open);

    containers.finish(Error::Success);
    EXPECT_EQ(next_outcome(), "+Cryptocontainer 'Мои данные.ovk' successfully closed");
    EXPECT_TRUE(menus.close_menu->isEnabled() && menus.tray_close_all->isEnabled() && red_button.redButtonAction()->isEnabled());
}

TEST_F(ObjectCommands, WordEveryFailureButACancellation)
{
    const struct {
        ErrorCode result;
        const char* error;
        std::string message;
    } cases[] = {
        {Error::NotFound, "", "-HarddiskVolume2:\nCryptodisk not found"},
        {Error::InputOutput, "", "-HarddiskVolume2:\nUnknown error"},
        {Error::Busy, "It is in use", "-HarddiskVolume2:\nIt is in use"},
        {Error::Cancelled, "", ""},
    };
    for (const auto& [result, error, message] : cases) {
        choose(menus.close_menu, 1);
        ASSERT_NE(disks.task, nullptr);
        disks.finish(result, error);
        EXPECT_EQ(next_outcome(), message);
    }
}

TEST_F(ObjectCommands, SayThatAnObjectIsGone)
{
    disks.clearObjects();
    user.answer("Ok");
    choose(menus.close_menu, 1);
    EXPECT_EQ(user.last_message(), QStringLiteral("Cryptoobject not found"));
    EXPECT_TRUE(menus.close_menu->isEnabled());
}

TEST_F(ObjectCommands, CloseEverythingOnePluginAfterTheOther)
{
    menus.close_all->trigger();
    EXPECT_TRUE(closer.isRunning());
    EXPECT_EQ(std::pair(containers.closings, disks.closings), std::pair(1, 0));
    menus.updateTrayMenu();
    menus.updateFileMenu();
    EXPECT_FALSE(menus.tray_close_all->isEnabled() || menus.close_all->isEnabled() || menus.close_menu->isEnabled());
    closer.slotCloseAllObjectsTray(); // has no effect now
    closer.slotFinishClosingObjectsOperation(true, {});
    EXPECT_EQ(std::pair(containers.closings, disks.closings), std::pair(1, 1));
    closer.slotFinishClosingObjectsOperation(true, {});
    EXPECT_FALSE(closer.isRunning());
    EXPECT_EQ(outcome(closed), "");

    containers.clearObjects(); // nothing to close there
    menus.updateFileMenu();
    menus.tray_close_all->trigger();
    closer.slotFinishClosingObjectsOperation(true, {});
    EXPECT_EQ(outcome(closed), "+All cryptoobjects closed successfuly");
}

TEST_F(ObjectCommands, CollectTheErrorsOfClosingEverything)
{
    const QString all = QStringLiteral("<p>In the process of cryptoobjects closing the following errors occurred:\none\ntwo");
    const auto fail = [&] {
        closer.slotFinishClosingObjectsOperation(false, QStringLiteral("one"));
        closer.slotFinishClosingObjectsOperation(false, QStringLiteral("two"));
    };
    menus.close_all->trigger();
    user.answer("Ok");
    fail();
    EXPECT_EQ(user.last_message(), all);

    menus.updateTrayMenu();
    menus.tray_close_all->trigger();
    fail();
    EXPECT_EQ(outcome(closed), "-Close cryptoobjects error.\nClick this message to view detailes.");
    user.answer("Ok");
    emit tray_icon.messageClicked();
    emit tray_icon.messageClicked(); // of another balloon
    EXPECT_EQ(user.last_message(), all);
}
