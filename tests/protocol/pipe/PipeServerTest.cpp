#include "protocol/pipe/CPServerPipe.h"

#include "common/system/SecurityDescriptor.h"
#include "standins/client/PipeClient.h"

#include <gmock/gmock.h>

#include <atomic>
#include <chrono>
#include <map>
#include <random>
#include <thread>

#include <aclapi.h>

using namespace std::chrono_literals;

namespace {

constexpr wchar_t pipe_name[] = L"tovex-test";
constexpr size_t most_clients = 5;
constexpr int32_t patience_ms = 20000;

// A server whose sessions send every packet back, each on a thread of its own.
class EchoServer {
public:
    EchoServer()
    {
        m_pipe.init(
            pipe_name, [this](CPServerConnectionPipe& connection) { return start_session(connection); },
            [this](CPServerConnectionPipe& connection) { end_session(connection); }, [this] { ++name_was_taken; });
    }
    ~EchoServer() { stop(); }

    void start()
    {
        m_thread = std::thread([this] { result = m_pipe.run(); });
    }
    void request_stop() { m_pipe.stop(); }
    void stop()
    {
        m_pipe.stop();
        if (m_thread.joinable())
            m_thread.join();
    }

    std::atomic<int> running = 0;
    std::atomic<int> served = 0;
    std::atomic<int> identified = 0;
    std::atomic<int> name_was_taken = 0;
    std::atomic<bool> refuse = false;
    std::atomic<ErrorCode> result = Error::NothingAvailable;

private:
    bool start_session(CPServerConnectionPipe& connection)
    {
        if (refuse)
            return false;
        ++running;
        ++served;
        m_sessions[&connection] = std::thread([this, &connection] { serve(connection); });
        return true;
    }

    void end_session(CPServerConnectionPipe& connection)
    {
        m_sessions[&connection].join();
        m_sessions.erase(&connection);
        --running;
    }

    void serve(CPServerConnectionPipe& connection)
    {
        NetPacket packet;
        while (connection.receive_packet(packet, CPConnectionPipe::no_time_limit) == Error::Success) {
            if (connection.impersonate_client() == Error::Success) {
                HANDLE token = nullptr;
                identified += OpenThreadToken(GetCurrentThread(), TOKEN_QUERY, TRUE, &token);
                ScopedHandle owner(token);
                connection.revert_to_self();
            }
            connection.send_packet(packet);
        }
        connection.close();
    }

    CPServerPipe m_pipe{most_clients};
    std::map<CPServerConnectionPipe*, std::thread> m_sessions; // only the server's thread uses it
    std::thread m_thread;
};

bool echoes(PipeClient& client)
{
    const std::string text = "Are you there?";
    NetPacket answer;
    return client.send_packet(text.data(), text.size()) == Error::Success
           && client.receive_packet(answer, patience_ms) == Error::Success
           && std::string(answer.data(), answer.data() + answer.length()) == text;
}

template <class Condition> bool becomes_true(Condition condition)
{
    const auto limit = std::chrono::steady_clock::now() + std::chrono::milliseconds(patience_ms);
    while (!condition()) {
        if (std::chrono::steady_clock::now() > limit)
            return false;
        std::this_thread::sleep_for(5ms);
    }
    return true;
}

// A server exists once its pipe does.
class PipeServer : public testing::Test {
protected:
    void SetUp() override
    {
        server.start();
        // A client that only connects may be gone before the server sees it.
        ASSERT_TRUE(becomes_true([] {
            PipeClient client(pipe_name);
            return echoes(client);
        }));
        ASSERT_TRUE(becomes_true([this] { return server.running == 0; }));
        server.identified = 0;
    }

