// The object of the system partition, with a filter driver that converts a small drive for real.
#include "service/objects/CryptoObjectSystemDisk.h"

#include "boot/SystemPartition.h"
#include "service/objects/CryptoObjectManager.h"
#include "standins/zelt/FilterDriverStandIn.h"
#include "storage/driver/FilterDriverControl.h"
#include "tests/service/objects/StorageStandIn.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <cstring>
#include <fstream>

namespace {

constexpr uint32_t StartConversion = 0x22E404;
constexpr uint32_t AccessDenied = 0xC0000022;

const UserIdentity owner{L"owner", L"HOST", UserIdentity::Sam};

class SystemDiskTest : public testing::Test {
protected:
    static constexpr uint64_t Step = ConversionProgress::MostMarks * SectorSize, Size = 4 * Step;

    SystemDiskTest()
    {
        EXPECT_EQ(m_token.open_current(), Error::Success);
        m_storage.header.guid.generate();
        m_storage.header.version = {0, 4};
        m_storage.header.data_type = EncryptingInPlace;
        m_storage.header.data_size = Size;
        m_storage.enciphered = [this] { return is_enciphered(); };
    }
    ~SystemDiskTest() override { m_object->close_down(); }

    // As the boot code hands the partition over. The driver converts a quarter each time when it is asked.
    void start_driver()
    {
        BootKey key;
        key.secret_size = sizeof key;
        key.cipher_id = AesSectorCipher::Id;
        key.partition_offset = 64 * SectorSize;
        key.partition_size = Size;
        std::vector<char> memory(640 * 1024);
        memory[0x414] = 2; // 512 KB are left
        std::memcpy(&memory[600 * 1024], &key, sizeof key);
        std::ofstream(m_folder.path() / L"memory", std::ios::binary).write(memory.data(), memory.size());
        std::ofstream(m_folder.path() / L"drive", std::ios::binary) << std::string(key.partition_offset + Size, '\0');
        m_driver.start(m_folder / L"drive", m_folder / L"memory", Step);
    }

    bool is_enciphered() const
    {
        ConversionProgress progress{};
        std::ifstream drive(m_folder.path() / L"drive", std::ios::binary);
        drive.seekg(BootArea::States[0] * SectorSize).read(reinterpret_cast<char*>(&progress), sizeof progress);
        return progress.converted != 0;
    }

    ErrorCode import_object()
    {
        CryptoObjectSettings settings;
        settings.guid = m_storage.header.guid;
        settings.owners.add(owner);
        return m_object->import_params(m_token, 7, settings);
    }
    ErrorCode run(ErrorCode result)
    {
        if (result != Error::Success)
            return result;
        m_task->start();
        m_task->join();
        return m_task->stages().progress().error();
    }
    ErrorCode create(const wchar_t* password)
    {
        CryptoObjectCreateParams params;
        params.kind = CryptoObjectKind::SystemDisk;
        params.password = password;
        params.drive_letter = 'S';
        params.method = CreationMethod::EncryptInPlace;
        return run(m_object->create(owner, m_token, 7, params, m_task));
    }
    ErrorCode update() { return run(m_object->update(m_task)); }
    ErrorCode remove(RemovalMethod method = RemovalMethod::Delete) { return run(m_object->remove(owner, method, 0, m_task)); }
    CryptoObjectInfo info() const
    {
        CryptoObjectInfo info;
        m_object->get_info(31, info);
        return info;
    }

    TemporaryFolder m_folder;
    FilterDriverStandIn m_driver;
    UserToken m_token;
    StorageState m_storage;
    KeeperStandIn m_keeper;
    std::shared_ptr<Task> m_task;
    const std::shared_ptr<CryptoObject> m_object =
        std::make_shared<CryptoObjectSystemDisk>(std::make_unique<StorageStandIn>(m_storage), &m_keeper);
};

}

