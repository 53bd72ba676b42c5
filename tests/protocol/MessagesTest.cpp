#include "common/results/ErrorCode.h"
#include "protocol/messages/BaseMessages.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/pipe/NetPacket.h"
#include "tests/protocol/MessageSamples.h"
#include "tests/protocol/Wire.h"

#include <gtest/gtest.h>

#include <set>

namespace {

std::vector<uint8_t> packed(const CPMessage& message)
{
    NetPacket packet;
    EXPECT_EQ(message.write_packet(packet), Error::Success);
    return {packet.data(), packet.data() + packet.length()};
}

ErrorCode unpack(CPMessage& message, std::vector<uint8_t> bytes)
{
    const NetPacket packet(bytes.data(), bytes.size());
    return message.read_packet(packet);
}

ErrorCode unpack(CPMessage& message, const std::string& wire)
{
    return unpack(message, wire_bytes(wire));
}

}

class EveryMessage : public testing::TestWithParam<size_t> {
protected:
    const MessageSample& sample = message_samples()[GetParam()];
};

TEST_P(EveryMessage, BecomesTheBytesThatPeersExpect)
{
    EXPECT_EQ(wire_text(packed(*sample.message)), wire_text(sample.bytes));
    EXPECT_EQ(sample.message->packed_size(), sample.bytes.size());
}

TEST_P(EveryMessage, ReadsBackWhatItWrote)
{
    const auto copy = sample.make_empty();
    // Twice: what a message held before must not stay in it. The byte too many belongs to a newer peer.
    ASSERT_EQ(unpack(*copy, sample.bytes), Error::Success);
    std::vector<uint8_t> longer = sample.bytes;
    longer.push_back(0xEE);
    ASSERT_EQ(unpack(*copy, longer), Error::Success);
    EXPECT_EQ(wire_text(packed(*copy)), wire_text(sample.bytes));
}

TEST_P(EveryMessage, RefusesToBeCutAnywhere)
{
    for (size_t length = 0; length < sample.bytes.size(); ++length) {
        const std::vector<uint8_t> cut(sample.bytes.begin(), sample.bytes.begin() + length);
        const bool wrapped_payload = sample.message->type() == MessageType::TaskReq && length >= 6;
        EXPECT_EQ(unpack(*sample.make_empty(), cut), wrapped_payload ? Error::NotEnoughData : Error::MalformedData)
            << length << " bytes";
    }
}

INSTANTIATE_TEST_SUITE_P(Messages, EveryMessage, testing::Range(size_t(0), message_samples().size()),
                         [](const auto& info) {
                             const MessageSample& sample = message_samples()[info.param];
                             return sample.name + "_" + std::to_string(sample.message->type());
                         });

TEST(Messages, AreAllSampled)
{
    std::set<CPType> types;
    for (const MessageSample& sample : message_samples())
        EXPECT_TRUE(types.insert(sample.message->type()).second) << sample.name << " has the type of another message";
    EXPECT_EQ(types.size(), 95u);
}

TEST(Messages, TellWhichTypeAPacketHolds)
{
    struct Case {
        const char* wire;
        ErrorCode peeked;
        ErrorCode checked; // against an error reply
    };
    for (const Case& one : {Case{"", Error::MalformedData, Error::MalformedData},
                            Case{"00", Error::MalformedData, Error::MalformedData},
                            Case{"FFFF", Error::InvalidArgument, Error::InvalidArgument},
                            Case{"0001", Error::Success, Error::Success},
                            Case{"0002", Error::Success, Error::ErrorReply}}) {
        std::vector<uint8_t> bytes = wire_bytes(one.wire);
        const NetPacket packet(bytes.data(), bytes.size());
        CPType type = MessageType::None;
        EXPECT_EQ(CPMessage::peek_type(packet, type), one.peeked) << one.wire;
        EXPECT_EQ(CPMessage::check_type(packet, MessageType::ErrorReply), one.checked) << one.wire;
    }
}

TEST(Messages, LeaveTheFieldsAloneForAnotherType)
{
    CPMErrorReply reply(Error::Busy);
    EXPECT_EQ(unpack(reply, "0000 0005"), Error::MalformedData);
    EXPECT_EQ(reply.result, Error::Busy);
}

TEST(Messages, ReportAPacketThatIsTooSmall)
{
    CPMDiskAddReq request(std::wstring(100, L'x'), 'E');
    NetPacket packet(100);
    EXPECT_EQ(request.write_packet(packet), Error::NoSpace);

    request.device_name = std::wstring(CPMTaskReq::LargestPayload, L'x');
    try {
        CPMTaskReq task{request};
        FAIL() << "wrapped";
    } catch (const ErrorCodeException& error) {
        EXPECT_EQ(error.code(), Error::NoSpace);
    }
}

TEST(Messages, EndAPageBeforeThePacketIsFull)
{
    CPMCryptoObjectListReply reply;
    CPCryptoObjectInfo info;
    info.mount_script = std::wstring(10000, L'x');
    while (add_to_page(reply, reply.items, info))
        ASSERT_LT(reply.items.size(), 10u);
    EXPECT_EQ(reply.items.size(), 3u);
    NetPacket packet;
    EXPECT_EQ(reply.write_packet(packet), Error::Success);
}

TEST(Greeting, AcceptsOneVersionOnly)
{
    EXPECT_EQ(CPMHelloReq().check_version(), Error::Success);
    EXPECT_EQ(CPMHelloReq(0).check_version(), Error::UnsupportedVersion);
    EXPECT_EQ(CPMHelloReq(2).check_version(), Error::UnsupportedVersion);
}

TEST(DiskUnmount, TakesAnyNumberForForce)
{
    CPMDiskUnmountReq request;
    ASSERT_EQ(unpack(request, "0305 00000005 07"), Error::Success);
    EXPECT_TRUE(request.force);
}

TEST(MountWithKey, CutsAnOverlongKeyAndReadsOn)
{
    CPMDiskMountByKeyMaterialReq request;
    std::vector<uint8_t> bytes = wire_bytes("0315 00000005 45 0258");
    for (int i = 0; i < 600; ++i)
        bytes.push_back(static_cast<uint8_t>(i));
    ASSERT_EQ(unpack(request, bytes), Error::Success);
    ASSERT_EQ(request.key.length(), KeyMaterial::MaxLength);
    EXPECT_EQ(request.key.data()[255], 255);
    bytes.pop_back();
    EXPECT_EQ(unpack(request, bytes), Error::MalformedData);
}

TEST(CertificateList, RefusesAnIndexPastItsEnd)
{
    EXPECT_THROW(cert_list_at({}, 0), std::range_error);
}

TEST(RedButtonRequest, RefusesSettingsOfAnotherVersion)
{
    // The settings in force stay: a request that cannot be read must not switch the button off.
    const std::string rest = "80 01 01 00 00000000 01 00 01 00 01 00 00000000 01 01 00 00 01 00 00000000";
    CPMRBSetConfigReq request;
    EXPECT_EQ(unpack(request, "0113 01" + rest), Error::Success);
    EXPECT_EQ(unpack(request, "0113 02" + rest), Error::UnsupportedVersion);
    CPMRBGetConfigReply reply;
    EXPECT_EQ(unpack(reply, "0112 02" + rest + "00"), Error::UnsupportedVersion);
}
