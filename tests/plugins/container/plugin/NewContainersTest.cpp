#include "gui/plugins/ObjectTask.h"
#include "objectwindows/tiles/ObjectWidget.h"
#include "tests/plugins/container/plugin/ContainersInWindow.h"
#include "tests/windows/HiddenPassword.h"

#include <QAbstractButton>
#include <QAction>
#include <QFile>
#include <QTest>

namespace {

const HiddenPassword password("Sesame, open 1");

class NewContainers : public ContainersInWindow {
protected:
    void create_in_wizard(const QString& path)
    {
        user.next_window([=](QWidget& wizard) {
            WindowUser::type(path);
            WindowUser::press(Qt::Key_Return);
            WindowUser::click(wizard, "Password protection");
            WindowUser::type(password.text());
            WindowUser::press(Qt::Key_Tab);
            WindowUser::type(password.text());
            WindowUser::click(wizard, "Create");
            const auto is_done = [&] {
                const QAbstractButton* done = WindowUser::find_button(wizard, "Done");
                return done && done->isEnabled();
            };
            EXPECT_TRUE(QTest::qWaitFor(is_done, patience));
            WindowUser::click(wizard, "Done");
        });
        plugin.actionCreate()->trigger();
    }
    const ObjectFullInfo& only_one()
    {
        EXPECT_EQ(window.tiles->count(), 1);
        return static_cast<ObjectWidget*>(window.tiles->itemWidget(window.tiles->item(0)))->objectInfo();
    }
};

}

TEST_F(NewContainers, OpenWithoutAskingForTheirPasswordAgain)
{
    create_in_wizard(path_of(QStringLiteral("letters")));
    const uint32_t id = only_one().id;
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
    EXPECT_TRUE(window.updates_run);
    EXPECT_FALSE(password.is_in_memory());

    user.answer("Cancel");
    plugin.actionCreate()->trigger();
    EXPECT_TRUE(window.updates_run);
}

TEST_F(NewContainers, OpenWhenAColleagueSentThem)
{
    const uint32_t old = create(QStringLiteral("sent"), QStringLiteral("secret"));
    QString text;
    ASSERT_EQ(manager.removeFromList(old, text), Error::Success);
    plugin.updateObjects();

    user.next_window([&](QWidget& wizard) {
        WindowUser::type(path_of(QStringLiteral("sent")));
        WindowUser::press(Qt::Key_Tab);
        type_password("secret");
        WindowUser::click(wizard, "Add");
    });
    plugin.actionAdd()->trigger();
    EXPECT_TRUE(becomes(only_one().id, ObjectFullInfo::Open));
    EXPECT_TRUE(window.updates_run);
}

// The service has one task for each connection: closing one container from the tray seemed to be the end of creating another.
TEST_F(NewContainers, AreNotSaidToBeDoneWhenAnotherTaskIs)
{
    const uint32_t other = create(QStringLiteral("other"), QStringLiteral("secret"));
    open(other, "secret");
    ObjectTask from_tray;
    from_tray.object_id = other;
    from_tray.object_type = ObjectFullInfo::Container;
    user.next_window([&](QWidget& wizard) {
        WindowUser::type(path_of(QStringLiteral("letters")));
        WindowUser::press(Qt::Key_Return);
        WindowUser::click(wizard, "Password protection");
        WindowUser::type(password.text());
        WindowUser::press(Qt::Key_Tab);
        WindowUser::type(password.text());

        plugin.openObject(&from_tray); // begins before the creation does
        user.answer("Ok");
        WindowUser::click(wizard, "Create");
        EXPECT_EQ(user.last_message().toStdString(),
                  "Another cryptoobject is being opened or closed. Please wait until this is done.");
        EXPECT_FALSE(QFile::exists(path_of(QStringLiteral("letters"))));
        EXPECT_TRUE(QTest::qWaitFor([&] { return from_tray.state == ObjectTask::Finished; }, patience));
        EXPECT_EQ(from_tray.result, Error::Success);

        WindowUser::click(wizard, "Next");
        WindowUser::click(wizard, "Create");
        ObjectTask too_late = from_tray;
        too_late.state = ObjectTask::Running;
        too_late.open = true;
        plugin.openObject(&too_late);
        EXPECT_EQ(too_late.result, Error::Busy);
        EXPECT_TRUE(too_late.error_text.contains(QStringLiteral("is still at work"))) << qPrintable(too_late.error_text);
        const auto is_done = [&] {
            const QAbstractButton* done = WindowUser::find_button(wizard, "Done");
            return done && done->isEnabled();
        };
        EXPECT_TRUE(QTest::qWaitFor(is_done, patience));
        EXPECT_TRUE(QFile::exists(path_of(QStringLiteral("letters"))));
        WindowUser::click(wizard, "Done");
    });
    plugin.actionCreate()->trigger();
    const int count = window.tiles->count();
    EXPECT_EQ(count, 2);
    const auto* made = static_cast<ObjectWidget*>(window.tiles->itemWidget(window.tiles->item(count - 1)));
    EXPECT_TRUE(becomes(made->objectInfo().id, ObjectFullInfo::Open));
}
