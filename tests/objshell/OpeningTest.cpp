#include "client/connection/CPQtConnectionPipe.h"
#include "client/objects/ObjectManager.h"
#include "objshell/Program.h"
#include "objshell/opening/AutoMountRun.h"
#include "objshell/opening/ObjectJob.h"
#include "objshell/opening/ObjectKinds.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "tests/support/ScriptedConnection.h"
#include "tests/windows/WindowUser.h"

#include <QApplication>
#include <QDir>
#include <QFile>
#include <QSignalSpy>
#include <QTableView>
#include <QToolButton>

namespace {

constexpr uint16_t Closed = ObjectFullInfo::Closed, Open = ObjectFullInfo::Open;

CPCryptoObjectInfo object(uint32_t id, uint16_t state, bool auto_mount = false)
{
    CPCryptoObjectInfo info;
    info.object_id = id;
    info.state = state;
    info.location = L"C:\\Мой " + std::to_wstring(id) + L".ovk";
    info.auto_mount = auto_mount;
    return info;
}

// The plug-ins of the main window are installed, and the service is a scripted one.
class Opening : public testing::Test {
protected:
    Opening()
    {
        QDir().mkpath(plugins);
        for (const ObjectKind& kind : objectKinds()) {
            kind.requests.setConnection(&service);
            QFile(plugins + QLatin1String(kind.plugin)).open(QIODevice::WriteOnly);
        }
    }
    ~Opening() override
    {
        QDir(plugins).removeRecursively();
        for (const ObjectKind& kind : objectKinds())
            kind.requests.setConnection(nullptr);
    }

    void list(const std::vector<CPCryptoObjectInfo>& objects)
    {
        CPMCryptoObjectListReply reply;
        reply.total = uint32_t(objects.size());
        reply.items = objects;
        service.answer(reply);
    }
    // Somebody else has opened it meanwhile, so there is nothing more to ask.
    void find_open(uint32_t id, char letter)
    {
        CPMCryptoObjectInfoReply reply;
        reply.info = object(id, Open);
        reply.info.letter = uint16_t(letter);
        service.answer(reply);
    }

    // Two containers to open, the first with a password.
    void list_protected()
    {
        list({});
        list({object(1, Closed, true), object(2, Closed, true)});
        CPMCryptoObjectInfoReply container;
        container.info = object(1, Closed);
        container.info.protection = CPCryptoObjectInfo::ByPassword;
        service.answer(container);
        CPMMountPointsReply letters;
        letters.letters = {"F"};
        service.answer(letters);
    }

    const QString plugins = QCoreApplication::applicationDirPath() + QStringLiteral("/plugins/");
    ScriptedConnection service;
    WindowUser user;
};

QTableView* table(AutoMountRun& run) { return run.dialog().findChild<QTableView*>(); }

QStringList column(AutoMountRun& run, int column)
{
    QStringList texts;
    for (int row = 0; row < table(run)->model()->rowCount(); ++row)
        texts += table(run)->model()->index(row, column).data().toString();
    return texts;
}

QStringList texts(std::initializer_list<const char*> list)
{
    QStringList result;
    for (const char* text : list)
        result += QString::fromUtf8(text);
    return result;
}

}

TEST_F(Opening, AtLogonTakesDisksFirstAndOnlyMarkedContainers)
{
    list({object(1, Closed), object(2, Open), object(3, ObjectFullInfo::Unavailable)});
    list({object(1, Closed), object(2, Closed, true), object(3, Open, true)});
    find_open(1, 'E');
    find_open(2, 'F');
    AutoMountRun run;
    QSignalSpy finished(&run, &AutoMountRun::finished);
    EXPECT_EQ(run.autoMountAll(), Error::Success);
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(column(run, 0), texts({"C:\\Мой 1.ovk", "Мой 2.ovk"}));
    EXPECT_EQ(column(run, 1), texts({"E [ ]", "F [ ]"}));
    EXPECT_EQ(service.last<CPMDiskInfoReq>().object_id, 1u);
    EXPECT_EQ(service.last<CPMContainerInfoReq>().object_id, 2u);
}

TEST_F(Opening, AtLogonGoesOnAfterAFailureWhichCanBeRepeated)
{
    list({});
    list({object(1, Closed, true), object(2, Closed, true)});
    service.refuse(Error::Failure, MessageType::ContainerInfoReq);
    find_open(2, 'F');
    AutoMountRun run;
    QSignalSpy finished(&run, &AutoMountRun::finished);
    user.answer("Ok");
    EXPECT_EQ(run.autoMountAll(), Error::Success);
    EXPECT_FALSE(finished.wait(2500)) << "the user has not seen to the failure";
    EXPECT_EQ(column(run, 2), texts({"Error", "Opened"}));
    EXPECT_TRUE(run.dialog().isVisible());

    find_open(1, 'E');
    WindowUser::click(*table(run)->indexWidget(table(run)->model()->index(0, 3))->findChild<QToolButton*>());
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(column(run, 2), texts({"Opened", "Opened"}));
}

