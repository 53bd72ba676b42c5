#include "common/memory/PseudoRandomFill.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/pipe/CPServerPipe.h"
#include "service/core/TovexOptions.h"
#include "service/core/sessions/SessionManager.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/tasks/Task.h"
#include "service/users/UserManager.h"
#include "standins/client/PipeClient.h"
#include "tests/support/HiddenText.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <atomic>
#include <functional>
#include <thread>

using namespace testing;

namespace {

constexpr wchar_t pipe_name[] = L"tovex-users-test";
constexpr int32_t patience_ms = 20000;

bool soon(const std::function<bool()>& condition)
{
    for (int i = 0; i < patience_ms / 10; ++i) {
        if (condition())
            return true;
        Sleep(10);
    }
    return false;
}

class Client {
public:
    // The answer, or what went wrong: the service's own code when it answered with an error.
    template <class Reply = CPMSuccessReply> ErrorCode ask(const CPMessage& request, Reply&& reply = {})
    {
        send(request);
        return answer(std::forward<Reply>(reply));
    }
    template <class Reply = CPMSuccessReply> ErrorCode answer(Reply&& reply = {})
    {
        NetPacket packet;
        if (m_pipe.receive_packet(packet, patience_ms) != Error::Success)
            return Error::TimeOut;
        CPMErrorReply error;
        if (error.read_packet(packet) == Error::Success)
            return error.result;
        return reply.read_packet(packet);
    }
    void send(const CPMessage& request)
    {
        NetPacket packet;
        request.write_packet(packet);
        m_pipe.send_packet(packet);
    }
    void leave() { m_pipe.close(); }

private:
    PipeClient m_pipe{pipe_name};
};

class Greeted : public Client {
public:
    Greeted() { EXPECT_EQ(ask(CPMHelloReq()), Error::Success); }
};

// Works until it is cancelled.
class EndlessTask final : public Task {
public:
    explicit EndlessTask(std::atomic<int>& running) : Task(1), m_running(running) {}

private:
    void run() override
    {
        ++m_running;
        while (progress().is_running())
            Sleep(5);
        --m_running;
    }

    std::atomic<int>& m_running;
};

// Handlers that every client shares, in place of those for disks and containers.
class SharedRequests final : public Resource {
public:
    void register_handlers(CPMessageDispatcher<Session>& dispatcher) override
    {
        dispatcher.add_handler(&SharedRequests::on_start, *this);
        dispatcher.add_handler(&SharedRequests::on_failure, *this);
        dispatcher.add_handler(&SharedRequests::on_late_failure, *this);
        dispatcher.add_handler(&SharedRequests::on_too_much, *this);
        dispatcher.add_handler(&SharedRequests::on_new_disk, *this);
        dispatcher.add_handler(&SharedRequests::on_new_password, *this);
    }

    std::atomic<int> running_tasks = 0;

private:
    void on_start(const CPMDiskMountByComputerCertsReq&, Session& session)
    {
        if (!session.can_start_task())
            return session.send(CPMErrorReply(Error::Busy));
        session.start_task(make_task<EndlessTask>(running_tasks));
        session.send(CPMSuccessReply());
    }
    void on_failure(const CPMRmtDiskListReq&, Session&) { throw ErrorCodeException(Error::NoSpace, "full"); }
    void on_late_failure(const CPMMountPointsReq&, Session& session)
    {
        session.send(CPMSuccessReply());
        throw std::runtime_error("after the answer");
    }
    void on_too_much(const CPMListEncAlgReq&, Session& session)
    {
        CPMListAlgReply reply;
        reply.algorithms.push_back({1, std::wstring(40000, L'x'), L""});
        session.send(reply);
    }
    void on_new_disk(const CPMDiskCreateReq&, Session& session) { session.send(CPMSuccessReply()); }
    void on_new_password(const CPMDiskChangeProtectionReq&, Session& session) { session.send(CPMSuccessReply()); }
};

struct IdleObserver final : UserManager::Observer {
    void on_login(const UserIdentity&, const std::shared_ptr<const UserToken>&) override
    {
        while (is_logon_slow)
            Sleep(5);
    }
    void on_logout(const UserIdentity&) override {}

