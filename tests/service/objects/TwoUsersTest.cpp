#include "crypto/header/CryptoContainerHeader.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/records/DiskActionRecords.h"
#include "service/objects/CryptoObjectSystemDisk.h"
#include "service/objects/lists/StoredList.h"
#include "service/requests/DiskInterface.h"
#include "service/requests/DiskOrders.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/host/HostProgram.h"
#include "storage/driver/DiskDriverControl.h"
#include "tests/service/objects/StorageStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <thread>

namespace {

// The part of the service that keeps disks, all of them with one storage in memory.
class DiskOffice {
public:
    DiskOffice(StorageState& storage, const TemporaryFolder& folder)
        : disks([&](CryptoObjectKind kind, CryptoObject::Observer* observer) { return make(kind, storage, observer); },
                L"CryptoDisks"),
          service(folder / L"containers.ini")
    {
        disks.load({}, folder / L"tovex.ini");
        service.dispatcher.add_resource(m_requests);
        service.dispatcher.add_resource(m_orders);
    }

private:
    static std::shared_ptr<CryptoObject> make(CryptoObjectKind kind, StorageState& state, CryptoObject::Observer* observer)
    {
        auto storage = std::make_unique<StorageStandIn>(state);
        if (kind == CryptoObjectKind::SystemDisk)
            return std::make_shared<CryptoObjectSystemDisk>(std::move(storage), observer);
        return std::make_shared<CryptoObject>(kind, std::move(storage), observer);
    }

public:
    CryptoObjectManager disks;

private:
    const FlashCreator m_flash_creator;
    DiskInterface m_requests{disks, m_flash_creator};
    DiskOrders m_orders{disks};

public:
    ContainerService service;
};

uint32_t add_disk(ContainerClient& client, const std::wstring& path = L"disk")
{
    CPMDiskIdReply added;
    EXPECT_EQ(client.ask(CPMDiskAddReq(path, uint8_t('P')), added), Error::Success); // whoever names a disk may add it
    return added.object_id;
}

void put_header(const std::filesystem::path& file, const CryptoHeaderInfo& header)
{
    std::vector<uint8_t> bytes;
    ASSERT_EQ(encode_container_header(header, bytes), Error::Success);
    std::fstream(file, std::ios::in | std::ios::out | std::ios::binary).write(reinterpret_cast<const char*>(bytes.data()), bytes.size());
}

}

