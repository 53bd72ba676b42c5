#include "client/service/CSSettingsRedButtonManager.h"
#include "common/settings/ProductInfo.h"
#include "mainwindow/commands/ObjectsProductSpec.h"
#include "mainwindow/commands/RedButtonKey.h"
#include "protocol/messages/RedButtonMessages.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/WindowUser.h"

#include <QAction>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

class RedButton : public testing::Test {
protected:
    RedButton()
    {
        button.setConnection(&connection);
        WindowUser::open(window);
    }

    size_t activations()
    {
        const auto request = ScriptedConnection::bytes_of(CPMRBActivateReq());
        return std::count(connection.requests().begin(), connection.requests().end(), request);
    }

    // `keys` as they are stored: bit 7 of the modifiers switches the combination on.
    bool follow(bool enabled, uint8_t modifiers, uint8_t key)
    {
        CPMRBGetConfigReply reply;
        reply.settings.enabled = enabled;
        reply.settings.triggers.hot_key = {bool(modifiers & 0x80), uint8_t(modifiers & 0x7F), key};
        connection.answer(reply);
        QString error;
        EXPECT_EQ(hot_key.update(&connection, error), Error::Success);
        return hot_key.isRegistered();
    }

    ScriptedConnection connection;
    WindowUser user;
    QWidget window;
    ObjectsProductSpec button{&window};
    RedButtonKey hot_key{&window, &button};
};

TEST_F(RedButton, AsksBeforeItIsSetOff)
{
    user.answer("No");
    button.redButtonAction()->trigger();
    EXPECT_EQ(user.last_message(), QStringLiteral("Activate red button?"));
    EXPECT_EQ(activations(), 0u);

    connection.answer(CPMSuccessReply());
    user.next_window([&](QWidget& box) {
        button.activateRedButton(false); // the key, once more
        WindowUser::click(box, "Yes");
    });
    button.activateRedButton(false);
    EXPECT_EQ(activations(), 1u);
}

TEST_F(RedButton, AsksNothingAfterItsPassword)
{
    connection.refuse(Error::AccessDenied);
    user.answer("Ok");
    button.activateRedButton(true);
    EXPECT_EQ(user.last_message(), QStringLiteral("Error activate red button.\nError code: 7."));
    connection.answer(CPMSuccessReply());
    button.activateRedButton(true);
    EXPECT_EQ(activations(), 2u);
}

TEST_F(RedButton, IsInSomeEditionsOnly)
{
    std::vector<uint32_t> editions;
    const uint32_t own = get_product_info().edition;
    for (uint32_t edition = 0; edition < 40; ++edition) {
        get_product_info().edition = edition;
        if (ObjectsProductSpec(&window).redButtonAction())
            editions.push_back(edition);
    }
    get_product_info().edition = own;
    EXPECT_EQ(editions, (std::vector<uint32_t>{2, 3, 5, 6, 7, 11}));
}

TEST_F(RedButton, HasTheKeyOfTheSettings)
{
    QSignalSpy pressed(&hot_key, &RedButtonKey::pressed);
    const auto type = [] { // for whatever program has the keyboard
        for (const DWORD flags : {0, KEYEVENTF_KEYUP}) {
            for (const BYTE key : {VK_CONTROL, VK_SHIFT, int('R')})
                keybd_event(key, 0, flags, 0);
        }
    };
    const auto wait = [&](int count) { return QTest::qWaitFor([&] { return pressed.count() == count; }); };

    EXPECT_TRUE(follow(true, 0x86, 0x52));
    window.hide();
    type();
    EXPECT_TRUE(wait(1));
    EXPECT_TRUE(follow(true, 0xF6, 0x52)); // again, and with bits that mean nothing
    type();
    EXPECT_TRUE(wait(2));

    EXPECT_FALSE(follow(true, 0x06, 0x52)); // switched off
    EXPECT_TRUE(button.redButtonAction()->isEnabled());
    EXPECT_FALSE(follow(false, 0x86, 0x52));
    EXPECT_FALSE(button.redButtonAction()->isEnabled());
    type();
    QTest::qWait(200);
    EXPECT_EQ(pressed.count(), 2);
}

TEST_F(RedButton, KeepsItsKeyWhenTheSettingsCannotBeRead)
{
    EXPECT_TRUE(follow(true, 0x86, 0x52));
    connection.refuse(Error::NotFound);
    QString error;
    EXPECT_EQ(hot_key.update(&connection, error), Error::NotFound);
    EXPECT_EQ(error, QStringLiteral("Error load red button settings.\nError code: 15."));
    EXPECT_TRUE(hot_key.isRegistered());
}

TEST(RedButtonSettingsRequests, CarryTheWholeRecord)
{
    RedButtonSettings settings;
    settings.enabled = true;
    settings.triggers.hot_key = {true, RedButtonHotKey::Ctrl, 'R'};
    settings.triggers.wrong_password.digest.assign(32, 7);
    settings.actions.files.paths = {L"C:\\secret"};

    ScriptedConnection connection;
    const CSSettingsRedButtonManager manager(&connection);
    QString error;
    connection.answer(CPMSuccessReply());
    EXPECT_EQ(manager.setRBSettings(settings, error), Error::Success);
    EXPECT_EQ(connection.requests().back(), ScriptedConnection::bytes_of(CPMRBSetConfigReq(settings)));

    CPMRBGetConfigReply reply;
    reply.settings = settings;
    reply.from_central = true;
    connection.answer(reply);
    RedButtonSettings read;
    bool from_central = false;
    EXPECT_EQ(manager.getRBSettings(read, from_central, error), Error::Success);
    EXPECT_EQ(read, settings);
    EXPECT_TRUE(from_central);

    connection.refuse(Error::PathNotFound);
    EXPECT_EQ(manager.getRBSettings(read, from_central, error), Error::PathNotFound);
    EXPECT_EQ(read, RedButtonSettings());
    connection.refuse(Error::PathNotFound);
    EXPECT_EQ(manager.setRBSettings(settings, error), Error::PathNotFound);
    EXPECT_EQ(error, QStringLiteral("Error set red button settings.\nError code: 5."));
}