TEST_F(Opening, AtLogonEndsWithOneMessageWhenTheServiceLeaves)
{
    list({});
    list({object(1, Closed, true), object(2, Closed, true), object(3, Closed, true)});
    find_open(1, 'E');
    service.fail(Error::NotConnected, MessageType::ContainerInfoReq);
    AutoMountRun run;
    QSignalSpy finished(&run, &AutoMountRun::finished);
    EXPECT_EQ(run.autoMountAll(), Error::Success);
    service.before_answer = [&](CPType) { service.connected = false; };
    user.answer("Ok");
    EXPECT_TRUE(finished.wait());
    EXPECT_EQ(service.count(MessageType::ContainerInfoReq), 2u);

    service.before_answer = nullptr;
    service.connected = true;
    list({});
    list({object(1, Closed, true)});
    service.refuse(Error::Failure, MessageType::ContainerInfoReq);
    AutoMountRun resting;
    QSignalSpy ended(&resting, &AutoMountRun::finished);
    user.answer("Ok");
    EXPECT_EQ(resting.autoMountAll(), Error::Success);
    resting.slotDisconnected();
    EXPECT_EQ(ended.count(), 1) << "the service will start another one";
}

TEST_F(Opening, AtLogonSaysWhichOneDidNotOpen)
{
    list_protected();
    find_open(2, 'F');
    AutoMountRun run;
    user.next_window([](QWidget&) {
        WindowUser::type(QStringLiteral("typo"));
        WindowUser::press(Qt::Key_Return);
    });
    user.answer("Ok");
    EXPECT_EQ(run.autoMountAll(), Error::Success);
    EXPECT_TRUE(user.last_message().contains(QString::fromUtf8("Мой 1.ovk:\nOpen error: wrong password."))) << user.last_message().toStdString();
}

TEST_F(Opening, AtLogonLeavesNoQuestionBesideThatOfTheReturnedService)
{
    list_protected();
    AutoMountRun run;
    QSignalSpy finished(&run, &AutoMountRun::finished);
    user.next_window([&](QWidget&) {
        service.connected = false;
        run.slotDisconnected();
    });
    EXPECT_EQ(run.autoMountAll(), Error::NotConnected);
    EXPECT_EQ(finished.count(), 1);
    EXPECT_EQ(service.count(MessageType::ContainerInfoReq), 1u);
}

TEST_F(Opening, AtLogonCanBeEndedFromTheTrayWhileItAsksForAPassword)
{
    list_protected();
    user.next_window([](QWidget&) {
        for (QWidget* window : QApplication::topLevelWidgets())
            if (auto* dialog = qobject_cast<AutoMountDialog*>(window))
                emit dialog->signalQuit();
    });
    CPQtConnectionPipe unused;
    EXPECT_EQ(runCommand({.job = Command::AutoMount, .path = {}, .object = 0, .files = {}}, unused), 0);
    EXPECT_EQ(service.count(MessageType::ContainerInfoReq), 1u) << "it goes on with the next container";
}

TEST_F(Opening, AtLogonEndsAtOnceWithoutAnythingToOpen)
{
    list({});
    list({object(1, Closed)});
    EXPECT_EQ(AutoMountRun().autoMountAll(), Error::NotFound);
    service.refuse(Error::Failure, MessageType::DiskListReq);
    EXPECT_NE(AutoMountRun().autoMountAll(), Error::Success);
    QDir(plugins).removeRecursively();
    const size_t asked = service.requests().size();
    EXPECT_EQ(AutoMountRun().autoMountAll(), Error::NotFound);
    EXPECT_EQ(service.requests().size(), asked) << "the product has no such objects";
}

TEST_F(Opening, FromExplorerDoesNothingThatIsDoneAlready)
{
    const QString first = QStringLiteral("c:\\МОЙ 1.OVK"), second = QStringLiteral("C:\\Мой 2.ovk");
    for (int i = 0; i < 3; ++i)
        list({object(1, Open), object(2, Closed)});
    ObjectJob job;
    EXPECT_EQ(job.openContainerByPath(first), Error::Failure);
    EXPECT_EQ(job.closeContainerByPath(second), Error::Failure);
    user.answer("Ok");
    EXPECT_EQ(job.closeContainerByPath(QStringLiteral("C:\\3.ovk")), Error::Failure);
    EXPECT_EQ(user.last_message(), QStringLiteral("Error close cryptocontainer"));
    EXPECT_EQ(service.requests().size(), 3u);
}

TEST_F(Opening, FromExplorerKeepsANewContainerOnlyWhenItsOpeningBegins)
{
    list({});
    CPMContainerIdReply id;
    id.object_id = 7;
    service.answer(id);
    service.refuse(Error::Failure, MessageType::ContainerInfoReq);
    ObjectJob job;
    user.answer("Ok");
    EXPECT_NE(job.openContainerByPath(QStringLiteral("C:\\neu.ovk")), Error::Success);
    EXPECT_EQ(service.last<CPMContainerAddReq>().path, L"C:\\neu.ovk");
    EXPECT_EQ(service.last<CPMContainerAddReq>().letter, 'A');
    EXPECT_EQ(service.last<CPMContainerAutoMountReq>().object_id, 7u);
    EXPECT_EQ(service.last<CPMContainerRemoveFromListReq>().object_id, 7u);
}

TEST_F(Opening, FromExplorerLeavesAMovedContainerInTheList)
{
    list({object(7, ObjectFullInfo::Unavailable), object(8, Closed)});
    CPMContainerIdReply id;
    id.object_id = 7;
    service.answer(id);
    service.refuse(Error::Failure, MessageType::ContainerInfoReq); // as little comes of it as of a cancelled password
    ObjectJob job;
    user.answer("Ok");
    EXPECT_NE(job.openContainerByPath(QStringLiteral("C:\\moved.ovk")), Error::Success);
    EXPECT_EQ(service.count(MessageType::ContainerAutoMountReq), 0) << "its user has decided about that";
    EXPECT_EQ(service.count(MessageType::ContainerRemoveFromListReq), 0);
}
