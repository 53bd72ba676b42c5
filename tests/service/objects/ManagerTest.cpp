#include "common/settings/OptionsSettings.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/objects/lists/StoredList.h"
#include "service/redbutton/RedButtonObjects.h"
#include "tests/service/objects/StorageStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/TemporaryFolder.h"

#include <atomic>
#include <gtest/gtest.h>
#include <list>

namespace {

const UserIdentity owner{L"owner", L"HOST", UserIdentity::Sam};

// Keeps disks and the system partition, each with storage in memory.
class Disks : public testing::Test {
protected:
    Disks()
    {
        EXPECT_EQ(m_token.open_current(), Error::Success);
        m_disks.load(m_token, m_folder / L"tovex.ini");
    }
    std::shared_ptr<CryptoObject> make(CryptoObjectKind kind, CryptoObject::Observer* observer)
    {
        if (kind == CryptoObjectKind::Container)
            return nullptr;
        return std::make_shared<CryptoObject>(kind, std::make_unique<StorageStandIn>(m_storage.emplace_back()), observer);
    }
    ErrorCode create(const std::wstring& path, std::shared_ptr<Task>& task,
                     CryptoObjectKind kind = CryptoObjectKind::Disk)
    {
        CryptoObjectCreateParams params;
        params.kind = kind;
        params.path = path;
        params.password = Password;
        params.drive_letter = 'V';
        params.method = CreationMethod::EncryptInPlace;
        uint32_t id = 0;
        return m_disks.create(owner, m_token, params, id, task);
    }
    void run(std::shared_ptr<Task>& task)
    {
        task->start();
        task->join();
    }
    uint32_t count() const
    {
        std::vector<CryptoObjectInfo> page;
        uint32_t total = 0;
        m_disks.list(owner, Permissions(), 31, 0, 100, page, total);
        return total;
    }

    TemporaryFolder m_folder;
    UserToken m_token;
    std::list<StorageState> m_storage;
    CryptoObjectManager m_disks{[this](CryptoObjectKind kind, CryptoObject::Observer* observer) { return make(kind, observer); },
                                L"CryptoDisks"};
};

struct CountedUpdates final : UpdatedObjectInterface {
    void collect_update_tasks(std::list<std::shared_ptr<Task>>&) override { ++rounds; }
    std::atomic<int> rounds = 0;
};

}

// A file server that is away answers nothing for 20 seconds, in which nobody could use the service.
TEST_F(Disks, OnServersAreLookedForWhenTheirUserLogsOn)
{
    CryptoObjectSettings remote;
    remote.guid.generate();
    remote.kind = CryptoObjectKind::Disk;
    remote.owners.add(owner);
    remote.path = L"\\\\server\\share\\disk";
    ASSERT_EQ(save_object_list(m_folder / L"next.ini", L"CryptoDisks", {remote}), Error::Success);
    int looks = 0;
    StorageState storage;
    storage.look = [&looks] { ++looks; };
    CryptoObjectManager disks(
        [&](CryptoObjectKind kind, CryptoObject::Observer* observer) {
            return std::make_shared<CryptoObject>(kind, std::make_unique<StorageStandIn>(storage), observer);
        },
        L"CryptoDisks");
    disks.load(m_token, m_folder / L"next.ini");
    EXPECT_EQ(looks, 0);

    std::list<std::shared_ptr<Task>> updates;
    disks.give_user_token(owner, m_token, [](const UserIdentity&) { return false; }, updates);
    ASSERT_EQ(updates.size(), 1u);
    run(updates.front());
    EXPECT_EQ(looks, 1);
}

TEST_F(Disks, AreNeverEncryptedTwice)
{
    std::shared_ptr<Task> first, second;
    ASSERT_EQ(create(L"\\Device\\HarddiskVolume7", first), Error::Success);
    EXPECT_EQ(create(L"\\Device\\HarddiskVolume7", second), Error::AlreadyExists); // the first has not even begun
    run(first);
    EXPECT_EQ(create(L"\\Device\\HarddiskVolume7", second), Error::AlreadyExists);
    EXPECT_EQ(count(), 1u);
    EXPECT_EQ(create(L"\\Device\\HarddiskVolume8", second, CryptoObjectKind::Container), Error::OutOfMemory);
    EXPECT_EQ(create(L"\\Device\\HarddiskVolume8", second, CryptoObjectKind::SystemDisk), Error::Success);
    EXPECT_EQ(create(L"\\Device\\HarddiskVolume9", second, CryptoObjectKind::SystemDisk), Error::AlreadyExists);
}

