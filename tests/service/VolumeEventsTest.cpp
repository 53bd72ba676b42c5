#include "service/core/VolumeEvents.h"

#include "common/settings/ConfigIni.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoDiskBackend.h"
#include "service/users/UserManager.h"
#include "standins/client/ServiceClient.h"
#include "standins/disks/ImageDisks.h"
#include "storage/volumes/VolumeInformation.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/ServiceInProcess.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

#include <fstream>
#include <thread>

#include <dbt.h>

namespace {

// The one device that carries an encrypted partition.
struct Partition {
    std::wstring device;
    CryptoHeaderInfo header;
};

class PartitionStorage final : public CryptoObject::Backend {
public:
    explicit PartitionStorage(const Partition& partition) : m_partition(partition) {}

    Version header_version() const override { return {}; }
    void set_user_token(const std::shared_ptr<const UserToken>&) override {}
    ErrorCode create(const std::wstring&, CreationMethod, CryptoHeaderInfo&, TaskProgress&) override { return Error::Failure; }
    ErrorCode is_present(const std::wstring& path) override { return path == m_partition.device ? Error::Success : Error::PathNotFound; }
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo&) override { return is_present(path); }
    ErrorCode find_by_guid(const Guid&, std::wstring&) override { return Error::NotFound; }
    ErrorCode media_type(const std::wstring&, uint32_t&) override { return Error::Failure; }
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override
    {
        header = m_partition.header;
        return is_present(path);
    }
    ErrorCode write_header(const std::wstring&, const CryptoHeaderInfo&) override { return Error::Failure; }

private:
    const Partition& m_partition;
};

struct Indifferent final : UserManager::Observer {
    void on_login(const UserIdentity&, const std::shared_ptr<const UserToken>&) override {}
    void on_logout(const UserIdentity&) override {}
};

// What Windows tells a service of a volume.
struct VolumeNotification {
    explicit VolumeNotification(const ImageVolumeName& volume)
    {
        swprintf(name, std::size(name), L"\\\\?\\" IMAGE_VOLUME_INTERFACE, volume.number);
    }

    DEV_BROADCAST_HDR head{sizeof *this, DBT_DEVTYP_DEVICEINTERFACE, 0};
    GUID interface_class{};
    wchar_t name[100];
};
static_assert(offsetof(VolumeNotification, name) == offsetof(DEV_BROADCAST_DEVICEINTERFACE_W, dbcc_name));

// The drives C: and Z: play the volumes that are plugged in.
class VolumeEventsTest : public testing::Test {
protected:
    VolumeEventsTest()
    {
        partition.header.guid.generate();
        CopyFileW((programs / "mountcli.exe").c_str(), (programs / "objshell.exe").c_str(), FALSE);
        std::filesystem::remove(programs / "objshell.txt");
        UserToken token;
        token.open_current();
        disks.load(token, folder / L"tovex.ini");
        users.init(L"", "");
    }
    ~VolumeEventsTest() override { std::filesystem::remove(programs / "sessions.txt"); }

    void plug_in(const std::wstring& drive)
    {
        ASSERT_EQ(list_dos_devices(drive, partition.device), Error::Success);
        events.on_arrival(L"\\GLOBAL??\\" + drive);
    }

    void wait_for_state(uint32_t id, CryptoObjectState state)
    {
        CryptoObjectInfo info;
        for (DWORD waited = 0; waited < WindowsService::patience_ms && info.state != state; waited += 10) {
            Sleep(10);
            ASSERT_EQ(disks.get_info({{}, {}, Permissions(Permissions::SeeAllObjects)}, id, 31, info), Error::Success);
        }
        EXPECT_EQ(info.state, state);
    }

    // The ends of the command lines, once there are `count`.
    std::string opened(size_t count) const
    {
        std::string ends;
        for (DWORD waited = 0; waited < WindowsService::patience_ms && ends.size() < count * 4; waited += 10) {
            Sleep(10);
            ends.clear();
            std::ifstream log(programs / "objshell.txt");
            for (std::string line; std::getline(log, line);)
                ends += line.substr(line.rfind(' '));
        }
        return ends;
    }