    EchoServer server;
};

using Clients = std::vector<std::unique_ptr<PipeClient>>;

Clients connect(size_t count)
{
    Clients clients;
    while (clients.size() < count)
        clients.push_back(std::make_unique<PipeClient>(pipe_name));
    return clients;
}

struct Misbehaviour {
    const char* what;
    void (*act)(PipeClient& client);
};

void send(PipeClient& client, std::vector<uint8_t> bytes)
{
    client.write(bytes.data(), uint32_t(bytes.size()), 1000);
}

// Random bytes until the server has had enough of them.
void send_garbage(PipeClient& client)
{
    std::mt19937 random(1);
    std::vector<uint8_t> bytes(1000);
    for (int i = 0; i < 1000; ++i) {
        std::ranges::generate(bytes, [&] { return uint8_t(random()); });
        if (client.write(bytes.data(), uint32_t(bytes.size()), 200) != Error::Success)
            return;
    }
}

void ask_without_listening(PipeClient& client)
{
    const std::vector<uint8_t> question(30000);
    for (int i = 0; i < 20; ++i)
        if (client.write("\0\0\x75\x34", 4, 200) != Error::Success
            || client.write(question.data(), 30000, 200) != Error::Success)
            return;
}

}

TEST_F(PipeServer, ServesFiveClientsAtOnceAndTheSixthWhenOneHasLeft)
{
    Clients clients = connect(most_clients);
    for (const auto& client : clients)
        EXPECT_TRUE(echoes(*client));
    EXPECT_FALSE(echoes(*connect(1).front()));
    EXPECT_TRUE(echoes(*clients.front()));

    clients.pop_back();
    EXPECT_TRUE(becomes_true([this] { return server.running == most_clients - 1; }));
    EXPECT_TRUE(becomes_true([] { return echoes(*connect(1).front()); }));
}

TEST_F(PipeServer, GoesOnServingOthersWhateverAClientDoes)
{
    const Misbehaviour cases[] = {
        {"leaves without a word", [](PipeClient&) {}},
        {"leaves after half a header", [](PipeClient& client) { send(client, {0, 0}); }},
        {"leaves in the middle of a packet", [](PipeClient& client) { send(client, {0, 0, 0, 100, 1, 2, 3}); }},
        {"announces too much", [](PipeClient& client) { send(client, {0, 0, 0xFF, 0xFF, 1, 2, 3}); }},
        {"sends empty messages", [](PipeClient& client) { for (int i = 0; i < 100; ++i) send(client, {}); }},
        {"sends garbage", send_garbage},
        {"does not read its answers", ask_without_listening},
    };
    PipeClient decent(pipe_name);
    for (const Misbehaviour& misbehaviour : cases) {
        SCOPED_TRACE(misbehaviour.what);
        PipeClient client(pipe_name);
        misbehaviour.act(client);
        EXPECT_TRUE(echoes(decent));
        EXPECT_TRUE(echoes(*connect(1).front()));
        client.close();
        EXPECT_TRUE(becomes_true([this] { return server.running == 1; }));
    }
}

TEST_F(PipeServer, SurvivesAStreamOfClientsThatLeaveAtOnce)
{
    std::vector<std::thread> threads;
    for (int i = 0; i < 4; ++i)
        threads.emplace_back([] { for (int n = 0; n < 200; ++n) PipeClient client(pipe_name); });
    for (std::thread& thread : threads)
        thread.join();
    EXPECT_TRUE(becomes_true([] { return echoes(*connect(1).front()); }));
}

TEST_F(PipeServer, KnowsTheUserOfItsClient)
{
    PipeClient client(pipe_name);
    EXPECT_TRUE(echoes(client));
    EXPECT_EQ(server.identified, 1);
}