TEST_F(Disks, AreKnownByWhatTheyCarryAndNotByTheirDeviceName)
{
    const std::wstring name = L"\\Device\\HarddiskVolume7";
    std::shared_ptr<Task> task;
    ASSERT_EQ(create(name, task), Error::Success);
    run(task);
    StorageState& first = m_storage.front();
    const Guid guid = first.header.guid;
    const auto update = [this] {
        std::list<std::shared_ptr<Task>> updates;
        m_disks.update_interface().collect_update_tasks(updates);
        for (std::shared_ptr<Task>& one : updates)
            run(one);
    };
    uint32_t id = 0;
    ASSERT_EQ(m_disks.find_id_by_guid(guid, id), Error::Success);
    first.read = Error::InputOutput;
    update();
    EXPECT_EQ(create(name, task), Error::AlreadyExists) << "it is there, only its header cannot be read";
    first.read = Error::Success;
    first.present = Error::NotFound;
    update();
    first.present = Error::Success; // it comes back, at its old name
    EXPECT_EQ(m_disks.set_location(id, name), Error::Success);
    CryptoObjectInfo info;
    m_disks.get_info_by_path(name, 31, info);
    EXPECT_EQ(info.state, CryptoObjectState_Closed);

    first.present = Error::NotFound;
    update();
    ASSERT_EQ(create(name, task), Error::Success) << "another disk has the name now";
    run(task);
    EXPECT_EQ(count(), 2u);
    m_disks.get_info_by_path(name, 31, info);
    EXPECT_NE(info.guid, guid);
}

TEST_F(Disks, AreStoredOnlyOnceTheyAreMade)
{
    std::shared_ptr<Task> first, second;
    ASSERT_EQ(create(L"one", first), Error::Success);
    ASSERT_EQ(create(L"two", second), Error::Success);
    run(first);
    const auto stored = [this] { return OptionsSettings(m_folder / L"tovex.ini").beginReadArray(QStringLiteral("CryptoDisks")); };
    EXPECT_EQ(stored(), 1);
    run(second);
    EXPECT_EQ(stored(), 2);
}

TEST_F(Disks, KeepTheSystemPartitionAfterTheRedButton)
{
    std::shared_ptr<Task> disk, system;
    ASSERT_EQ(create(L"disk", disk), Error::Success);
    ASSERT_EQ(create(L"system", system, CryptoObjectKind::SystemDisk), Error::Success);
    run(disk);
    run(system);
    CryptoObjectManager containers([](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoContainers");
    close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, m_disks, containers);
    uint32_t id = 0;
    EXPECT_EQ(m_disks.find_id_by_path(L"disk", id), Error::NotFound);
    EXPECT_EQ(m_disks.find_id_by_path(L"system", id), Error::Success);
}

// Each storage answers only when the others have been asked too, as if all of them waited for a server.
TEST(RedButtonObjects, ReachesEveryStorageThoughAnotherDoesNotAnswer)
{
    const TemporaryFolder folder;
    UserToken service;
    ASSERT_EQ(service.open_current(), Error::Success);
    std::atomic<int> asked = 0;
    std::atomic<bool> is_pressed = false, is_kept_waiting = false;
    std::list<StorageState> storages;
    const auto list = [&](const std::wstring& group, CryptoObjectKind kind, const std::vector<std::wstring>& paths) {
        std::vector<CryptoObjectSettings> objects;
        for (const std::wstring& path : paths) {
            objects.emplace_back().path = path;
            objects.back().kind = kind;
            objects.back().guid.generate();
        }
        EXPECT_EQ(save_object_list(folder / L"tovex.ini", group, objects), Error::Success);
        return objects;
    };
    // Each has storage of its own, which is found by the order in the list.
    std::vector<CryptoObjectSettings> all = list(L"CryptoContainers", CryptoObjectKind::Container,
                                                 {L"\\\\away\\share\\first.ovk", L"C:\\second.ovk"});
    std::ranges::copy(list(L"CryptoDisks", CryptoObjectKind::Disk, {L"\\Device\\HarddiskVolume7"}), std::back_inserter(all));
    size_t next = 0;
    const auto make_next = [&](CryptoObjectKind kind, CryptoObject::Observer* observer) {
        StorageState& storage = storages.emplace_front();
        storage.header.guid = all.at(next++).guid;
        storage.look = [&] {
            if (is_pressed)
                ++asked;
            for (int tries = 0; tries < 1000 && is_pressed && asked < 3; ++tries)
                Sleep(10);
            if (is_pressed && asked < 3)
                is_kept_waiting = true;
        };
        return std::make_shared<CryptoObject>(kind, std::make_unique<StorageStandIn>(storage), observer);
    };
    CryptoObjectManager containers(make_next, L"CryptoContainers"), disks(make_next, L"CryptoDisks");
    containers.load(service, folder / L"tovex.ini");
    disks.load(service, folder / L"tovex.ini");
    is_pressed = true;
    EXPECT_EQ(close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, disks, containers).size(), 3u);
    EXPECT_FALSE(is_kept_waiting);
}