TEST(TwoUsers, ReachOnlyTheirOwnContainers)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    ContainerService service(folder / L"tovex.ini");
    ContainerClient owner(service, L"owner"), stranger(service, L"stranger");
    ContainerClient administrator(service, L"administrator", Permissions::SeeAllObjects);
    make_container_file(folder / L"letters.ovk");
    CPMContainerAddReq addition;
    addition.path = folder / L"letters.ovk";
    CPMContainerIdReply added;
    ASSERT_EQ(owner.ask(addition, added), Error::Success);
    const uint32_t id = added.object_id;

    CPMContainerKeyContainersResp protection;
    ASSERT_EQ(owner.ask(CPMContainerKeyContainersReq(id), protection), Error::Success);
    KeyMaterial key;
    ASSERT_EQ(protection.password.decrypt(Password, key), Error::Success);
    CPMContainerSetKeyContainersReq new_protection;
    new_protection.object_id = id;
    new_protection.password.encrypt(L"stolen", key);
    CPMContainerChangeProtectionReq change;
    change.object_id = id;

    const auto refuses_everything = [&] {
        EXPECT_TRUE(stranger.list().empty());
        EXPECT_EQ(stranger.ask(CPMAllUsersContainerListReq()), Error::PastEnd);
        EXPECT_EQ(stranger.ask(CPMContainerInfoReq(id, uint16_t(31))), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerMountByComputerCertsReq(id, uint8_t('V'))), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerMountByKeyMaterialReq(id, uint8_t('V'), key)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerUnmountReq(id, true)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerRemoveFromDiskReq(id)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerRemoveAndDestroyReq(id, uint16_t(1))), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerCertListReq(id)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerSetFilenameReq(id, folder / L"letters.ovk")), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerAutoMountReq(id, true)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerKeyContainersReq(id)), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerSetScriptsReq(id, L"format c:", L"")), Error::NotFound);
        EXPECT_EQ(stranger.ask(change), Error::NotFound);
        EXPECT_EQ(stranger.ask(new_protection), Error::NotFound);
        EXPECT_EQ(stranger.ask(CPMContainerRemoveFromListReq(id)), Error::Success); // takes only himself off
    };
    refuses_everything();
    ASSERT_EQ(owner.open(id, 'V', Password), Error::Success);
    refuses_everything();
    EXPECT_EQ(owner.state(id), CryptoObjectState_Opened);
    EXPECT_EQ(owner.info(id).mount_script, L"");
    ASSERT_EQ(owner.ask(CPMContainerSetScriptsReq(id, L"login secret", L"")), Error::Success);
    CPMCryptoObjectInfoReply seen;
    EXPECT_EQ(stranger.ask(CPMLetterDriveInfoReq(uint16_t('V')), seen), Error::Success);
    EXPECT_EQ(seen.info.mount_script, L"");
    EXPECT_EQ(owner.ask(CPMLetterDriveInfoReq(uint16_t('V')), seen), Error::Success);
    EXPECT_EQ(seen.info.mount_script, L"login secret");
    EXPECT_EQ(administrator.list().size(), 1u);
    EXPECT_EQ(owner.close(id), Error::Success);

    // Nor does a file help that only claims to be the same container.
    CryptoObjectInfo known;
    ASSERT_EQ(service.objects.get_info_by_path(folder / L"letters.ovk", 31, known), Error::Success);
    make_container_file(folder / L"forged.ovk");
    CryptoHeaderInfo forged;
    CryptoContainerBackend storage;
    ASSERT_EQ(storage.read_header(folder / L"forged.ovk", forged), Error::Success);
    forged.guid = known.guid;
    put_header(folder / L"forged.ovk", forged);
    CPMContainerAddReq forgery;
    forgery.path = folder / L"forged.ovk";
    EXPECT_EQ(stranger.ask(forgery, added), Error::AccessDenied);
    // Nor does it at the container's own path, as users can have C: lead elsewhere for all that is done with their rights.
    const auto exchange = [&folder](const wchar_t* first, const wchar_t* second) {
        std::filesystem::rename(folder / first, folder / L"aside");
        std::filesystem::rename(folder / second, folder / first);
        std::filesystem::rename(folder / L"aside", folder / second);
    };
    exchange(L"letters.ovk", L"forged.ovk");
    EXPECT_EQ(stranger.ask(addition, added), Error::AccessDenied);
    exchange(L"letters.ovk", L"forged.ovk");
    EXPECT_EQ(stranger.ask(CPMContainerKeyContainersReq(id), protection), Error::NotFound);
    CryptoObjectSettings old_entry;
    old_entry.guid = known.guid;
    old_entry.path = folder / L"missing.ovk";
    old_entry.owners.add(stranger.user_identity());
    EXPECT_EQ(service.objects.import_object(stranger.user_token(), old_entry), Error::AccessDenied);
    EXPECT_TRUE(stranger.list().empty());

    // Whoever can read the file may share it, until the last one leaves.
    EXPECT_EQ(stranger.ask(addition, added), Error::Success);
    EXPECT_EQ(added.object_id, id);
    EXPECT_EQ(stranger.ask(addition, added), Error::AlreadyExists);
    EXPECT_EQ(owner.ask(CPMContainerRemoveFromListReq(id)), Error::Success);
    EXPECT_TRUE(owner.list().empty());
    EXPECT_EQ(stranger.list().size(), 1u);
    EXPECT_EQ(stranger.ask(CPMContainerRemoveFromListReq(id)), Error::Success);
    EXPECT_TRUE(administrator.list().empty());
    EXPECT_TRUE(std::filesystem::exists(folder / L"letters.ovk"));
}

