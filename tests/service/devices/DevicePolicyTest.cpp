#include "tests/support/DeviceControl.h"

#include "common/settings/ProductInfo.h"
#include "common/streams/StreamBuffer.h"
#include "crypto/header/CryptoContainerHeader.h"
#include "service/devices/DeviceIdentification.h"
#include "service/users/UserManager.h"
#include "standins/disks/ImageDisks.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/ServiceInProcess.h"
#include "tests/support/TerminalSessions.h"

using namespace testing;

namespace {

DevicePolicy policy_with(std::vector<DevicePolicy::Entry> entries, PolicyType others, PolicyType encrypted)
{
    DevicePolicy policy;
    policy.entries = std::move(entries);
    policy.default_policy = others;
    policy.encrypted_device_policy = encrypted;
    return policy;
}

void make_encrypted(const std::wstring& disk)
{
    CryptoHeaderInfo info;
    info.guid.generate();
    StreamBuffer header;
    ASSERT_EQ(CryptoContainerHeader::create()->write(info, header), Error::Success);
    header.bytes().resize(CryptoContainerHeader::AreaSize);
    std::ofstream(std::filesystem::path(disk), std::ios::binary)
        << std::string(200 * 512, 'x') << std::string(header.bytes().begin(), header.bytes().end());
}

// What a user's central management gets to know.
struct ControlCenter final : ControlCenterSession {
    std::vector<std::string> log;

    uint32_t state() const override { return 5; }
    void write_log(const LogMessage& message) override
    {
        log.push_back(std::to_string(message.code) + ' ' + message.user + '@' + message.host + ": " + message.text);
    }
};

struct NoObserver final : UserManager::Observer {
    void on_login(const UserIdentity&, const std::shared_ptr<const UserToken>&) override {}
    void on_logout(const UserIdentity&) override {}
};

}

TEST(DevicePolicy, StrictestEntryHoldsForADevice)
{
    const DevicePolicy initial, policy = policy_with({{L"A", 2}, {L"A", 1}, {L"B", 0}, {L"C", 12}, {L"D", 12}, {L"D", 4}}, 5, 6);
    const DevicePolicy unset = policy_with({{L"A", 2}}, 5, 0);
    const struct {
        const DevicePolicy& policy;
        const wchar_t* id;
        bool encrypted;
        PolicyType expected;
    } cases[] = {
        {initial, L"A", false, 3}, {initial, L"A", true, 3}, {policy, L"A", false, 1}, {policy, L"B", false, 0},
        {policy, L"C", false, 5}, {policy, L"D", false, 4}, {policy, L"a", false, 5}, {policy, L"A", true, 6}, {unset, L"A", true, 5},
    };
    for (const auto& expected : cases) {
        Device device;
        device.instance_id = expected.id;
        device.encrypted = expected.encrypted;
        EXPECT_EQ(expected.policy.policy_of(device), expected.expected) << expected.id;
    }
}

TEST_F(DeviceControl, KnowsOnlyRemovableUsbDisks)
{
    const struct {
        std::function<void(FakeDisk&)> change;
        ErrorCode result;
        std::wstring vendor;
    } cases[] = {
        {[](FakeDisk&) {}, Error::Success, L"Maker"},
        {[](FakeDisk& disk) { disk.number = 8; }, Error::NotFound, L""},
        {[](FakeDisk& disk) { disk.path += L"-gone"; }, Error::NotFound, L""},
        {[](FakeDisk& disk) { disk.bus = BusTypeSata; }, Error::Failure, L"Maker"},
        {[](FakeDisk& disk) { disk.removable = false; }, Error::Failure, L"Maker"},
        {[](FakeDisk& disk) { disk.instance_id.clear(); }, Error::Failure, L"Maker"},
        {[](FakeDisk& disk) { disk.is_hub = true; }, Error::Failure, L""},
        {[](FakeDisk& disk) { disk.vendor_offset = 0; }, Error::Success, L""},
        {[](FakeDisk& disk) { disk.vendor_offset = 0xFFFFFFFF; }, Error::Success, L""},
        {[](FakeDisk& disk) { disk.texts += std::string(1, '\0') + "Product"; }, Error::Success, L"Maker"},
    };
    for (const auto& expected : cases) {
        std::vector<FakeDisk> changed = disks;
        expected.change(changed[0]);
        Device device;
        EXPECT_EQ(identify_device(FakeDisks(changed), number, device), expected.result);
        EXPECT_EQ(device.vendor, expected.vendor);
        EXPECT_FALSE(device.encrypted);
    }
    make_encrypted(disk_file);
    Device device;
    EXPECT_EQ(identify_device(FakeDisks(disks), number, device), Error::Success);
    EXPECT_TRUE(device.encrypted);
}

TEST_F(DeviceControl, FindsAStickAmongTheDisksThatWindowsLists)
{
    make_encrypted(disk_file);
    std::ofstream(std::filesystem::path(folder / L"plain")) << std::string(1 << 20, 'x');
    ImageDisks images;
    const uint32_t fixed = images.add_drive(folder / L"plain"), plain = images.add_drive(folder / L"plain", true);
    const uint32_t encrypted = images.add_drive(disk_file, true);
    Device device;
    for (const uint32_t drive : {plain, encrypted}) {
        ASSERT_EQ(identify_device(PresentDisks(), drive, device), Error::Success);
        EXPECT_EQ(device.instance_id, L"ROOT\\IMAGEDRIVE\\" + std::to_wstring(drive));
        EXPECT_EQ(device.product, L"Image");
        EXPECT_EQ(device.encrypted, drive == encrypted);
    }
    EXPECT_EQ(identify_device(PresentDisks(), fixed, device), Error::Failure);
    EXPECT_EQ(identify_device(PresentDisks(), encrypted + 1, device), Error::NotFound);
}