// Whoever could, would be sent other users' passwords.
TEST_F(PipeServer, LetsNoOrdinaryUserServeItsPipe)
{
    PipeClient client(pipe_name);
    ASSERT_TRUE(client.is_open());
    ACL* entries = nullptr;
    void* descriptor = nullptr;
    ASSERT_EQ(GetSecurityInfo(client.handle(), SE_KERNEL_OBJECT, DACL_SECURITY_INFORMATION, nullptr, nullptr, &entries,
                              nullptr, &descriptor),
              DWORD(ERROR_SUCCESS));
    const LocalMemory<> owner(descriptor);
    ASSERT_TRUE(entries);

    GENERIC_MAPPING meaning{FILE_GENERIC_READ, FILE_GENERIC_WRITE, FILE_GENERIC_EXECUTE, FILE_ALL_ACCESS};
    int ordinary = 0;
    for (DWORD i = 0; i < entries->AceCount; ++i) {
        ACCESS_ALLOWED_ACE* entry = nullptr;
        ASSERT_TRUE(GetAce(entries, i, reinterpret_cast<void**>(&entry)));
        if (IsWellKnownSid(&entry->SidStart, WinBuiltinAdministratorsSid)
            || IsWellKnownSid(&entry->SidStart, WinLocalSystemSid))
            continue;
        ++ordinary;
        MapGenericMask(&entry->Mask, &meaning);
        EXPECT_TRUE(entry->Mask & FILE_READ_DATA);
        EXPECT_TRUE(entry->Mask & FILE_WRITE_DATA);
        EXPECT_FALSE(entry->Mask & (FILE_CREATE_PIPE_INSTANCE | WRITE_DAC | WRITE_OWNER));
    }
    EXPECT_EQ(ordinary, 3);
}

TEST_F(PipeServer, DropsAClientThatItsOwnerRefuses)
{
    server.refuse = true;
    EXPECT_FALSE(echoes(*connect(1).front()));
    server.refuse = false;
    for (const auto& client : connect(most_clients))
        EXPECT_TRUE(echoes(*client));
}

TEST_F(PipeServer, StopsWhileClientsAreConnected)
{
    Clients clients = connect(3);
    for (const auto& client : clients)
        EXPECT_TRUE(echoes(*client));
    ask_without_listening(*clients.front());
    server.request_stop();
    server.stop();
    EXPECT_EQ(server.running, 0);
    EXPECT_EQ(server.result, Error::Success);
    EXPECT_FALSE(echoes(*clients.back()));
    EXPECT_FALSE(PipeClient(pipe_name).is_open());
}

TEST(PipeServerStart, IsNotForgottenToStopWhenTheOrderCameFirst)
{
    EchoServer server;
    server.request_stop();
    server.start();
    server.stop();
    EXPECT_EQ(server.result, Error::Success);
    EXPECT_EQ(server.served, 0);
}

TEST(PipeServerStart, WaitsUntilNoOtherUserServesItsPipeAndNoClientTalksToThat)
{
    const LocalMemory<> descriptor = make_security_descriptor(L"O:BGD:(A;;GA;;;WD)");
    ASSERT_TRUE(descriptor);
    SECURITY_ATTRIBUTES guest{sizeof guest, descriptor.get(), FALSE};
    ScopedHandle impostor(CreateNamedPipeW((LR"(\\.\pipe\)" + std::wstring(pipe_name)).c_str(), PIPE_ACCESS_DUPLEX,
                                           PIPE_TYPE_MESSAGE, PIPE_UNLIMITED_INSTANCES, 0, 0, 5000, &guest));
    ASSERT_TRUE(impostor);
    EXPECT_FALSE(PipeClient(pipe_name).is_open());

    EchoServer server;
    server.start();
    EXPECT_TRUE(becomes_true([&] { return server.name_was_taken == 1; }));
    impostor.close();
    EXPECT_TRUE(becomes_true([] { return echoes(*connect(1).front()); }));
}

TEST(PipeServerStart, DoesNotWaitForClientsOfTheServiceBefore)
{
    Clients clients;
    {
        EchoServer killed;
        killed.start();
        EXPECT_TRUE(becomes_true([&] {
            clients = connect(1);
            return echoes(*clients.front());
        }));
    }
    EchoServer server;
    server.start();
    EXPECT_TRUE(becomes_true([] { return echoes(*connect(1).front()); }));
    EXPECT_EQ(server.name_was_taken, 0);
}
