#include "client/connection/CPQtConnectionPipe.h"
#include "client/objects/ObjectManager.h"
#include "client/service/ServiceRequests.h"
#include "protocol/messages/SessionMessages.h"
#include "tests/support/ScriptedService.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

#include <QCoreApplication>

#include <atomic>

namespace {

constexpr uint64_t permissions_of_everybody = 15;

int argument_count = 0;

class Connection : public testing::Test {
protected:
    // Until the service is there: it may still be starting.
    bool connect_to(const std::string& name)
    {
        for (DWORD waited = 0; waited < WindowsService::patience_ms; waited += 10) {
            if (pipe.connectToService(name) == Error::Success)
                return true;
            Sleep(10);
        }
        return false;
    }

    bool becomes_disconnected()
    {
        for (DWORD waited = 0; waited < WindowsService::patience_ms && pipe.isConnected(); waited += 10) {
            QCoreApplication::processEvents();
            Sleep(10);
        }
        return !pipe.isConnected();
    }

    QCoreApplication application{argument_count, nullptr};
    CPQtConnectionPipe pipe{2000};
    std::atomic<int> losses = 0;
    QMetaObject::Connection counting = QObject::connect(
        &pipe, &CPQtConnectionPipe::disconnected, &pipe, [this] { ++losses; }, Qt::DirectConnection);
};

class Manager final : public ObjectManager {
    void getTaskErrorText(uint16_t, QString&) override {}
};

class RealService : public Connection {
protected:
    void SetUp() override
    {
        service.run(L"-install");
        ASSERT_EQ(service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
        ASSERT_TRUE(connect_to("tovex"));
    }

    // What a window does with its permissions: nothing but the right ones may come as a success.
    static ErrorCode ask(ConnectionInterface& connection)
    {
        Permissions permissions;
        QString text;
        const ErrorCode result = ServiceRequests(&connection).getPermissions(permissions, text);
        EXPECT_EQ(permissions.bits(), result == Error::Success ? permissions_of_everybody : 0);
        EXPECT_EQ(text.isEmpty(), result == Error::Success);
        return result;
    }

    const WindowsService service{L"tovex", WindowsService::folder_of_tests() / "tovex.exe"};
};

// The greeting is answered by the scripted service itself.
ScriptedService::Script after_greeting(ScriptedService::Script script)
{
    return [script](CPServerConnectionPipe& connection, const NetPacket& request) {
        if (CPMHelloReq().read_packet(request) == Error::Success)
            return ScriptedService::send(connection, CPMSuccessReply());
        return script(connection, request);
    };
}

// A header and so many bytes, of which the first are given.
std::vector<uint8_t> frame(size_t payload, const std::vector<uint8_t>& start)
{
    std::vector<uint8_t> bytes(4 + payload);
    bytes[2] = uint8_t(bytes.size() >> 8);
    bytes[3] = uint8_t(bytes.size());
    std::ranges::copy(start, bytes.begin() + 4);
    return bytes;
}

}

TEST_F(RealService, AnswersTwoThreadsThatAskAtOnceEachItsOwnQuestion)
{
    EXPECT_EQ(pipe.connectToService(), Error::Busy);
    std::jthread other([this] {
        for (int i = 0; i < 200; ++i) {
            CPMGetParamReq unknown;
            unknown.name = L"no such parameter";
            CPMGetParamReply reply;
            const auto [result, service_code] = pipe.request(unknown, reply);
            EXPECT_EQ(result, Error::ErrorReply);
            EXPECT_EQ(service_code, Error::InvalidArgument);
        }
    });
    for (int i = 0; i < 200; ++i)
        EXPECT_EQ(ask(pipe), Error::Success);
    other.join();
    EXPECT_EQ(losses, 0);
}

TEST_F(RealService, AnswersWhatEveryWindowAsks)
{
    QString text, server;
    const ServiceRequests service_requests(&pipe);
    int mode = -1, connected = -1;
    EXPECT_EQ(service_requests.setObjectsDataUpdating(text), Error::Success) << text.toStdString();
    EXPECT_EQ(service_requests.getControlModeInfo(mode, connected, server, text), Error::Success) << text.toStdString();
    CertList certificates;
    EXPECT_EQ(service_requests.getUserMasterCerts(certificates, text), Error::Success) << text.toStdString();

    Manager manager;
    manager.setConnection(&pipe);
    EXPECT_EQ(manager.getCServerCertList(certificates, text), Error::Success) << text.toStdString();
    QStringList letters;
    EXPECT_EQ(manager.fillLettersList(letters, text), Error::Success) << text.toStdString();
    EXPECT_FALSE(letters.contains(QStringLiteral("C")));
    QList<ObjectManager::AlgorithmData> algorithms;
    EXPECT_EQ(manager.getListRemoveAlgorithm(31, algorithms, text), Error::Success) << text.toStdString();
    EXPECT_FALSE(algorithms.isEmpty());
    int state = 0;
    EXPECT_EQ(manager.getTaskState(state, text), Error::NotFound) << "no task was started";
    CPMRmtDiskListReply drives;
    EXPECT_EQ(pipe.request(CPMRmtDiskListReq(), drives).code(), Error::NotFound);
}

TEST_F(RealService, MayStopOrBeKilledAndComeBackWhileTwoThreadsAsk)
{
    for (int round = 0; round < 4; ++round) {
        std::atomic<int> answers = 0;
        const auto ask_until_it_fails = [&] {
            while (ask(pipe) == Error::Success)
                ++answers;
        };
        std::jthread other(ask_until_it_fails);
        std::jthread end([&] {
            while (answers < 20)
                Sleep(1);
            EXPECT_TRUE(round % 2 ? service.kill() : service.stop());
        });
        ask_until_it_fails();
        other.join();
        end.join();
        EXPECT_FALSE(pipe.isConnected());
        EXPECT_EQ(losses, round + 1) << "one of the threads tells it, once";
        EXPECT_EQ(ask(pipe), Error::NotConnected);

        ASSERT_TRUE(service.start());
        ASSERT_TRUE(connect_to("tovex"));
        EXPECT_EQ(ask(pipe), Error::Success);
    }
}

TEST_F(RealService, IsMissedAlsoWhenNobodyAsks)
{
    ASSERT_TRUE(service.stop());
    EXPECT_TRUE(becomes_disconnected());
    EXPECT_EQ(losses, 1);
    pipe.slotDisconnect();
    EXPECT_EQ(losses, 2) << "whoever closes the connection by hand is told in any case";
}

TEST_F(Connection, TellsWhyTheGreetingFailed)
{
    EXPECT_EQ(pipe.connectToService("nobody"), Error::Failure);
    EXPECT_FALSE(pipe.isConnected());

    const ScriptedService service(L"refusing", [](CPServerConnectionPipe& connection, const NetPacket&) {
        return ScriptedService::send(connection, CPMErrorReply(Error::AccessDenied));
    });
    ErrorCode result = Error::Failure;
    while (result == Error::Failure) // it may still be starting
        result = pipe.connectToService("refusing");
    EXPECT_EQ(result, Error::AccessDenied);
    EXPECT_TRUE(pipe.isConnected());
    pipe.disconnectFromService();
    EXPECT_FALSE(pipe.isConnected());
    EXPECT_EQ(losses, 0);
}

TEST_F(Connection, TakesNoBadAnswerForAGoodOne)
{
    const std::vector<uint8_t> permissions{0x06, 0x03, 0, 0, 0, 0, 0, 0, 0, 15}; // type and bits
    const std::vector<uint8_t> hello_type{0x00, 0x02};
    const struct {
        const char* name;
        std::vector<uint8_t> answer;
        ErrorCode result;
        ErrorCode code;
        bool stays_connected;
    } cases[] = {
        {"the reply", frame(10, permissions), Error::Success, Error::Success, true},
        {"the largest reply", frame(32768, permissions), Error::Success, Error::Success, true},
        {"a refusal", {0, 0, 0, 8, 0, 1, 0, 7}, Error::ErrorReply, Error::AccessDenied, true},
        {"a refusal without a reason", {0, 0, 0, 8, 0, 1, 0, 0}, Error::ErrorReply, Error::InputOutput, true},
        {"another type", frame(2, hello_type), Error::InvalidArgument, Error::InputOutput, true},
        {"no type", frame(1, {}), Error::MalformedData, Error::InputOutput, true},
        {"a reply that ends too early", frame(5, {0x06, 0x03}), Error::MalformedData, Error::InputOutput, true},
        {"a length below the header's", {0, 0, 0, 3}, Error::MalformedData, Error::InputOutput, false},
        {"too large a reply", frame(32769, permissions), Error::MalformedData, Error::InputOutput, false},
        {"half a reply", {0, 0, 0, 14, 0x06, 0x03}, Error::InputOutput, Error::InputOutput, false},
        {"nothing", {}, Error::InputOutput, Error::InputOutput, false},
    };
    const std::vector<uint8_t>* answer = nullptr;
    const ScriptedService service(L"scripted", after_greeting([&](CPServerConnectionPipe& connection, const NetPacket&) {
        return ScriptedService::send(connection, *answer);
    }));
    for (const auto& test : cases) {
        SCOPED_TRACE(test.name);
        answer = &test.answer;
        ASSERT_TRUE(pipe.isConnected() || connect_to("scripted"));
        losses = 0;
        CPMPermissionsReply reply;
        const RequestOutcome outcome = pipe.request(CPMPermissionsReq(), reply);
        EXPECT_EQ(outcome.result, test.result);
        EXPECT_EQ(outcome.code(), test.code);
        EXPECT_EQ(reply.permissions, test.result == Error::Success ? permissions_of_everybody : 0);
        EXPECT_EQ(pipe.isConnected(), test.stays_connected);
        EXPECT_EQ(losses, test.stays_connected ? 0 : 1);
    }
}

TEST_F(Connection, MayBeUsedByWhoeverHearsOfItsLoss)
{
    const ScriptedService service(L"closing", after_greeting([](CPServerConnectionPipe&, const NetPacket&) { return false; }));
    ASSERT_TRUE(connect_to("closing"));
    ErrorCode inner = Error::Success;
    QObject::connect(&pipe, &CPQtConnectionPipe::disconnected, &pipe, [&] {
        CPMPermissionsReply reply;
        inner = pipe.request(CPMPermissionsReq(), reply).result;
    });
    CPMPermissionsReply reply;
    EXPECT_EQ(pipe.request(CPMPermissionsReq(), reply).result, Error::InputOutput);
    EXPECT_EQ(inner, Error::NotConnected);
    EXPECT_FALSE(pipe.isBusy());
}

// What is cancelled may have to put a file system right first. Whoever gave up would lose sight of the disk.
TEST_F(Connection, WaitsAsLongAsAServiceNeedsToStopItsWork)
{
    const ScriptedService service(L"stopping", after_greeting([](CPServerConnectionPipe& connection, const NetPacket&) {
        Sleep(2500); // longer than for other answers
        return ScriptedService::send(connection, CPMSuccessReply());
    }));
    ASSERT_TRUE(connect_to("stopping"));
    CPMSuccessReply reply;
    EXPECT_EQ(pipe.request(CPMTaskCancelReq(), reply).result, Error::Success);
    EXPECT_TRUE(pipe.isConnected());
}
