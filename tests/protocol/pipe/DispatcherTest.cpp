#include "protocol/dispatch/CPMessageDispatcher.h"
#include "protocol/messages/CertificateMessages.h"
#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/LogMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "protocol/messages/ProtectionMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "protocol/messages/ServiceMessages.h"
#include "protocol/messages/SessionMessages.h"
#include "protocol/pipe/NetPacket.h"

#include <gmock/gmock.h>

#include <random>
#include <stdexcept>

using testing::ElementsAre;

namespace {

// Keeps the names of the handlers that were called for it.
struct FakeSession {
    std::vector<std::string> calls;
};
using Dispatcher = CPMessageDispatcher<FakeSession>;

class Disks final : public Dispatcher::Resource {
public:
    explicit Disks(std::string name) : m_name(std::move(name)) {}

    void register_handlers(Dispatcher& dispatcher) override
    {
        dispatcher.add_handler(&Disks::add, *this);
        dispatcher.add_handler(&Disks::unmount, *this);
        dispatcher.add_handler(&Disks::unmount_all, *this);
    }

private:
    void add(const CPMDiskAddReq&, FakeSession& session) { session.calls.push_back(m_name + " adds"); }
    void unmount(const CPMDiskUnmountReq& request, FakeSession& session) const
    {
        session.calls.push_back(m_name + " unmounts " + std::to_string(request.object_id));
    }
    void unmount_all(const CPMDiskUnmountAllReq&, FakeSession&) { throw std::runtime_error("No disks."); }

    std::string m_name;
};

// Every request that the service handles.
template <class... Requests> class Everything final : public Dispatcher::Resource {
public:
    void register_handlers(Dispatcher& dispatcher) override
    {
        (dispatcher.add_handler(&Everything::template handle<Requests>, *this), ...);
        (keep_sample<Requests>(), ...);
    }

    std::vector<std::vector<uint8_t>> samples;
    uint64_t handled = 0;

private:
    template <class Request> void keep_sample()
    {
        NetPacket packet;
        ASSERT_EQ(Request().write_packet(packet), Error::Success);
        samples.emplace_back(packet.data(), packet.data() + packet.length());
    }

    // What could be read can be written again.
    template <class Request> void handle(const Request& request, FakeSession&)
    {
        NetPacket packet;
        request.write_packet(packet);
        ++handled;
    }
};

using Service = Everything<
    CPMDiskCertListReq, CPMContainerCertListReq, CPMFileContainerCertListReq,
    CPMDiskCertListByDeviceNameReq, CPMCServerCertListReq, CPMUserMasterCertsReq, CPMContainerCreateReq,
    CPMContainerAddReq, CPMContainerMountByComputerCertsReq, CPMContainerUnmountReq,
    CPMContainerUnmountAllReq, CPMContainerSetScriptsReq, CPMContainerSetFilenameReq,
    CPMContainerAutoMountReq, CPMContainerRemoveFromListReq, CPMContainerRemoveFromDiskReq,
    CPMContainerRemoveAndDestroyReq, CPMDiskCreateReq, CPMFlashCreateReq, CPMDiskAddReq,
    CPMDiskMountByComputerCertsReq, CPMDiskUnmountReq, CPMDiskUnmountAllReq, CPMDiskSetScriptsReq,
    CPMDiskRemoveFromListReq, CPMDiskRemoveReq, CPMDiskRemoveAndDestroyReq, CPMVolumesReq, CPMGetDBLogsReq,
    CPMGetLoggerSettingsReq, CPMSetLoggerSettingsReq, CPMDiskListReq, CPMDiskListReqDeprecated,
    CPMContainerListReq, CPMContainerListReqDeprecated, CPMAllUsersDiskListReq, CPMAllUsersContainerListReq,
    CPMDiskInfoReq, CPMContainerInfoReq, CPMDiskInfoByDeviceNameReq, CPMFileContainerInfoReq,
    CPMObjectInfoByGuidReq, CPMLetterDriveInfoReq, CPMDiskKeyContainersReq, CPMContainerKeyContainersReq,
    CPMDiskSetKeyContainersReq, CPMContainerSetKeyContainersReq, CPMDiskChangeProtectionReq,
    CPMContainerChangeProtectionReq, CPMDiskMountByKeyMaterialReq, CPMContainerMountByKeyMaterialReq,
    CPMRBActivateReq, CPMRBGetConfigReq, CPMRBSetConfigReq, CPMRBActivateWrongPassReq, CPMMountPointsReq,
    CPMListRemoveAlgReq, CPMListEncAlgReq, CPMActionReq, CPMTaskProgressReq, CPMTaskCancelReq, CPMTaskReq,
    CPMGetParamReq, CPMSetParamReq, CPMPermissionsReq, CPMControlModeInfoReq>;

// Small numbers pass for counts and lengths, so that readers get past them.
void mutate(std::vector<uint8_t>& bytes, std::mt19937& random)
{
    const auto any_byte = [&] { return uint8_t(random() % 3 == 0 ? random() : random() % 4); };
    for (size_t i = random() % 200; i > 0; --i)
        bytes.push_back(any_byte());
    for (size_t i = random() % 8; i > 0 && bytes.size() > 2; --i)
        bytes[2 + random() % (bytes.size() - 2)] = any_byte();
    if (random() % 4 == 0)
        bytes.resize(random() % (bytes.size() + 1));
}

}