    std::atomic<bool> is_logon_slow = false;
};

class Sessions : public Test {
protected:
    void SetUp() override
    {
        auto options = std::make_unique<TovexOptions>();
        options->options_file = m_folder / L"tovex.ini";
        TovexOptionsGlobal::publish(std::move(options));
        users.init(L"", "center.example", L"accounting");
        ASSERT_EQ(me.current(), Error::Success);
        m_service.add_resource(shared);
        m_pipe.init(
            pipe_name, [this](CPServerConnectionPipe& connection) { return m_sessions.on_connect(connection); },
            [this](CPServerConnectionPipe& connection) { m_sessions.on_disconnect(connection); });
        m_server = std::thread([this] { m_pipe.run(); });
        ASSERT_TRUE(soon([] { return WaitNamedPipeW((LR"(\\.\pipe\)" + std::wstring(pipe_name)).c_str(), 1); }));
    }
    void TearDown() override { stop(); }

    void stop()
    {
        m_pipe.stop();
        if (m_server.joinable())
            m_server.join();
    }

    std::shared_ptr<UserContext> my_context() { return users.find_context(me); }

    UserIdentity me;
    IdleObserver observer;
    ManagedParts managed;
    UserManager users{observer, managed};
    SharedRequests shared;
    ObjectsUpdater updater;

private:
    const TemporaryFolder m_folder;
    CPMessageDispatcher<Session> m_service;
    SessionManager m_sessions{m_service, users, updater};
    CPServerPipe m_pipe{50};
    std::thread m_server;
};

}

TEST_F(Sessions, ClientIsServedOnlyAfterItsHello)
{
    Client client;
    client.send(CPMPermissionsReq()); // without an answer: the next one belongs to the hello
    EXPECT_EQ(client.ask(CPMHelloReq(uint16_t(2))), Error::UnsupportedVersion);
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::Success);
    CPMPermissionsReply permissions;
    EXPECT_EQ(client.ask(CPMPermissionsReq(), permissions), Error::Success);
    EXPECT_EQ(permissions.permissions, 15u);
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::NotFound); // it is bound for good
}

TEST_F(Sessions, UserIsServedOnlyWhileLoggedOn)
{
    users.logout_all();
    Client client;
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::Failure);
    users.on_logon(1);
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::Success);
    users.logout_all();
    EXPECT_EQ(client.ask(CPMPermissionsReq()), Error::AccessDenied);
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::Failure);
    users.on_logon(1);
    EXPECT_EQ(client.ask(CPMPermissionsReq()), Error::AccessDenied);
    EXPECT_EQ(client.ask(CPMHelloReq()), Error::Success);
    EXPECT_EQ(client.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
}

