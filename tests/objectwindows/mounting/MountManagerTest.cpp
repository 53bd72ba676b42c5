#include "crypto/random/RandomGeneratorISAAC.h"
#include "gui/passwords/PasswordDigest.h"
#include "tests/objectwindows/mounting/ScriptedManager.h"
#include "tests/support/MadeCertificates.h"
#include "tests/windows/HiddenPassword.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QDialog>
#include <QLabel>
#include <QTest>
#include <gtest/gtest.h>

namespace {

using Task = TaskProgressInfo;

const HiddenPassword password("Sesame, open 1"); // searched for in memory after every test

class MountManagerTest : public testing::Test {
protected:
    static void SetUpTestSuite() { Random::register_generator(new RandomGeneratorISAAC, Random::flag_owned); }
    static void TearDownTestSuite() { Random::release_generators(); }

    MountManagerTest()
    {
        main_window.resize(600, 400);
        WindowUser::open(main_window);
    }

    // After every way out.
    ~MountManagerTest() override
    {
        EXPECT_FALSE(manager.isBusy());
        QTest::qWait(400); // the timer would tick
        EXPECT_EQ(manager.happened, at_the_end) << "it still watches the service";
        for (const QWidget* window : QApplication::topLevelWidgets())
            EXPECT_TRUE(window == &main_window || !window->isVisible()) << window->metaObject()->className() << " stays open";
        EXPECT_FALSE(password.is_in_memory());
    }

    void expect(const QStringList& events)
    {
        EXPECT_TRUE(QTest::qWaitFor([this] { return !manager.isBusy(); }, 60000));
        EXPECT_EQ(manager.happened, events) << manager.errorText().toStdString();
        at_the_end = manager.happened;
    }

    void type_next(const QString& text, const char* button = "Open")
    {
        user.next_window([=, this](QWidget& window) {
            asked += message_of(window);
            WindowUser::type(text.isNull() ? password.text() : text);
            WindowUser::click(window, button);
        });
    }
    void type_password_next(const char* button = "Open") { type_next({}, button); }

    static QString message_of(const QWidget& window)
    {
        for (const QLabel* label : window.findChildren<QLabel*>())
            if (label->wordWrap())
                return label->text();
        return {};
    }

    QWidget main_window;
    ScriptedManager manager{&main_window};
    WindowUser user;
    QStringList asked; // the messages of the dialogs
    QStringList at_the_end;
};

QStringList texts(std::initializer_list<const char*> list)
{
    QStringList result;
    for (const char* text : list)
        result += QString::fromUtf8(text);
    return result;
}

}

TEST_F(MountManagerTest, OpensWithTheTypedPassword)
{
    manager.protect(password.text());
    manager.task_states = {Task::Running, Task::Running, Task::Done};
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    EXPECT_EQ(manager.mountObject(8), Error::Busy) << "another object would take the place of the first";
    EXPECT_FALSE(manager.errorText().isEmpty());
    expect(texts({"open 7 at F", "opened", "end: opened F"}));
}

TEST_F(MountManagerTest, AGivenPasswordAsksNothing)
{
    manager.protect(password.text());
    manager.red_button_digest = passwordDigest(password.text()); // only for typed ones
    manager.task_states = {Task::Done};
    EXPECT_EQ(manager.mountObject(7, password.text()), Error::Success);
    expect(texts({"open 7 at F", "opened", "end: opened F"}));
}

TEST_F(MountManagerTest, SaysWhenThePasswordIsWrong)
{
    manager.protect(password.text());
    type_next(QStringLiteral("sesame"));
    EXPECT_EQ(manager.mountObject(7), Error::WrongKey);
    EXPECT_TRUE(manager.errorText().startsWith(QStringLiteral("Open error: wrong password.")));
    expect({});
}

TEST_F(MountManagerTest, TheUserCanGiveUp)
{
    manager.protect(password.text());
    type_password_next("Cancel");
    EXPECT_EQ(manager.mountObject(7), Error::Cancelled);
    expect({});
}