TEST(TwoUsers, RemoveADiskOnlyWhenTheyMayMakeOne)
{
    const TemporaryFolder folder;
    StorageState storage;
    storage.header.guid.generate();
    storage.header.version = {0, 4};
    DiskOffice office(storage, folder);
    ContainerClient guest(office.service, L"guest", 0), owner(office.service, L"owner", Permissions::CreateDisks);

    const uint32_t id = add_disk(guest);
    EXPECT_EQ(add_disk(owner), id);
    EXPECT_EQ(guest.complete(CPMDiskRemoveReq(id)), Error::AccessDenied);
    EXPECT_EQ(guest.complete(CPMDiskRemoveAndDestroyReq(id, uint16_t(1))), Error::AccessDenied);
    EXPECT_EQ(storage.deleted, 0);
    EXPECT_EQ(owner.complete(CPMDiskRemoveReq(id)), Error::Success);
    EXPECT_EQ(storage.deleted, 1);
}

TEST(TwoUsers, CannotLockEachOtherOutOfWindows)
{
    const TemporaryFolder folder;
    StorageState storage;
    DiskOffice office(storage, folder);
    ContainerClient guest(office.service, L"guest", 0), owner(office.service, L"owner", Permissions::CreateDisks);

    CPMDiskCreateReq creation;
    creation.kind = static_cast<uint8_t>(CryptoObjectKind::SystemDisk);
    creation.create_mode = static_cast<uint8_t>(CreationMethod::EncryptInPlace);
    creation.device_name = L"\\Device\\HarddiskVolume1";
    creation.letter = 'C';
    creation.password = Password;
    CPMDiskIdReply created;
    ASSERT_EQ(owner.complete(creation, created), Error::Success);

    CPMDiskSetKeyContainersReq containers;
    containers.object_id = created.object_id;
    containers.password = storage.header.password;
    CPMDiskChangeProtectionReq change;
    change.object_id = created.object_id;
    DiskReprotectCtx order;
    order.guid = storage.header.guid;
    order.old_password = Password;
    order.new_password = L"another one";
    const auto by_action = [&order] {
        CPMActionReq request;
        request.object_kind = 1;
        request.action = 5;
        request.data.write_object(DiskActionData::Reprotect, order);
        return request;
    };
    for (const CPMessage* request : {static_cast<const CPMessage*>(&containers), static_cast<const CPMessage*>(&change)})
        EXPECT_EQ(guest.ask(*request), Error::AccessDenied);
    EXPECT_EQ(guest.ask(by_action()), Error::AccessDenied);
    EXPECT_EQ(owner.ask(containers), Error::Success);
    EXPECT_EQ(owner.ask(by_action()), Error::Success);
    order.old_password = L"another one";
    order.new_password = L"\u041F\u0430\u0440\u043E\u043B\u044C";
    EXPECT_EQ(owner.ask(by_action()), Error::InvalidArgument) << "nobody could type it before Windows starts";

    const int prepared = storage.prepared;
    add_disk(guest, L"stick"); // with a copy of its header
    EXPECT_EQ(storage.prepared, prepared) << "a second object has worked on the boot sectors";
}

TEST(TwoUsers, CannotForgeAContainerThatIsAway)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    make_container_file(folder / L"letters.ovk");
    make_container_file(folder / L"forged.ovk");
    CryptoContainerBackend storage;
    CryptoHeaderInfo real, forged;
    ASSERT_EQ(storage.read_header(folder / L"letters.ovk", real), Error::Success);
    ASSERT_EQ(storage.read_header(folder / L"forged.ovk", forged), Error::Success);
    CryptoObjectSettings entry;
    entry.guid = real.guid;
    entry.kind = CryptoObjectKind::Container;
    entry.path = folder / L"letters.ovk";
    entry.owners.add({L"owner", L"HOST", UserIdentity::Sam});
    ASSERT_EQ(save_object_list(folder / L"tovex.ini", L"CryptoContainers", {entry}), Error::Success);
    std::filesystem::rename(folder / L"letters.ovk", folder / L"away");
    ContainerService service(folder / L"tovex.ini");
    ContainerClient owner(service, L"owner"), stranger(service, L"stranger");
    ASSERT_EQ(owner.list().size(), 1u);
    forged.guid = real.guid;
    forged.password = {};
    forged.certs = {};
    put_header(folder / L"forged.ovk", forged);
    CPMContainerAddReq forgery;
    forgery.path = folder / L"forged.ovk";
    CPMContainerIdReply added;
    EXPECT_EQ(stranger.ask(forgery, added), Error::AccessDenied);
    EXPECT_TRUE(stranger.list().empty());
    std::filesystem::rename(folder / L"away", folder / L"letters.ovk");
    CPMContainerKeyContainersResp protection;
    uint32_t id = 0;
    ASSERT_EQ(service.objects.find_id_by_guid(real.guid, id), Error::Success);
    EXPECT_EQ(stranger.ask(CPMContainerKeyContainersReq(id), protection), Error::NotFound);
    KeyMaterial key;
    EXPECT_NE(protection.password.decrypt(Password, key), Error::Success);
}

