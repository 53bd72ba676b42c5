#include "common/settings/OptionsSettings.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/objects/lists/StoredList.h"
#include "service/objects/rights/RedButtonUser.h"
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
        return m_disks.create({owner, m_token, Permissions(Permissions::CreateDisks | Permissions::CreateContainers)}, params, id, task);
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
        m_disks.list({owner, m_token}, 31, 0, 100, page, total);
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
    close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, {{owner}, m_token}, m_disks, containers);
    uint32_t id = 0;
    EXPECT_EQ(m_disks.find_id_by_path(L"disk", id), Error::NotFound);
    EXPECT_EQ(m_disks.find_id_by_path(L"system", id), Error::Success);
}

class RedButtonObjects : public testing::Test {
protected:
    struct Object {
        std::wstring path;
        std::vector<UserIdentity> users = {};
        std::vector<UserIdentity> key_holders = {};
    };

    RedButtonObjects() { EXPECT_EQ(m_service.open_current(), Error::Success); }

    // Each has storage of its own, in the order of the list.
    void load(const std::vector<Object>& containers, const std::vector<Object>& disks = {})
    {
        m_containers.reset();
        m_disks.reset();
        m_storages.clear();
        for (const auto& [group, kind, objects] : {std::tuple(L"CryptoContainers", CryptoObjectKind::Container, containers),
                                                   std::tuple(L"CryptoDisks", CryptoObjectKind::Disk, disks)}) {
            std::vector<CryptoObjectSettings> list;
            for (const Object& object : objects) {
                StorageState& storage = m_storages.emplace_back();
                storage.header.guid.generate();
                list.emplace_back().guid = storage.header.guid;
                list.back().kind = kind;
                list.back().path = object.path;
                for (const UserIdentity& user : object.users)
                    list.back().owners.add(user);
                for (const UserIdentity& user : object.key_holders)
                    list.back().key_holders.add(user);
            }
            ASSERT_EQ(save_object_list(m_folder / L"tovex.ini", group, list), Error::Success);
        }
        m_next = m_storages.begin();
        for (const auto& [manager, group] : {std::pair(&m_containers, L"CryptoContainers"), std::pair(&m_disks, L"CryptoDisks")})
            manager->emplace(m_make, group).load(m_service, m_folder / L"tovex.ini");
    }

    size_t press(const RedButtonUser& presser, const std::optional<RedButtonArmer>& armer = {})
    {
        const RedButtonPress press{presser, m_service, armer};
        return close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, press, *m_disks, *m_containers).size();
    }

    std::vector<std::wstring> left() const
    {
        std::vector<std::wstring> paths;
        for (const auto& object : m_containers->objects()) {
            CryptoObjectSettings settings;
            object->get_settings(settings);
            paths.push_back(settings.path);
        }
        return paths;
    }

    // When each waits for all others, none may have to wait for another's turn to end.
    void let_answer_only_together()
    {
        for (StorageState& storage : m_storages)
            storage.look = [this, is_first = true]() mutable {
                m_asked += std::exchange(is_first, false);
                for (int tries = 0; tries < 1000 && m_asked < m_storages.size(); ++tries)
                    Sleep(10);
                if (m_asked < m_storages.size())
                    m_is_kept_waiting = true;
            };
    }

    const TemporaryFolder m_folder;
    UserToken m_service;
    std::list<StorageState> m_storages;
    std::list<StorageState>::iterator m_next;
    const CryptoObjectManager::Factory m_make = [this](CryptoObjectKind kind, CryptoObject::Observer* observer) {
        return std::make_shared<CryptoObject>(kind, std::make_unique<StorageStandIn>(*m_next++), observer);
    };
    std::optional<CryptoObjectManager> m_containers, m_disks;
    std::atomic<size_t> m_asked = 0;
    std::atomic<bool> m_is_kept_waiting = false;
};

TEST_F(RedButtonObjects, AreReachedThoughOthersDoNotAnswer)
{
    std::vector<Object> containers{{L"\\\\away\\share\\first.ovk"}, {L"c:\\second.ovk"}};
    for (int i = 0; i < 20; ++i) // of somebody who wants to keep the last one from its turn
        containers.push_back({L"C:\\" + std::to_wstring(i)});
    load(containers, {{L"\\Device\\HarddiskVolume7"}});
    let_answer_only_together();
    EXPECT_EQ(press({{}, true}), containers.size() + 1);
    EXPECT_FALSE(m_is_kept_waiting);
}