TEST_F(MountManagerTest, TheRedButtonsPasswordOpensNothing)
{
    manager.protect(QStringLiteral("Другой"));
    manager.red_button_digest = passwordDigest(password.text());
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Cancelled);
    EXPECT_EQ(manager.getLetter(), 'F');

    // Another password of the same length and script.
    manager.red_button_digest = passwordDigest(QStringLiteral("Пароль"));
    manager.task_states = {Task::Done};
    type_next(QStringLiteral("Другой"));
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"red button", "open 7 at F", "opened", "end: opened F"}));
}

TEST_F(MountManagerTest, OpensWithTheUsersCertificateUnasked)
{
    const Cert alpha = imported_cert(L"alpha");
    PersonalStore personal;
    personal.add(alpha);
    manager.protect(password.text(), {made_cert(L"alpha")});
    manager.task_states = {Task::Done};
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F", "opened", "end: opened F"}));
}

TEST_F(MountManagerTest, TheComputersCertificatesComeFirst)
{
    manager.protect({}, {made_cert(L"alpha")});
    manager.server_result = Error::Success;
    manager.task_states = {Task::Done};
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"the computer opens at F", "opened", "end: opened F"}));
    manager.server_result = Error::AccessDenied; // no reason to try the user's own
    EXPECT_EQ(manager.mountObject(7), Error::AccessDenied);
}

TEST_F(MountManagerTest, WithoutItsCertificateThePasswordIsAsked)
{
    manager.protect({}, {made_cert(L"alpha")});
    EXPECT_EQ(manager.mountObject(7), Error::NothingAvailable);
    EXPECT_EQ(manager.errorText(), QStringLiteral("Open error: certificate not found."));

    manager.protect(password.text(), {made_cert(L"alpha")});
    manager.task_states = {Task::Done};
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F", "opened", "end: opened F"}));
}

TEST_F(MountManagerTest, WhenTheServiceFailsWithACertificateThePasswordIsAsked)
{
    manager.protect(password.text(), {made_cert(L"alpha")});
    manager.server_result = Error::Success;
    manager.task_states = {Task::Failed, Task::Done};
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"the computer opens at F", "open 7 at F", "opened", "end: opened F"}));
    EXPECT_EQ(asked, texts({"No certificate opens it"}));
}

TEST_F(MountManagerTest, AsksAgainUntilTheUserGivesUp)
{
    manager.protect(password.text());
    manager.task_states = {Task::Failed, Task::Failed};
    type_password_next();
    type_password_next();
    type_password_next("Cancel");
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F", "failed", "open 7 at F", "failed", "cancelled", "end: cancelled F"}));
}

TEST_F(MountManagerTest, AsksForAnotherLetterWhenItsOwnIsTaken)
{
    manager.protect({}, {made_cert(L"alpha")});
    manager.server_result = Error::Success;
    manager.object_letter = 'G';
    manager.task_states = {Task::Done};
    user.next_window([this](QWidget& window) {
        asked += message_of(window);
        WindowUser::press(Qt::Key_Escape); // changes nothing
        EXPECT_TRUE(window.isVisible());
        WindowUser::press(Qt::Key_Return);
    });
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"the computer opens at E", "opened", "end: opened E"}));
    EXPECT_EQ(asked, texts({"G is in use"}));
}

TEST_F(MountManagerTest, TellsWhatCannotBegin)
{
    manager.load_result = Error::NotFound;
    EXPECT_EQ(manager.mountObject(7), Error::NotFound);
    EXPECT_EQ(manager.errorText(), QStringLiteral("no such object"));
    manager.load_result = Error::Success;
    EXPECT_EQ(manager.mountObject(7), Error::Failure);
    EXPECT_EQ(manager.errorText(), QStringLiteral("Mount error: Unknown protection type"));
    manager.protect(password.text());
    manager.free_letters.clear();
    EXPECT_EQ(manager.mountObject(7), Error::Failure);
    EXPECT_EQ(manager.errorText(), QStringLiteral("Free system disk letters not found."));
    manager.request_result = Error::DriveLetterInUse;
    EXPECT_EQ(manager.mountObject(7, password.text()), Error::DriveLetterInUse);
    expect(texts({"open 7 at F"}));
}

TEST_F(MountManagerTest, AnOpenObjectIsOpenedAlready)
{
    manager.protect(password.text());
    manager.object_state = 4;
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"opened", "end: opened F"}));
}