TEST_F(Sessions, EveryRequestGetsOneAnswerWhateverItsHandlerDoes)
{
    Greeted client;
    EXPECT_EQ(client.ask(CPMRmtDiskListReq()), Error::NoSpace);
    EXPECT_EQ(client.ask(CPMMountPointsReq()), Error::Success);
    EXPECT_EQ(client.ask(CPMListEncAlgReq()), Error::NoSpace); // larger than a packet
    EXPECT_EQ(client.ask(CPMRmtDiskEntryListReq()), Error::NotFound); // nobody handles it
    EXPECT_EQ(client.ask(::Message<MessageType::GetParamReq>()), Error::MalformedData);
    EXPECT_EQ(client.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
}

TEST_F(Sessions, NoPasswordOrKeyStaysInMemoryAfterTheAnswer)
{
    Greeted client;
    for (const char* text : {"brief-7", "a password of some length"}) {
        const HiddenText password(text);
        {
            std::wstring typed = password.shown();
            CPMDiskCreateReq creation;
            CPMDiskChangeProtectionReq change;
            creation.password = change.password = typed;
            creation.key_bytes.set(typed.data(), typed.size() * sizeof(wchar_t));
            fill_pseudo_random_wstring(typed);
            EXPECT_EQ(client.ask(creation), Error::Success);
            EXPECT_EQ(client.ask(change), Error::Success);
        }
        client.ask(CPMPermissionsReq()); // by its answer the session is done with the others
        EXPECT_EQ(password.copies_in_memory<char>(), 0) << text;
        EXPECT_EQ(password.copies_in_memory<wchar_t>(), 0) << text;
    }
}

TEST_F(Sessions, FiveClientsAtATimeAndTheSixthWhenOneHasLeft)
{
    std::vector<Greeted> clients(5);
    EXPECT_EQ(Client().ask(CPMHelloReq()), Error::TimeOut);
    for (Client& client : clients)
        EXPECT_EQ(client.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
    clients[2].leave();
    EXPECT_TRUE(soon([] { return Client().ask(CPMHelloReq()) == Error::Success; }));
}

TEST_F(Sessions, NobodyIsKeptOutByClientsThatNeverGreet)
{
    Greeted present;
    std::vector<std::unique_ptr<PipeClient>> silent;
    for (int i = 0; i < 100; ++i)
        silent.push_back(std::make_unique<PipeClient>(pipe_name));
    EXPECT_TRUE(soon([] { return Client().ask(CPMHelloReq()) == Error::Success; }));
    EXPECT_EQ(present.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
}

TEST_F(Sessions, NobodyIsSentAwayWhoWaitsForALogon)
{
    users.logout_all();
    observer.is_logon_slow = true;
    std::thread logon([this] { users.on_logon(1); });
    Sleep(100);
    std::vector<Client> waiting(3);
    for (Client& client : waiting)
        client.send(CPMHelloReq());
    const std::vector<Client> others(10); // of users who log on at the same time
    Sleep(100);
    observer.is_logon_slow = false;
    logon.join();
    for (Client& client : waiting)
        EXPECT_EQ(client.answer(), Error::Success);
}

TEST_F(Sessions, TaskEndsWhenItsClientLeaves)
{
    Greeted client, other;
    EXPECT_EQ(client.ask(CPMDiskMountByComputerCertsReq()), Error::Success);
    EXPECT_EQ(client.ask(CPMDiskMountByComputerCertsReq()), Error::Busy);
    EXPECT_EQ(other.ask(CPMTaskProgressReq(), CPMTaskProgressReply()), Error::NotFound);
    CPMTaskProgressReply progress;
    EXPECT_EQ(client.ask(CPMTaskProgressReq(), progress), Error::Success);
    EXPECT_EQ(progress.state, TaskProgressInfo::Running);
    EXPECT_TRUE(soon([&] { return shared.running_tasks == 1; }));
    client.leave();
    EXPECT_TRUE(soon([&] { return shared.running_tasks == 0; }));
    EXPECT_EQ(other.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
}

TEST_F(Sessions, StopEndsTheTasksOfClientsThatStay)
{
    Greeted client;
    EXPECT_EQ(client.ask(CPMDiskMountByComputerCertsReq()), Error::Success);
    EXPECT_TRUE(soon([&] { return shared.running_tasks == 1; }));
    stop();
    EXPECT_EQ(shared.running_tasks, 0);
    EXPECT_EQ(client.ask(CPMPermissionsReq()), Error::TimeOut);
}

TEST_F(Sessions, StopDoesNotWaitForAClientThatReadsNothing)
{
    Greeted silent, other;
    silent.send(CPMPermissionsReq());
    EXPECT_EQ(other.ask(CPMPermissionsReq(), CPMPermissionsReply()), Error::Success);
    stop();
}

TEST_F(Sessions, MasterCertificatesComeInPagesThatFit)
{
    SecurityPolicy policy;
    Greeted client;
    CPMMasterCertsReply page;
    const auto ask = [&](uint32_t start, uint32_t count) {
        CPMUserMasterCertsReq request;
        request.set_range(start, count);
        return client.ask(request, page);
    };
    EXPECT_EQ(ask(0, 16), Error::PastEnd);

    for (const wchar_t* name : {L"alpha", L"bravo", L"charlie"})
        policy.add_certificate(made_cert(name));
    my_context()->store_security_policy(policy);
    EXPECT_EQ(ask(0, 16), Error::Success);
    EXPECT_EQ(page.total, 3u);
    EXPECT_THAT(page.certificates, UnorderedElementsAreArray(policy.certificates()));
    EXPECT_EQ(ask(2, 0), Error::Success);
    EXPECT_THAT(page.certificates, ElementsAre(made_cert(L"charlie")));
    EXPECT_EQ(ask(3, 16), Error::PastEnd);

    policy.add_certificate(made_cert(L"large")); // alone too large for a packet
    my_context()->store_security_policy(policy);
    EXPECT_EQ(ask(0, 16), Error::Success);
    EXPECT_EQ(page.certificates.size(), 3u);
    EXPECT_EQ(ask(3, 16), Error::NoSpace);
}

TEST_F(Sessions, DirectoriesAreTheServicesOwnUnlessOthersArePrescribed)
{
    Greeted client;
    CPMGetParamReply reply;
    const auto get = [&](uint8_t kind, const wchar_t* name) { return client.ask(CPMGetParamReq(kind, name), reply); };
    const auto set = [&](uint8_t kind, const wchar_t* name, const std::vector<uint8_t>& data) {
        CPMSetParamReq request;
        request.group = kind;
        request.name = name;
        request.data = data;
        return client.ask(request);
    };
    const std::vector<uint8_t> own{1, 0, 255};
    EXPECT_EQ(get(0, L"ldap_directories"), Error::Success);
    EXPECT_TRUE(reply.data.empty());
    EXPECT_EQ(set(0, L"local_ldap_directories", own), Error::Success);
    EXPECT_EQ(get(0, L"ldap_directories"), Error::Success);
    EXPECT_EQ(reply.data, own);
    EXPECT_EQ(get(0, L"ldap_directories_priority"), Error::Success);
    EXPECT_EQ(reply.number, 1u);

    LDAPDirectorySettings settings;
    settings.directories.insert({L"staff", L"ldap.example", L"", {}, L""});
    std::vector<uint8_t> prescribed;
    LDAPDirectorySettings::encode(settings, prescribed);
    EXPECT_EQ(my_context()->set_ldap_directories(prescribed), Error::Success);
    EXPECT_EQ(get(0, L"ldap_directories"), Error::Success);
    EXPECT_EQ(reply.data, prescribed);
    EXPECT_EQ(get(0, L"local_ldap_directories"), Error::Success);
    EXPECT_EQ(reply.data, own);

    EXPECT_EQ(get(1, L"ldap_directories"), Error::InvalidArgument);
    EXPECT_EQ(get(0, L"Local_ldap_directories"), Error::InvalidArgument);
    EXPECT_EQ(set(0, L"ldap_directories", own), Error::InvalidArgument);
    EXPECT_EQ(set(1, L"local_ldap_directories", own), Error::InvalidArgument);
    EXPECT_EQ(set(0, L"tovex_objects_data_updating", {}), Error::InvalidArgument);
}

TEST_F(Sessions, CentralManagementReachesItsUser)
{
    struct Center final : ControlCenterSession {
        uint32_t now = 0;
        uint32_t state() const override { return now; }
        void write_log(const LogMessage&) override {}
    };
    Greeted client;
    const auto center = std::make_shared<Center>();
    const auto shown = [&](uint32_t state) {
        center->now = state;
        CPMControlModeInfoReply info;
        EXPECT_EQ(client.ask(CPMControlModeInfoReq(), info), Error::Success);
        return int(info.management_state);
    };
    EXPECT_EQ(shown(5), 0) << "before it is there";
    my_context()->set_control_center(center);
    EXPECT_THAT((std::vector{shown(0), shown(1), shown(2), shown(3), shown(4), shown(5), shown(6)}), ElementsAre(0, 1, 0, 1, 1, 2, 0));

    ControlCenterSession::SysUtilsInterface& user = *my_context();
    EXPECT_EQ(user.user_identity(), me);
    EXPECT_EQ(user.group_name(), L"accounting");
    ASSERT_EQ(managed.red_button.load(TovexOptionsGlobal::instance().options_file), Error::Success);
    RedButtonSettings settings;
    settings.enabled = true;
    StreamBuffer record;
    FormatStream stream(&record);
    settings.write(stream);
    EXPECT_EQ(user.set_red_button_settings(record.bytes(), true), Error::Success);
    record.bytes()[0] = 2;
    EXPECT_EQ(user.set_red_button_settings(record.bytes(), true), Error::UnsupportedVersion);
    RedButtonSettings current;
    bool from_central = false;
    managed.red_button.get_settings(current, from_central);
    EXPECT_EQ(current, settings);
    EXPECT_TRUE(from_central);
}

TEST_F(Sessions, ObjectsAreUpdatedWhileAClientThatAskedForItIsThere)
{
    struct Objects final : UpdatedObjectInterface {
        std::atomic<int> rounds = 0;
        void collect_update_tasks(std::list<std::shared_ptr<Task>>&) override { ++rounds; }
    } objects;
    // A new source gets a round at once if anybody watches.
    const auto watched = [&](int patience) {
        objects.rounds = 0;
        updater.add_source(objects);
        for (; objects.rounds == 0 && patience > 0; patience -= 10)
            Sleep(10);
        updater.remove_source(objects);
        return objects.rounds > 0;
    };
    CPMSetParamReq updates;
    updates.group = 1;
    updates.name = L"tovex_objects_data_updating";

    Greeted navigator, menu;
    EXPECT_FALSE(watched(100));
    EXPECT_EQ(navigator.ask(updates), Error::Success);
    EXPECT_EQ(navigator.ask(updates), Error::Success);
    EXPECT_TRUE(watched(patience_ms));
    menu.leave(); // it never asked
    Sleep(100);
    EXPECT_TRUE(watched(patience_ms));
    navigator.leave();
    EXPECT_TRUE(soon([&] { return !watched(100); }));
}