TEST_F(SystemDiskTest, IsEncryptedAndDecryptedWhileWindowsRuns)
{
    start_driver();
    ASSERT_EQ(import_object(), Error::Success);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Opened);
    EXPECT_TRUE(m_object->people().has_user({L"somebody", L"ELSE", UserIdentity::Sam}));
    EXPECT_EQ(info().converted, Step);
    ASSERT_EQ(update(), Error::Success);
    EXPECT_EQ(info().converted, 2 * Step);
    EXPECT_EQ(m_storage.header.data_type, EncryptingInPlace);
    update();

    m_storage.write = [](CryptoHeaderInfo&) { return Error::InputOutput; };
    update();
    EXPECT_EQ(info().transform, EncryptingInPlace) << "until the header says so too";
    m_storage.write = nullptr;
    update();
    EXPECT_EQ(m_storage.header.data_type, Encrypted);
    EXPECT_EQ(info().converted, Size);

    EXPECT_EQ(remove(RemovalMethod::Destroy), Error::InvalidArgument);
    m_driver.answer(StartConversion, AccessDenied);
    EXPECT_EQ(remove(), Error::AccessDenied);
    EXPECT_EQ(m_storage.header.data_type, Encrypted) << "as long as the driver has not begun";
    ASSERT_EQ(remove(), Error::Success);
    EXPECT_EQ(m_storage.header.data_type, DecryptingInPlace);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Opened);
    EXPECT_EQ(remove(), Error::NotReady) << "it is on its way";

    update();
    EXPECT_EQ(info().converted, 3 * Step);
    update();
    update();
    m_storage.deletion = Error::Failure;
    update();
    EXPECT_EQ(m_storage.header.data_type, NotEncrypted);
    EXPECT_EQ(m_keeper.heard, "") << "the old boot sectors are not back yet";
    m_storage.deletion = Error::Success;
    update();
    EXPECT_EQ(m_keeper.heard, "remove 0;");
    EXPECT_EQ(m_storage.deleted, 2);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Idle);
}

TEST_F(SystemDiskTest, ConvertsNothingWhileItsHeaderIsWritten)
{
    start_driver();
    ASSERT_EQ(import_object(), Error::Success);
    int headers = 0;
    m_storage.write = [&](CryptoHeaderInfo&) {
        uint64_t total = 0, before = 0, after = 0;
        EXPECT_EQ(FilterDriverControl::query_conversion(total, before), Error::Success);
        EXPECT_EQ(FilterDriverControl::query_conversion(total, after), Error::Success);
        EXPECT_EQ(before, after) << "the driver goes on";
        ++headers;
        return Error::Success;
    };
    KeyMaterial key;
    key.generate();
    KeyContainerPassword password;
    ASSERT_EQ(password.encrypt(L"password", key), Error::Success);
    EXPECT_EQ(m_object->set_key_containers({}, password, {}), Error::Success);
    EXPECT_EQ(headers, 1);
    const auto write = std::exchange(m_storage.write, [](CryptoHeaderInfo&) -> ErrorCode { throw std::bad_alloc(); });
    EXPECT_EQ(m_object->set_key_containers({}, password, {}), Error::OutOfMemory);
    m_storage.write = write;
    for (int i = 0; i < 3; ++i)
        update();
    EXPECT_EQ(m_storage.header.data_type, Encrypted) << "it went on afterwards";
    EXPECT_EQ(headers, 2);
}

TEST_F(SystemDiskTest, ConvertsNothingThatWouldBeLost)
{
    start_driver(); // with the key of this start of Windows, whichever that is
    m_storage.may_convert = Error::NotReady;
    ASSERT_EQ(import_object(), Error::Success);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Closed) << "until the computer has started through the header";
    update();
    EXPECT_FALSE(is_enciphered());

    m_object->close_down();
    m_storage.may_convert = Error::VolumeShrunk;
    m_storage.header.data_type = Encrypted;
    m_storage.enciphered = nullptr;
    const auto later = std::make_shared<CryptoObjectSystemDisk>(std::make_unique<StorageStandIn>(m_storage), &m_keeper);
    CryptoObjectSettings settings;
    settings.guid = m_storage.header.guid;
    ASSERT_EQ(later->import_params(m_token, 8, settings), Error::Success);
    EXPECT_EQ(run(later->remove(owner, RemovalMethod::Delete, 0, m_task)), Error::VolumeShrunk);
    EXPECT_EQ(m_storage.header.data_type, Encrypted);
    later->close_down();
}

TEST_F(SystemDiskTest, IsTakenBackBeforeWindowsStartedFromIt)
{
    ASSERT_EQ(create(L"password"), Error::Success);
    m_driver.load(); // knows of no partition yet
    update();
    EXPECT_EQ(m_object->state(), CryptoObjectState_Closed);
    EXPECT_EQ(m_storage.deleted, 0);

    ASSERT_EQ(remove(), Error::Success);
    EXPECT_EQ(m_storage.header.data_type, NotEncrypted);
    update();
    EXPECT_EQ(m_keeper.heard, "create 0;remove 0;");
}

TEST_F(SystemDiskTest, RefusesAPasswordThatNobodyCouldTypeBeforeWindowsStarts)
{
    EXPECT_EQ(create(L"Schl\u00FCssel"), Error::InvalidArgument);
    EXPECT_EQ(create(std::wstring(256, L'x').c_str()), Error::InvalidArgument);
    ASSERT_EQ(create(std::wstring(255, L'~').c_str()), Error::Success);
    EXPECT_EQ(m_object->change_protection({}, CertStoreID(), {}, {}, true, L"\u043F\u0430\u0440\u043E\u043B\u044C"),
              Error::InvalidArgument);
}