TEST(TwoUsers, ShareAContainerThatWasAwayWhenTheServiceStarted)
{
    const TemporaryFolder folder;
    make_container_file(folder / L"team.ovk");
    CPMContainerAddReq addition;
    addition.path = folder / L"team.ovk";
    {
        ContainerService service(folder / L"tovex.ini");
        ASSERT_EQ(ContainerClient(service, L"early").ask<CPMContainerIdReply>(addition), Error::Success);
    }
    std::filesystem::rename(folder / L"team.ovk", folder / L"away"); // on a server that the service does not ask
    ContainerService service(folder / L"tovex.ini");
    std::filesystem::rename(folder / L"away", folder / L"team.ovk");
    ContainerClient late(service, L"late");
    CPMContainerIdReply added;
    ASSERT_EQ(late.ask(addition, added), Error::Success);
    EXPECT_EQ(late.state(added.object_id), CryptoObjectState_Closed);
}

TEST(TwoUsers, ShareAContainerOnAServerWhosePasswordWasChangedElsewhere)
{
    const TemporaryFolder folder;
    DefineDosDeviceW(DDD_RAW_TARGET_PATH, L"UNC", L"\\Device\\Mup"); // this Windows finds servers without it
    const std::string server = host_path(L"C:\\") + "/../dosdevices/unc/server";
    ASSERT_EQ(run_on_host("mkdir -p '" + server + "' && ln -sfn '" + host_path(folder.path()) + "' '" + server + "/share'"), 0);
    CPMContainerAddReq addition;
    addition.path = L"\\\\server\\share\\team.ovk";
    make_container_file(addition.path);
    {
        ContainerService service(folder / L"tovex.ini");
        ASSERT_EQ(ContainerClient(service, L"early").ask<CPMContainerIdReply>(addition), Error::Success);
    }
    CryptoContainerBackend storage;
    CryptoHeaderInfo header;
    KeyMaterial key;
    ASSERT_EQ(storage.read_header(addition.path, header), Error::Success);
    ASSERT_EQ(header.password.decrypt(Password, key), Error::Success);
    ASSERT_EQ(header.password.encrypt(L"another one", key), Error::Success);
    ASSERT_EQ(storage.write_header(addition.path, header), Error::Success);
    ContainerService service(folder / L"tovex.ini");
    ContainerClient late(service, L"late");
    CPMContainerIdReply added;
    ASSERT_EQ(late.ask(addition, added), Error::Success);
    EXPECT_EQ(late.state(added.object_id), CryptoObjectState_Closed);
}

TEST(TwoUsers, TakeNoDriveFromUnderEachOthersFiles)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    make_container_file(folder / L"team.ovk");
    ContainerService service(folder / L"tovex.ini");
    ContainerClient owner(service, L"owner", 0, ordinary_user()), other(service, L"other", 0, ordinary_user());
    CPMContainerAddReq addition;
    addition.path = folder / L"team.ovk";
    CPMContainerIdReply added;
    ASSERT_EQ(owner.ask(addition, added), Error::Success);
    ASSERT_EQ(other.ask(addition, added), Error::Success);
    ASSERT_EQ(owner.open(added.object_id, 'V', Password), Error::Success);
    const auto close_while_files_are_open = [&](ContainerClient& client) {
        driver.answer(DriverRequest::Detach, DriverStatus::Busy);
        return client.complete(CPMContainerUnmountReq(added.object_id, true));
    };
    EXPECT_EQ(close_while_files_are_open(other), Error::Busy);
    EXPECT_EQ(owner.state(added.object_id), CryptoObjectState_Opened);
    EXPECT_EQ(other.close(added.object_id), Error::Success) << "when no file is open";
    ASSERT_EQ(owner.open(added.object_id, 'V', Password), Error::Success);
    EXPECT_EQ(close_while_files_are_open(owner), Error::Success);
    for (uint16_t volume = 0; !driver.letters().empty(); ++volume) // which the driver's refusal has kept
        DiskDriverControl::remove_volume(volume, true);
}