    const std::filesystem::path programs = WindowsService::folder_of_tests();
    TemporaryFolder folder;
    Partition partition;
    Indifferent observer;
    ManagedParts managed;
    UserManager users{observer, managed};
    CryptoObjectManager disks{[this](CryptoObjectKind kind, CryptoObject::Observer* keeper) {
                                  return std::make_shared<CryptoObject>(kind, std::make_unique<PartitionStorage>(partition), keeper);
                              }, L"CryptoDisks"};
    CryptoObjectManager containers{[](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoContainers"};
    ObjectsUpdater updater;
    VolumeEvents events{disks, containers, users, updater, std::make_unique<PartitionStorage>(partition)};
    uint32_t id = 0;
};

}

TEST_F(VolumeEventsTest, AnEncryptedPartitionIsListedOnceAndOpenedAtEveryArrival)
{
    plug_in(L"C:");
    ASSERT_EQ(disks.find_id_by_guid(partition.header.guid, id), Error::Success);
    EXPECT_TRUE(disks.has_auto_mount_objects());
    wait_for_state(id, CryptoObjectState_Closed);

    partition.device.clear();
    events.on_removal();
    wait_for_state(id, CryptoObjectState_NoAccess);

    plug_in(L"Z:");
    wait_for_state(id, CryptoObjectState_Closed);
    EXPECT_EQ(opened(2), " -i0 -i0");
}

TEST_F(VolumeEventsTest, TheServiceHearsOfAStickThatArrivesAndLeaves)
{
    std::ofstream(std::filesystem::path(folder / L"stick")) << std::string(4 << 20, '\0');
    ImageDisks images;
    const ImageVolumeName stick = images.show(folder / L"stick", 0, true);
    KeyMaterial key;
    key.generate();
    ASSERT_EQ(partition.header.password.encrypt(L"password", key), Error::Success);
    TaskProgress progress;
    partition.header.version = CryptoDiskBackend().header_version();
    ASSERT_EQ(CryptoDiskBackend().create(stick.device, CreationMethod::NewVolume, partition.header, progress), Error::Success);
    std::wstring list;
    product_data_path(FolderKind::CommonAppData, L"tovex.ini", list);
    std::filesystem::remove(list);

    ServiceInProcess service;
    ASSERT_EQ(service.start(folder / L"options.ini"), Error::Success);
    std::thread server([&] { service.run(); });
    const auto listed = [] {
        CPMDiskListReq request;
        request.set_range(0, 2);
        try {
            return ServiceClient().ask<CPMCryptoObjectListReply>(request).items.at(0);
        } catch (const std::exception&) {
            return CPCryptoObjectInfo();
        }
    };
    VolumeNotification notification(stick);
    service.control(SERVICE_CONTROL_DEVICEEVENT, DBT_DEVICEARRIVAL, &notification);
    const CPCryptoObjectInfo arrived = listed();
    EXPECT_EQ(arrived.location, stick.device);
    EXPECT_EQ(arrived.state, CryptoObjectState_Closed);
    EXPECT_EQ(opened(1), " -i" + std::to_string(arrived.object_id));

    images.remove(stick);
    service.control(SERVICE_CONTROL_DEVICEEVENT, DBT_DEVICEREMOVECOMPLETE, &notification);
    for (DWORD waited = 0; waited < WindowsService::patience_ms && listed().state != CryptoObjectState_NoAccess; waited += 10)
        Sleep(10);
    EXPECT_EQ(listed().state, CryptoObjectState_NoAccess);

    service.control(SERVICE_CONTROL_STOP);
    server.join();
    service.stop();
    std::filesystem::remove(list);
}

TEST_F(VolumeEventsTest, AStickThatAnotherUserHasListedOpensForWhoeverPlugsItIn)
{
    ASSERT_EQ(list_dos_devices(L"C:", partition.device), Error::Success);
    UserToken token;
    token.open_current();
    ASSERT_EQ(disks.add({{L"other", L"HOST", UserIdentity::Sam}, token}, CryptoObjectKind::Disk, partition.device, 'P', true, id),
              Error::Success);
    UserIdentity user;
    ASSERT_EQ(user.current(), Error::Success);
    CryptoObjectInfo info;
    EXPECT_EQ(disks.get_info({user, token}, id, 31, info), Error::NotFound);
    plug_in(L"C:");
    EXPECT_EQ(disks.get_info({user, token}, id, 31, info), Error::Success);
    EXPECT_EQ(opened(1), " -i0");
}

TEST_F(VolumeEventsTest, OtherVolumesAreLeftAlone)
{
    events.on_arrival(L"\\GLOBAL??\\C:"); // no header
    partition.header.data_offset = 1 << 20;
    plug_in(L"C:"); // begins with a plain area

    partition.header.data_offset = 0;
    std::ofstream(programs / "sessions.txt") << "1 empty\n";
    users.logout_all();
    plug_in(L"C:"); // nobody is at the console

    EXPECT_EQ(disks.find_id_by_guid(partition.header.guid, id), Error::NotFound);
    EXPECT_FALSE(std::filesystem::exists(programs / "objshell.txt"));
}
