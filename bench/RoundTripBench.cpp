// Round trips per second of requests through the whole road (client, pipe, frame, dispatcher, handler,
// reply), beside a bare pipe that carries messages of the same sizes back and forth.
#include "common/system/SecurityDescriptor.h"
#include "protocol/dispatch/CPMessageDispatcher.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/pipe/CPServerPipe.h"
#include "standins/client/PipeClient.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <thread>

namespace {

struct Text {
    std::vector<uint8_t> bytes;
    static constexpr auto fields = std::tuple(&Text::bytes);
};
using Question = Message<1000, Text>;
using Answer = Message<1001, Text>;

struct Session {
    CPConnectionPipe& connection;

    void send(const CPMessage& message)
    {
        NetPacket packet;
        if (message.write_packet(packet) == Error::Success)
            connection.send_packet(packet);
    }
};
using Dispatcher = CPMessageDispatcher<Session>;

class Answers final : public Dispatcher::Resource {
public:
    explicit Answers(size_t size) : m_answer(std::vector<uint8_t>(size)) {}
    void register_handlers(Dispatcher& dispatcher) override { dispatcher.add_handler(&Answers::answer, *this); }

private:
    void answer(const Question&, Session& session) { session.send(m_answer); }

    Answer m_answer;
};

constexpr wchar_t service_pipe[] = L"bench-service";
constexpr wchar_t bare_pipe[] = L"bench-echo";
constexpr uint32_t frame_header = 4;
constexpr uint32_t message_header = 6; // type and length
constexpr auto slice = std::chrono::milliseconds(50);
constexpr int slices = 60;

struct Sizes {
    const char* what;
    uint32_t question;
    uint32_t answer;
};

class Service {
public:
    explicit Service(const Sizes& sizes) : m_answers(sizes.answer)
    {
        m_dispatcher.add_resource(m_answers);
        m_server.init(
            service_pipe,
            [this](CPServerConnectionPipe& connection) {
                m_reader = std::thread([this, &connection] { serve(connection); });
                return true;
            },
            [this](CPServerConnectionPipe&) { m_reader.join(); });
        m_thread = std::thread([this] { m_server.run(); });
    }
    ~Service()
    {
        m_server.stop();
        m_thread.join();
    }

private:
    void serve(CPServerConnectionPipe& connection)
    {
        NetPacket packet;
        Session session{connection};
        while (connection.receive_packet(packet, CPConnectionPipe::no_time_limit) == Error::Success)
            m_dispatcher.dispatch(packet, session);
        connection.close();
    }

    Answers m_answers;
    Dispatcher m_dispatcher;
    CPServerPipe m_server{1};
    std::thread m_reader;
    std::thread m_thread;
};

// The same messages without any of the service's code: one blocking call for each.
class BareServer {
public:
    explicit BareServer(const Sizes& sizes) : m_pipe(make_pipe()), m_thread([this, sizes] { serve(sizes); }) {}
    ~BareServer() { m_thread.join(); }

private:
    static HANDLE make_pipe()
    {
        const LocalMemory<> descriptor = make_security_descriptor(L"O:BAD:(A;;GA;;;WD)"); // clients look at the owner
        SECURITY_ATTRIBUTES attributes{sizeof attributes, descriptor.get(), FALSE};
        return CreateNamedPipeW(LR"(\\.\pipe\bench-echo)", PIPE_ACCESS_DUPLEX, PIPE_TYPE_MESSAGE, 1, 0, 0, 0, &attributes);
    }

    void serve(const Sizes& sizes)
    {
        std::vector<uint8_t> buffer(0x10000);
        DWORD done;
        ConnectNamedPipe(m_pipe.get(), nullptr);
        while (ReadFile(m_pipe.get(), buffer.data(), frame_header, &done, nullptr)
               && ReadFile(m_pipe.get(), buffer.data(), message_header + sizes.question, &done, nullptr)) {
            WriteFile(m_pipe.get(), buffer.data(), frame_header, &done, nullptr);
            WriteFile(m_pipe.get(), buffer.data(), message_header + sizes.answer, &done, nullptr);
        }
    }

    ScopedHandle m_pipe;
    std::thread m_thread;
};

template <class RoundTrip> double per_second(RoundTrip round_trip)
{
    using Clock = std::chrono::steady_clock;
    const auto start = Clock::now();
    int count = 0;
    while (Clock::now() - start < slice) {
        round_trip();
        ++count;
    }
    return count / std::chrono::duration<double>(Clock::now() - start).count();
}

double median(std::vector<double> values)
{
    std::ranges::nth_element(values, values.begin() + values.size() / 2);
    return values[values.size() / 2];
}

PipeClient connect(const wchar_t* name)
{
    for (;;) {
        PipeClient client(name);
        if (client.is_open())
            return client;
        Sleep(1);
    }
}

void measure(const Sizes& sizes)
{
    Service service(sizes);
    BareServer bare_server(sizes);
    PipeClient client = connect(service_pipe);
    PipeClient bare = connect(bare_pipe);

    const Question question(std::vector<uint8_t>(sizes.question));
    NetPacket packet;
    const auto ask = [&] {
        Answer answer;
        if (question.write_packet(packet) != Error::Success || client.send_packet(packet) != Error::Success
            || client.receive_packet(packet, CPConnectionPipe::no_time_limit) != Error::Success
            || answer.read_packet(packet) != Error::Success)
            std::abort();
    };
    std::vector<uint8_t> buffer(0x10000);
    const auto echo = [&] {
        bare.write(buffer.data(), frame_header);
        bare.write(buffer.data(), message_header + sizes.question);
        bare.read(buffer.data(), frame_header, CPConnectionPipe::no_time_limit);
        bare.read(buffer.data(), message_header + sizes.answer, CPConnectionPipe::no_time_limit);
    };

    // In turns, so that other work on the machine meets both.
    std::vector<double> requests, echoes, shares;
    for (int i = 0; i < slices; ++i) {
        requests.push_back(per_second(ask));
        echoes.push_back(per_second(echo));
        shares.push_back(100 * requests.back() / echoes.back());
    }
    std::printf("%-28s %8.0f requests/s  %8.0f bare echoes/s  %4.0f %%\n", sizes.what, median(requests), median(echoes),
                median(shares));
}

}

int main()
{
    for (const Sizes& sizes : {Sizes{"20 bytes, 20 bytes back", 20, 20}, Sizes{"20 bytes, 4 KB back", 20, 4096},
                               Sizes{"20 bytes, 30 KB back", 20, 30000}})
        measure(sizes);
}