// Who sees all objects opens one without having it in the list.
TEST(TwoUsers, LogOffWithTheDrivesThatTheyHaveOpened)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    make_container_file(folder / L"letters.ovk");
    ContainerService service(folder / L"tovex.ini");
    ContainerClient owner(service, L"owner"), auditor(service, L"auditor", Permissions::SeeAllObjects);
    CPMContainerAddReq addition;
    addition.path = folder / L"letters.ovk";
    CPMContainerIdReply added;
    ASSERT_EQ(owner.ask(addition, added), Error::Success);
    const auto log_off = [&](const ContainerClient& client, const ContainerClient* other) {
        const auto is_there = [&](const UserIdentity& user) { return other && user == other->user_identity(); };
        const UserIdentity& user = client.user_identity();
        service.objects.close_left_objects(user, service.objects.objects_only_for(user, is_there));
    };
    ASSERT_EQ(auditor.open(added.object_id, 'V', Password), Error::Success);
    log_off(owner, &auditor);
    EXPECT_EQ(driver.letters(), "V") << "files may be open on it";
    log_off(auditor, nullptr);
    EXPECT_EQ(driver.letters(), "") << "for whoever comes next";
}

TEST(TwoUsers, ProtectNoDiskThatTheyCannotOpen)
{
    const TemporaryFolder folder;
    StorageState storage;
    storage.header.guid.generate();
    storage.header.version = {0, 4};
    KeyMaterial key, junk;
    key.generate();
    junk.generate();
    storage.header.password.encrypt(Password, key);
    DiskOffice office(storage, folder);
    ContainerClient guest(office.service, L"guest", Permissions::CreateDisks, ordinary_user());
    ContainerClient administrator(office.service, L"administrator", 0);
    CPMDiskSetKeyContainersReq containers;
    containers.object_id = add_disk(administrator);
    EXPECT_EQ(add_disk(guest), containers.object_id);
    containers.password.encrypt(L"mine", junk);
    EXPECT_EQ(guest.ask(containers), Error::AccessDenied);
    EXPECT_EQ(storage.header.password.decrypt(Password, key), Error::Success) << "the key is gone";
    containers.password.encrypt(L"new", key);
    EXPECT_EQ(administrator.ask(containers), Error::Success);
}

TEST(TwoUsers, SpoilNoHalfEncryptedDiskWithAKeyOfJunk)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    const std::wstring path = folder / L"disk"; // what the driver opens
    std::ofstream(std::filesystem::path(path)).put('x');
    StorageState storage;
    storage.header.guid.generate();
    storage.header.version = {0, 4};
    storage.header.cipher_id = 1;
    storage.header.data_type = EncryptingInPlace;
    storage.header.data_size = 5000;
    KeyMaterial key, junk;
    key.generate();
    junk.generate();
    const auto open = [](ContainerClient& client, uint32_t id, const KeyMaterial& with) {
        const ErrorCode result = client.complete(CPMDiskMountByKeyMaterialReq(id, uint8_t('P'), with));
        if (result == Error::Success) {
            EXPECT_EQ(client.complete(CPMDiskUnmountReq(id, true)), Error::Success);
        }
        return result;
    };
    {
        DiskOffice office(storage, folder);
        ContainerClient guest(office.service, L"guest", 0), owner(office.service, L"owner", Permissions::CreateDisks);
        const uint32_t id = add_disk(guest, path);
        EXPECT_EQ(open(guest, id, junk), Error::AccessDenied) << "nobody can tell whether it is the right one";
        EXPECT_EQ(add_disk(owner, path), id);
        EXPECT_EQ(open(owner, id, key), Error::Success);
        EXPECT_EQ(open(guest, id, junk), Error::WrongKey);
        EXPECT_EQ(open(guest, id, key), Error::Success);
        EXPECT_EQ(owner.ask(CPMDiskRemoveFromListReq(id)), Error::Success);
        EXPECT_EQ(guest.ask(CPMDiskRemoveFromListReq(id)), Error::Success);
    }
    DiskOffice office(storage, folder); // of the next service
    ContainerClient guest(office.service, L"guest", 0);
    const uint32_t id = add_disk(guest, path);
    EXPECT_EQ(open(guest, id, junk), Error::WrongKey) << "though it has left the list";
    EXPECT_EQ(open(guest, id, key), Error::Success);
}