TEST(FullList, TakesNoFurtherObject)
{
    const TemporaryFolder folder;
    {
        OptionsSettings list(folder / L"tovex.ini");
        list.beginWriteArray(QStringLiteral("CryptoContainers"));
        for (size_t i = 0; i <= CryptoObjectManager::MostObjects; ++i) {
            list.setArrayIndex(static_cast<int>(i));
            CryptoObjectSettings object;
            object.guid.generate();
            object.path = L"C:\\missing";
            write_stored_object(object, list);
        }
        list.endArray();
    }
    ContainerService service(folder / L"tovex.ini");
    ContainerClient client(service, L"client", Permissions::SeeAllObjects);
    CPMContainerListReq request;
    request.set_range(9990, 100);
    CPMCryptoObjectListReply reply;
    ASSERT_EQ(client.ask(request, reply), Error::Success);
    EXPECT_EQ(reply.total, CryptoObjectManager::MostObjects);
    EXPECT_EQ(reply.items.size(), 10u);
    request.set_range(10000, 16);
    EXPECT_EQ(client.ask(request, reply), Error::PastEnd);
    make_container_file(folder / L"one more.ovk");
    CPMContainerAddReq addition;
    addition.path = folder / L"one more.ovk";
    EXPECT_EQ(client.ask(addition), Error::TooMany);
}

TEST(ObjectsUpdater, WorksOnlyWhileSomebodyWatches)
{
    CountedUpdates source;
    ObjectsUpdater updater;
    const auto updates_begin = [&](int before) {
        for (int tries = 0; tries < 2000 && source.rounds == before; ++tries)
            Sleep(5);
        return source.rounds > before;
    };
    updater.add_source(source);
    updater.add_source(source);
    EXPECT_EQ(source.rounds, 0);
    updater.acquire();
    updater.acquire();
    EXPECT_TRUE(updates_begin(0));
    EXPECT_EQ(source.rounds, 1);
    updater.release();
    updater.release(); // ends at once, in the middle of the pause
    updater.release();
    updater.acquire();
    EXPECT_TRUE(updates_begin(1));
    updater.remove_source(source);
}

TEST(ObjectsUpdater, KeepsNoTaskThatHasEndedAlsoWhenNobodyWatches)
{
    struct BriefTask final : Task {
        BriefTask() : Task(1) {}
        void run() override {}
    };
    ObjectsUpdater updater;
    const auto start = [&updater] {
        const auto task = make_task<BriefTask>();
        updater.start_tasks({task});
        task->join();
        return std::weak_ptr<Task>(task);
    };
    const std::weak_ptr<Task> first = start();
    start(); // as for the next volume that is taken away
    EXPECT_TRUE(first.expired());
}