TEST_F(MountManagerTest, IsGladWhenAnotherWindowHasOpenedItMeanwhile)
{
    manager.protect(password.text());
    manager.when_asked_for_the_red_button = [&] { // while this one asks for the password
        manager.object_state = 4;
        manager.object_letter = 'E';
        manager.request_result = Error::Busy;
    };
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F", "opened", "end: opened E"}));
}

TEST_F(MountManagerTest, ClosesAndTellsHowItEnded)
{
    const std::pair<std::deque<int>, const char*> ends[] = {
        {{Task::Running, Task::Done}, "closed"}, {{Task::Cancelled}, "cancelled"}, {{Task::Failed}, "failed"}, {{}, "failed"}};
    for (const auto& [states, end] : ends) {
        manager.happened.clear();
        manager.task_states = states;
        EXPECT_EQ(manager.unmountObject(7, QStringLiteral("Letters"), true), Error::Success);
        expect({QStringLiteral("close 7 by force"), QLatin1String(end), QStringLiteral("end: ") + QLatin1String(end) + QStringLiteral(" -")});
    }
    manager.request_result = Error::Busy;
    EXPECT_EQ(manager.unmountObject(7, QStringLiteral("Letters"), false), Error::Busy);
    at_the_end = manager.happened;
}

// Owners close by force when the ordinary way failed, as soon as they hear of it.
TEST_F(MountManagerTest, TheNextWorkCanBeginWhenOneEnds)
{
    QObject::connect(&manager, &MountManager::signalFinish, &manager, [this](MountManager::OperationResult result) {
        if (result == MountManager::Failed) {
            manager.task_states = {Task::Done};
            EXPECT_EQ(manager.unmountObject(7, {}, true), Error::Success);
        }
    });
    manager.task_states = {Task::Failed};
    EXPECT_EQ(manager.unmountObject(7, {}, false), Error::Success);
    expect(texts({"close 7", "failed", "end: failed -", "close 7 by force", "closed", "end: closed -"}));
}

TEST_F(MountManagerTest, StoppingIsSilentAndClosesTheDialog)
{
    manager.protect(password.text());
    user.next_window([this](QWidget&) {
        WindowUser::type(password.text());
        manager.stop();
    });
    EXPECT_EQ(manager.mountObject(7), Error::Cancelled);

    manager.task_states = {Task::Failed};
    type_password_next();
    user.next_window([this](QWidget&) { manager.stop(); });
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F", "failed"}));
}

// The main window hears of a lost connection while a request still waits for its answer.
TEST_F(MountManagerTest, ALostConnectionStopsItInTheMiddleOfARequest)
{
    manager.protect(password.text());
    manager.when_unreachable = [this] { manager.stop(); };
    manager.task_states = {Task::Running};
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    expect(texts({"open 7 at F"}));
}

// It used to go on with the next request, below a dialog that nobody could close.
TEST_F(MountManagerTest, ALostConnectionEndsTheSecondTryWithAPassword)
{
    manager.protect(password.text());
    manager.task_states = {Task::Failed};
    type_password_next();
    EXPECT_EQ(manager.mountObject(7), Error::Success);
    manager.when_asked_for_the_red_button = [this] {
        manager.stop();
        EXPECT_EQ(manager.mountObject(8), Error::Busy) << "the first has not come back yet";
    };
    type_password_next();
    expect(texts({"open 7 at F", "failed"}));
}

TEST_F(MountManagerTest, ShowsThatItWorks)
{
    const auto wait_dialog_is_open = [] {
        for (const QWidget* window : QApplication::topLevelWidgets())
            if (window->inherits("AddComponentDialog") && window->isVisible())
                return true;
        return false;
    };
    for (const bool show : {true, false}) {
        manager.happened.clear();
        manager.setShowProgress(show);
        manager.task_states = {Task::Running, Task::Done};
        EXPECT_EQ(manager.unmountObject(7, QStringLiteral("Letters"), false), Error::Success);
        EXPECT_EQ(wait_dialog_is_open(), show);
        expect(texts({"close 7", "closed", "end: closed -"}));
    }
}