TEST_F(SystemDiskTest, RefusesWhatWindowsCannotDoWithoutItsOwnPartition)
{
    start_driver();
    ASSERT_EQ(import_object(), Error::Success);
    EXPECT_EQ(m_object->mount(owner, 'V', {}, m_task), Error::Busy);
    EXPECT_EQ(m_object->auto_mount(owner, {}, m_task), Error::Busy);
    EXPECT_EQ(m_object->unmount(owner, true, m_task), Error::Busy);
    EXPECT_EQ(m_object->unmount_now(owner, true), Error::Busy);
    EXPECT_EQ(m_object->set_location(L"elsewhere"), Error::Busy);
    EXPECT_EQ(m_object->remove_user(owner), Error::Busy);
    EXPECT_EQ(m_object->set_auto_mount(true), Error::Busy);
    EXPECT_EQ(m_object->set_scripts(owner, L"a", L"b"), Error::Busy);
    EXPECT_EQ(m_object->set_shares({}), Error::Busy);
    EXPECT_FALSE(info().auto_mount);
}

TEST_F(SystemDiskTest, IsFoundUnderItsNewDeviceName)
{
    m_storage.present = Error::NotFound;
    m_storage.moved_to = L"\\Device\\HarddiskVolume5";
    EXPECT_EQ(import_object(), Error::Success);
    EXPECT_EQ(info().path, m_storage.moved_to);
}

TEST_F(SystemDiskTest, IsNoLongerThereWhenItsHeaderIsOnNoDrive)
{
    m_storage.present = Error::NotFound;
    EXPECT_EQ(import_object(), Error::NotFound);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Idle);
    EXPECT_EQ(m_storage.deleted, 1) << "what the power failure has left";
}

TEST_F(SystemDiskTest, LeavesTheOneAloneThatWasMadeAfterIt)
{
    CryptoObjectSettings old;
    old.guid.generate();
    EXPECT_EQ(m_object->import_params(m_token, 7, old), Error::NotFound);
    EXPECT_EQ(m_storage.deleted, 0);
}

TEST_F(SystemDiskTest, StaysInTheListWhileItsDriveIsAway)
{
    m_storage.present = Error::NoDevice;
    EXPECT_EQ(import_object(), Error::NotFound);
    EXPECT_EQ(m_object->state(), CryptoObjectState_NoAccess);
    EXPECT_EQ(m_object->update(m_task), Error::NotReady);
}

TEST_F(SystemDiskTest, ComesBackWhenTheListWasLost)
{
    const auto add = [&](CryptoObjectManager& disks) {
        disks.load(m_token, m_folder / L"tovex.ini");
        disks.find_system_disk(m_token);
        uint32_t id = 0;
        return disks.find_id_by_guid(m_storage.header.guid, id) == Error::Success && disks.objects().size() == 1;
    };
    const auto make = [&](CryptoObjectKind, CryptoObject::Observer* observer) {
        return std::make_shared<CryptoObjectSystemDisk>(std::make_unique<StorageStandIn>(m_storage), observer);
    };
    for (int start = 0; start < 2; ++start) {
        CryptoObjectManager disks(make, L"CryptoDisks");
        EXPECT_TRUE(add(disks));
        EXPECT_TRUE(disks.objects().front()->people().has_user(owner));
    }
    m_storage.present = Error::NotFound;
    std::filesystem::remove(m_folder.path() / L"tovex.ini");
    CryptoObjectManager none(make, L"CryptoDisks");
    EXPECT_FALSE(add(none));
}

TEST_F(SystemDiskTest, IsNoLongerEncryptedWhenAnOldImageWasPutBack)
{
    m_storage.in_use = false;
    ASSERT_EQ(import_object(), Error::Success);
    EXPECT_EQ(m_storage.header.data_type, NotEncrypted);
    EXPECT_EQ(m_storage.prepared, 0);
    update();
    EXPECT_EQ(m_keeper.heard, "remove 0;");
}

TEST_F(SystemDiskTest, CanStartAgainWheneverTheComputerGoesOff)
{
    start_driver();
    ASSERT_EQ(import_object(), Error::Success);
    EXPECT_EQ(m_storage.prepared, 1);
    update();
    EXPECT_EQ(m_storage.prepared, 2) << "the power may fail";
    CryptoHeaderInfo header = std::exchange(m_storage.header, {}); // another program has written over it
    m_storage.read = Error::UnsupportedFormat;
    m_object->close_down();
    EXPECT_EQ(m_storage.prepared, 3);
    EXPECT_EQ(m_storage.header.guid, header.guid);
}