// An old list of his own may name it by its GUID alone.
TEST(TwoUsers, SpoilNoHalfEncryptedDiskThatIsJustBeingFound)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    StorageState storage;
    storage.moved_to = folder / L"disk";
    std::ofstream(std::filesystem::path(storage.moved_to)).put('x');
    storage.header.guid.generate();
    storage.header.version = {0, 4};
    storage.header.cipher_id = 1;
    storage.header.data_type = EncryptingInPlace;
    storage.header.data_size = 5000;
    storage.present = Error::NotFound;
    DiskOffice office(storage, folder);
    ContainerClient guest(office.service, L"guest", 0), owner(office.service, L"owner", Permissions::CreateDisks);
    CryptoObjectSettings entry;
    entry.guid = storage.header.guid;
    entry.kind = CryptoObjectKind::Disk;
    entry.path = L"\\\\nowhere\\disk";
    entry.owners.add(guest.user_identity());
    entry.owners.add(owner.user_identity());
    ASSERT_EQ(office.disks.import_object({}, entry), Error::Success);
    uint32_t id = 0;
    ASSERT_EQ(office.disks.find_id_by_guid(entry.guid, id), Error::Success);

    const ScopedHandle is_looking(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    storage.look = [&, looks = 0]() mutable {
        if (++looks != 2) // the second one is at the place where the disk is now
            return;
        SetEvent(is_looking.get());
        Sleep(300); // drives that sleep
        storage.present = Error::Success;
    };
    std::list<std::shared_ptr<Task>> updates;
    office.disks.update_interface().collect_update_tasks(updates);
    ASSERT_EQ(updates.size(), 1u);
    updates.front()->start();
    WaitForSingleObject(is_looking.get(), INFINITE);
    KeyMaterial key, junk;
    key.generate();
    junk.generate();
    EXPECT_EQ(guest.complete(CPMDiskMountByKeyMaterialReq(id, uint8_t('P'), junk)), Error::AccessDenied);
    EXPECT_EQ(driver.letters(), "");
    EXPECT_EQ(owner.complete(CPMDiskMountByKeyMaterialReq(id, uint8_t('P'), key)), Error::Success);
    EXPECT_EQ(owner.complete(CPMDiskUnmountReq(id, true)), Error::Success);
}

// At a logon or logoff the object changes from one of its users to the next, also while a script is about to run.
TEST(TwoUsers, RunNoScriptWithEachOthersRights)
{
    const TemporaryFolder folder;
    StorageState storage;
    const auto object =
        std::make_shared<CryptoObject>(CryptoObjectKind::Container, std::make_unique<StorageStandIn>(storage), nullptr);
    const UserIdentity owner, other{L"other", L"HOST", UserIdentity::Sam};
    UserToken others;
    ASSERT_EQ(others.open_current(), Error::Success);
    ASSERT_EQ(object->init(owner, {}, 1, L"", 'V', false), Error::Success);
    object->set_scripts(owner, L"", L"echo stolen>" + folder / L"script");
    std::atomic<bool> is_over = false;
    std::thread logons([&] {
        while (!is_over) {
            object->set_user_token(other, others);
            object->set_user_token(owner, {}); // with whom nothing can run
        }
    });
    for (int i = 0; i < 2000 && !std::filesystem::exists(folder / L"script"); ++i)
        object->unmount_now(owner, false);
    is_over = true;
    logons.join();
    EXPECT_FALSE(std::filesystem::exists(folder / L"script"));
}