TEST_F(WatchedDrive, DriverLearnsThePolicyOfEveryDevice)
{
    EXPECT_EQ(driver.take_commands(1), (std::vector<Words>{{1, 0}}));
    const std::wstring encrypted = folder / L"encrypted";
    make_encrypted(encrypted);
    disks = {{disk_file, L"A", 1}, {encrypted, L"B", 2}, {disk_file + L"3", L"C", 3}, {disk_file + L"4", L"D", 4, BusTypeSata}};
    std::filesystem::copy_file(disk_file, disk_file + L"3");
    std::filesystem::copy_file(disk_file, disk_file + L"4");
    devices.set_device_policy(policy_with({{L"A", 1}}, 5, 6));
    EXPECT_EQ(driver.take_commands(1), (std::vector<Words>{{4, 0}}));
    EXPECT_EQ(announce(3), (Words{0, 5}));
    EXPECT_EQ(announce(2), (Words{0, 6}));
    EXPECT_EQ(announce(1), (Words{0, 1}));
    EXPECT_EQ(announce(4), (Words{3, 3}));
    EXPECT_EQ(announce(9), (Words{3, 3}));

    devices.set_device_policy(shadow_copying());
    EXPECT_EQ(driver.take_commands(4), (std::vector<Words>{{3, 3, 3}, {3, 2, 3}, {3, 1, 3}, {4, 1}}));
    EXPECT_EQ(announce(3), (Words{0, 3})) << "once more";
    EXPECT_EQ(driver.ask(4, FilterMessageBody().number(2)), Words{0});
    devices.set_device_policy(policy_with({{L"C", 2}}, 1, 1));
    EXPECT_EQ(driver.take_commands(3), (std::vector<Words>{{3, 1, 1}, {3, 3, 2}, {4, 0}}));
}

TEST_F(WatchedDrive, FollowsThePolicyOfTheUserWhoCameLast)
{
    const UserIdentity anna{L"anna", L"office"}, boris{L"boris", L"office"};
    const TerminalSessions sessions("1 user\n");
    NoObserver observer;
    ManagedParts others;
    UserManager users(observer, {devices, others.red_button}, [&](uint32_t session, UserIdentity& user) {
        user = session == 1 ? anna : boris;
        return Error::Success;
    });
    users.init(L"", "");
    drive.plug_in();
    driver.take_commands(1);

    const auto center_of = [&](const UserIdentity& user) {
        const auto center = std::make_shared<ControlCenter>();
        users.find_context(user)->set_control_center(center);
        return center;
    };
    const auto read_file = [&](const wchar_t* name) {
        FilterMessageBody records;
        records.number(3);
        for (const uint8_t action : {FileLogRecord::Opened, FileLogRecord::Read, FileLogRecord::Closed})
            records.number(action).number(1600000000).number(number).text(drive.path(name));
        EXPECT_EQ(driver.ask(3, records), Words{0});
    };
    DevicePolicy strict = policy_with({{L"USBSTOR\\STICK", 1}}, 3, 3), open = policy_with({}, 2, 2);
    strict.log_enabled = open.log_enabled = true;

    const auto annas = center_of(anna);
    users.find_context(anna)->set_device_policy(strict);
    EXPECT_EQ(driver.take_commands(2), (std::vector<Words>{{3, number, 1}, {4, 0}}));
    read_file(L"one");

    const TerminalSessions both("1 user\n2 user\n");
    users.on_logon(2);
    const auto boriss = center_of(boris);
    EXPECT_EQ(users.find_context(boris)->control_connection_state(), 2);
    users.find_context(boris)->set_device_policy(open);
    EXPECT_EQ(driver.take_commands(2), (std::vector<Words>{{3, number, 2}, {4, 0}}));
    read_file(L"two");

    users.on_logoff(2);
    read_file(L"three");
    users.find_context(anna)->set_device_policy(strict); // which she gets again
    EXPECT_EQ(driver.take_commands(2), (std::vector<Words>{{3, number, 1}, {4, 0}}));
    users.logout_all();
    read_file(L"four");

    const std::string device = "' was read on device 'USBSTOR\\STICK'";
    EXPECT_THAT(annas->log, ElementsAre("501028 anna@office: File 'E:\\one" + device, "501028 anna@office: File 'E:\\three" + device));
    EXPECT_THAT(boriss->log, ElementsAre("501028 boris@office: File 'E:\\two" + device));
}

TEST_F(DeviceControl, StartsOnlyInEditionsThatHaveIt)
{
    const uint32_t edition = get_product_info().edition;
    const TerminalSessions nobody("7 empty\n");
    const auto start = [&](uint32_t code) {
        get_product_info().edition = code;
        ServiceInProcess service;
        const ErrorCode result = service.start(folder / L"tovex.ini");
        if (result == Error::Success)
            service.stop();
        return result;
    };
    std::ofstream(std::filesystem::path(folder / L"tovex.ini")) << "[TOVEX]\nshadow_tmp_dir_path=" << std::filesystem::path(shadows).generic_string() << '\n';
    EXPECT_EQ(start(4), Error::Success);
    EXPECT_EQ(start(10), Error::PortNotConnected);
    EXPECT_FALSE(std::filesystem::exists(shadows));
    DeviceFilterStandIn driver;
    EXPECT_EQ(start(10), Error::Success);
    EXPECT_EQ(driver.take_commands(1), (std::vector<Words>{{1, 0}}));
    EXPECT_TRUE(std::filesystem::exists(shadows));
    get_product_info().edition = edition;
}