TEST(Dispatcher, CallsTheHandlerOnlyForARequestThatItCanRead)
{
    struct Case {
        const char* what;
        std::vector<uint8_t> bytes;
        ErrorCode result;
        std::vector<std::string> calls;
    };
    const Case cases[] = {
        {"forced unmount of disk 5", {3, 5, 0, 0, 0, 5, 1}, Error::Success, {"disks unmounts 5"}},
        {"bytes after the body", {3, 5, 0, 0, 0, 5, 1, 9}, Error::Success, {"disks unmounts 5"}},
        {"a request without its body", {3, 0x1A}, Error::MalformedData, {}},
        {"nothing", {}, Error::MalformedData, {}},
        {"half a type", {3}, Error::MalformedData, {}},
        {"no type", {0xFF, 0xFF}, Error::MalformedData, {}},
        {"a greeting", {0, 2, 0, 1}, Error::NotFound, {}},
        {"a reply", {0, 0}, Error::NotFound, {}},
        {"a list of remote disks", {1, 0x0E}, Error::NotFound, {}},
    };
    Disks disks("disks");
    Dispatcher dispatcher;
    dispatcher.add_resource(disks);
    for (Case test : cases) {
        SCOPED_TRACE(test.what);
        FakeSession session;
        const NetPacket packet(test.bytes.data(), test.bytes.size());
        EXPECT_EQ(dispatcher.dispatch(packet, session), test.result);
        EXPECT_EQ(session.calls, test.calls);
    }
}

TEST(Dispatcher, PrefersTheHandlerThatWasThereFirst)
{
    Disks first("first"), second("second");
    Dispatcher dispatcher;
    dispatcher.add_resource(first);
    dispatcher.add_resource(second);
    dispatcher.add_resource(first);
    FakeSession session;
    uint8_t unmount[] = {3, 5, 0, 0, 0, 5, 1};
    EXPECT_EQ(dispatcher.dispatch(NetPacket(unmount, sizeof unmount), session), Error::Success);
    EXPECT_THAT(session.calls, ElementsAre("first unmounts 5"));
}

TEST(Dispatcher, LeavesAHandlersExceptionToTheSession)
{
    Disks disks("disks");
    Dispatcher dispatcher;
    dispatcher.add_resource(disks);
    FakeSession session;
    uint8_t unmount_all[] = {3, 0x11};
    EXPECT_THROW(dispatcher.dispatch(NetPacket(unmount_all, sizeof unmount_all), session), std::runtime_error);
}

TEST(Dispatcher, SurvivesWhateverAClientSends)
{
    Service service;
    Dispatcher dispatcher;
    dispatcher.add_resource(service);
    FakeSession session;
    std::mt19937 random(20);
    constexpr uint64_t rounds = 300000;
    for (uint64_t i = 0; i < rounds; ++i) {
        std::vector<uint8_t> bytes = service.samples[i % service.samples.size()];
        mutate(bytes, random);
        dispatcher.dispatch(NetPacket(bytes.data(), bytes.size()), session);
    }
    // Enough of them have to be read as far as their end for this to mean anything.
    EXPECT_GT(service.handled, rounds / 4);
    EXPECT_LT(service.handled, rounds);
}