TEST_F(RedButtonObjects, AreOnlyDestroyedWhenBothMayUseThem)
{
    const UserIdentity friend_of_owner{L"friend", L"HOST", UserIdentity::Sam}, stranger{L"stranger", L"HOST", UserIdentity::Sam};
    const std::vector<Object> objects{{L"C:\\own", {owner}},
                                      {L"C:\\shared", {owner, friend_of_owner}},
                                      {L"C:\\everybody's", {UserIdentity::any_user()}}};
    const auto armed_by = [](const UserIdentity& user, bool is_administrator = false) {
        return RedButtonArmer{{user, is_administrator}, {}, {}};
    };
    const struct {
        RedButtonUser presser;
        std::optional<RedButtonArmer> armer;
        size_t destroyed; // the last ones of the list
    } cases[] = {
        {{owner}, armed_by(owner), 3},
        {{owner}, armed_by(friend_of_owner), 2},
        {{friend_of_owner}, armed_by(owner), 2},
        {{stranger}, armed_by(stranger), 1},
        {{owner}, armed_by(stranger, true), 3},
        {{stranger, true}, armed_by(owner), 3},
        {{stranger, true}, armed_by(friend_of_owner), 2},
        {{friend_of_owner}, {}, 2},
    };
    for (const auto& one : cases) {
        load(objects);
        EXPECT_EQ(press(one.presser, one.armer), one.destroyed) << &one - cases;
        EXPECT_EQ(left().size(), objects.size() - one.destroyed);
        EXPECT_TRUE(left().empty() || left().front() == objects.front().path);
    }
}

TEST_F(RedButtonObjects, AreNoDisksThatAUserHasOnlyAddedToTheList)
{
    const std::vector<Object> disks{{L"\\Device\\HarddiskVolume7", {owner, {L"stranger", L"HOST"}}, {owner}}};
    const RedButtonUser stranger{{L"stranger", L"HOST"}};
    load({}, disks);
    EXPECT_EQ(press(stranger), 0u);
    EXPECT_EQ(press({owner}, RedButtonArmer{stranger, {}, {}}), 0u);
    EXPECT_EQ(m_disks->objects().size(), 1u);
    EXPECT_EQ(press({owner}), 1u);
    EXPECT_EQ(m_disks->objects().size(), 0u);
}

TEST(FullList, TakesNoFurtherObject)
{
    const TemporaryFolder folder;
    {
        OptionsSettings list(folder / L"tovex.ini");
        list.beginWriteArray(QStringLiteral("CryptoContainers"));
        for (size_t i = 0; i <= ObjectList::MostObjects; ++i) {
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
    EXPECT_EQ(reply.total, ObjectList::MostObjects);
    EXPECT_EQ(reply.items.size(), 10u);
    request.set_range(10000, 16);
    EXPECT_EQ(client.ask(request, reply), Error::PastEnd);
    make_container_file(folder / L"one more.ovk");
    CPMContainerAddReq addition;
    addition.path = folder / L"one more.ovk";
    EXPECT_EQ(client.ask(addition), Error::TooMany);
}

TEST(FullList, IsNeverThatOfOneUserAlone)
{
    const UserIdentity greedy{L"greedy", L"HOST", UserIdentity::Sam};
    for (const UserIdentity& user : {greedy, UserIdentity::any_user()}) { // who asks for it can have a disk be everybody's
        const TemporaryFolder folder;
        std::vector<CryptoObjectSettings> objects(ObjectList::MostOfOneUser);
        for (CryptoObjectSettings& object : objects) {
            object.guid.generate();
            object.path = L"C:\\missing";
            object.owners.add(user);
        }
        ASSERT_EQ(save_object_list(folder / L"tovex.ini", L"CryptoContainers", objects), Error::Success);
        ContainerService service(folder / L"tovex.ini");
        make_container_file(folder / L"one more.ovk");
        CPMContainerAddReq addition;
        addition.path = folder / L"one more.ovk";
        CPMContainerIdReply added;
        EXPECT_EQ(ContainerClient(service, user.name).ask(addition, added), user == greedy ? Error::TooMany : Error::Success);
        EXPECT_EQ(ContainerClient(service, L"other").ask(addition, added), Error::Success);
    }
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
