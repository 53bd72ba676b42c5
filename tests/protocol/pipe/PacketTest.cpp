#include "common/streams/StreamBuffer.h"
#include "protocol/pipe/CPConnectionPipe.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::ElementsAreArray;

namespace {

// What was sent stays in `sent`; what is to be received lies in `incoming`.
class MemoryConnection final : public CPConnectionPipe {
public:
    explicit MemoryConnection(std::vector<uint8_t> bytes = {}) : incoming(std::move(bytes)) {}

    int32_t read(void* buffer, uint32_t count, int32_t) override
    {
        return read_full(incoming, buffer, count) == Error::Success ? int32_t(count) : -1;
    }
    ErrorCode write(const void* buffer, uint32_t count) override { return sent.write(buffer, count); }

    StreamBuffer incoming;
    StreamBuffer sent;
};

struct Frame {
    const char* what;
    std::vector<uint8_t> bytes;
    ErrorCode result;
    std::vector<uint8_t> payload;
};

}

TEST(Packet, TravelsInAFrameWithItsWholeSizeInFront)
{
    const uint8_t hello[] = {0, 2, 0, 1};
    NetPacket packet;
    ASSERT_EQ(packet.assign(hello, sizeof hello), Error::Success);
    MemoryConnection connection;
    EXPECT_EQ(connection.send_packet(packet), Error::Success);
    EXPECT_THAT(connection.sent.bytes(), ElementsAre(0, 0, 0, 8, 0, 2, 0, 1));
}

TEST(Packet, OfTheLargestSizeIsSentAndALargerOneIsNot)
{
    const std::vector<uint8_t> data(65532, 7);
    MemoryConnection connection;
    EXPECT_EQ(connection.send_packet(data.data(), 65532), Error::InvalidArgument);
    EXPECT_TRUE(connection.sent.bytes().empty());
    EXPECT_EQ(connection.send_packet(data.data(), 65531), Error::Success);
    ASSERT_EQ(connection.sent.bytes().size(), 65535u);
    EXPECT_EQ(connection.sent.bytes()[2], 0xFF);
    EXPECT_EQ(connection.sent.bytes()[3], 0xFF);
}

TEST(Packet, IsReceivedOnlyFromAWholeFrameThatFits)
{
    const Frame frames[] = {
        {"payload", {0, 0, 0, 7, 1, 2, 3}, Error::Success, {1, 2, 3}},
        {"the next frame stays", {0, 0, 0, 5, 1, 0, 0}, Error::Success, {1}},
        {"empty payload", {0, 0, 0, 4}, Error::Success, {}},
        {"first field is not looked at", {0xAB, 0xCD, 0, 5, 9}, Error::Success, {9}},
        {"as large as the packet", {0, 0, 0, 8, 1, 2, 3, 4}, Error::Success, {1, 2, 3, 4}},
        {"larger than the packet", {0, 0, 0, 9, 1, 2, 3, 4, 5}, Error::MalformedData, {}},
        {"size 0", {0, 0, 0, 0}, Error::MalformedData, {}},
        {"size smaller than the header", {0, 0, 0, 3}, Error::MalformedData, {}},
        {"nothing", {}, Error::InputOutput, {}},
        {"half a header", {0, 0}, Error::InputOutput, {}},
        {"half a payload", {0, 0, 0, 7, 1}, Error::InputOutput, {}},
    };
    for (const Frame& frame : frames) {
        SCOPED_TRACE(frame.what);
        MemoryConnection connection(frame.bytes);
        NetPacket packet(4);
        EXPECT_EQ(connection.receive_packet(packet, CPConnectionPipe::no_time_limit), frame.result);
        EXPECT_THAT(std::vector(packet.data(), packet.data() + packet.length()), ElementsAreArray(frame.payload));
    }
}

TEST(Packet, NeverTakesMoreThanItsCapacity)
{
    const uint8_t bytes[] = {1, 2, 3, 4};
    NetPacket packet(3);
    NetPacket::OBuffer output(packet);
    EXPECT_EQ(output.write(bytes, 2), Error::Success);
    EXPECT_EQ(output.write(bytes, 2), Error::NoSpace);
    EXPECT_EQ(packet.length(), 2u);
    EXPECT_EQ(output.write(bytes, 1), Error::Success);
    EXPECT_EQ(packet.assign(bytes, 4), Error::InvalidArgument);
    EXPECT_EQ(packet.set_length(4), Error::InvalidArgument);
    EXPECT_THAT(std::vector(packet.data(), packet.data() + packet.length()), ElementsAre(1, 2, 1));
}

TEST(Packet, ReadsUpToItsEndAndThenNothing)
{
    uint8_t bytes[] = {1, 2, 3};
    NetPacket packet(bytes, sizeof bytes);
    NetPacket::IBuffer input(packet);
    uint8_t read[4] = {};
    uint64_t count = 0;
    EXPECT_EQ(input.read(read, 4, count), Error::Success);
    EXPECT_EQ(count, 3u);
    EXPECT_THAT(read, ElementsAre(1, 2, 3, 0));
    EXPECT_EQ(input.read(read, 4, count), Error::Success);
    EXPECT_EQ(count, 0u);
    packet.clear();
    EXPECT_EQ(input.read(read, 4, count), Error::PastEnd);
}
