#include "tests/plugins/container/plugin/ContainersInWindow.h"
#include "tests/windows/HiddenPassword.h"

#include <QTabWidget>

namespace {

const HiddenPassword old_password("Sesame, open 1"), new_password("Sesame, open 2");

class ChangingProperties : public ContainersInWindow {
protected:
    // What the user does in the dialog before its "OK". Afterwards a message may come.
    void change(std::function<void(QWidget&)> act)
    {
        connection.forget_requests();
        user.next_window([this, act](QWidget& dialog) {
            act(dialog);
            if (message_expected)
                user.answer("Ok");
            WindowUser::click(dialog, "OK");
        });
        press("Properties");
        EXPECT_TRUE(window.updates_run);
    }

    bool message_expected = false;

    void change_auto_open()
    {
        change([](QWidget& dialog) {
            dialog.findChild<QTabWidget*>()->setCurrentIndex(2);
            WindowUser::click(dialog, "Autoopen cryptoobject after reboot");
        });
    }

    void change_password()
    {
        change([&](QWidget& dialog) {
            dialog.findChild<QTabWidget*>()->setCurrentIndex(1);
            user.next_window([](QWidget&) {
                WindowUser::type(old_password.text());
                for (int i = 0; i < 2; ++i) {
                    WindowUser::press(Qt::Key_Tab);
                    WindowUser::type(new_password.text());
                }
                WindowUser::press(Qt::Key_Return);
            });
            WindowUser::click(dialog, "Change");
        });
    }
};

}

TEST_F(ChangingProperties, SendsOnlyWhatTheUserChanged)
{
    const uint32_t id = create(QStringLiteral("diary"), old_password.text());
    change([](QWidget&) {});
    EXPECT_EQ(connection.count(MessageType::ContainerListReq), 0u);
    EXPECT_EQ(connection.count(MessageType::ContainerChangeProtectionReq), 0u);

    change_auto_open();
    EXPECT_EQ(connection.count(MessageType::ContainerAutoMountReq), 1u);
    EXPECT_EQ(connection.count(MessageType::ContainerListReq), 1u);
    ObjectFullInfo info;
    QString text;
    ASSERT_EQ(manager.getObjectInfo(31, id, info, text), Error::Success);
    EXPECT_TRUE(info.autoMount);

    change_password();
    EXPECT_EQ(connection.count(MessageType::ContainerAutoMountReq), 0u);
    const auto open_with = [&](const HiddenPassword& password, bool refused) {
        user.next_window([&](QWidget&) {
            WindowUser::type(password.text());
            WindowUser::press(Qt::Key_Return);
        });
        if (refused)
            user.answer("Ok");
        press("Open...");
    };
    open_with(old_password, true);
    open_with(new_password, false);
    EXPECT_TRUE(becomes(id, ObjectFullInfo::Open));
    EXPECT_FALSE(old_password.is_in_memory());
    EXPECT_FALSE(new_password.is_in_memory());
}

TEST_F(ChangingProperties, LeavesScriptsToThoseWhoSetThem)
{
    const uint32_t id = create(QStringLiteral("diary"), old_password.text());
    const auto set_scripts = [&](const char* after_open) {
        QString error;
        ASSERT_EQ(manager.setUserScripts(id, {QLatin1String(after_open), QStringLiteral("C:\\stop.bat")}, error), Error::Success);
    };
    set_scripts("C:\\start.bat");
    plugin.updateObjects();
    change([&](QWidget& dialog) {
        set_scripts("C:\\other.bat"); // by another client of the service
        dialog.findChild<QTabWidget*>()->setCurrentIndex(2);
        WindowUser::click(dialog, "Autoopen cryptoobject after reboot");
    });
    ObjectFullInfo info;
    QString text;
    ASSERT_EQ(manager.getObjectInfo(31, id, info, text), Error::Success);
    EXPECT_TRUE(info.autoMount);
    EXPECT_EQ(info.scripts.afterOpen.toStdString(), "C:\\other.bat");
    EXPECT_EQ(info.scripts.beforeClose.toStdString(), "C:\\stop.bat");
}

TEST_F(ChangingProperties, SaysWhatFailed)
{
    const uint32_t id = create(QStringLiteral("diary"), old_password.text());
    connection.refuse(MessageType::ContainerCertListReq, Error::PathNotFound);
    user.answer("Ok");
    press("Properties");
    EXPECT_EQ(user.last_message().toStdString(), "File not found.");
    EXPECT_TRUE(window.updates_run);

    message_expected = true;
    connection.refuse(MessageType::ContainerChangeProtectionReq, Error::AccessDenied);
    change_password();
    EXPECT_EQ(user.last_message().toStdString(), "Error change cryptoobject protection.\nDevice already in use.");

    // Somebody removed it while the dialog was open: the service knows, then the list too.
    connection.refuse(MessageType::ContainerAutoMountReq, Error::NotFound);
    change_auto_open();
    EXPECT_EQ(connection.count(MessageType::ContainerSetScriptsReq), 0u);
    EXPECT_NE(state(id), -1) << "the next list has it again";

    WindowUser::click(*tile(id));
    change([&](QWidget&) {
        connection.refuse(MessageType::ContainerListReq, Error::PastEnd);
        plugin.updateObjects();
    });
    EXPECT_EQ(user.last_message().toStdString(), "Cryptocontainer not found.");
}
