#include "service/objects/lists/WorkJournal.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "tests/service/objects/StorageStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <thread>
#include <gtest/gtest.h>

namespace {

const UserIdentity owner{L"owner", L"HOST", UserIdentity::Sam};
const UserIdentity other{L"other", L"HOST", UserIdentity::Sam};

class ObjectStates : public testing::Test {
protected:
    ObjectStates()
    {
        EXPECT_EQ(m_token.open_current(), Error::Success);
        std::ofstream(m_folder.path() / L"storage").put('x'); // what the driver opens
        m_storage.header.guid.generate();
        m_storage.header.version = {0, 4};
        m_storage.header.cipher_id = 1;
        m_key.generate();
        m_storage.header.password.encrypt(Password, m_key);
    }
    ~ObjectStates() override
    {
        m_task.reset();
        if (m_object)
            m_object->close_down();
        EXPECT_EQ(m_driver.letters(), "");
        for (const UnfinishedWork& work : WorkJournal::read()) // which whoever keeps a list would do
            WorkJournal::end(work.guid, work.kind);
    }

    // A fresh object; the task that holds it in a transitional state is not started yet.
    void bring_to(CryptoObjectState state)
    {
        m_task.reset();
        if (m_object)
            m_object->close_down();
        m_object = std::make_shared<CryptoObject>(m_kind, std::make_unique<StorageStandIn>(m_storage), &m_keeper);
        if (state == CryptoObjectState_Creating)
            create();
        if (state == CryptoObjectState_Idle || state == CryptoObjectState_Creating)
            return;
        m_storage.present = state == CryptoObjectState_NoAccess ? Error::NotFound : Error::Success;
        m_object->import_params(m_token, 7, stored());
        m_storage.present = Error::Success;
        if (state == CryptoObjectState_Opened || state == CryptoObjectState_Closing) {
            mount();
            run();
        }
        if (state == CryptoObjectState_Opening)
            mount();
        if (state == CryptoObjectState_Closing)
            m_object->unmount(owner, false, m_task);
        if (state == CryptoObjectState_Removing)
            m_object->remove(owner, RemovalMethod::Delete, 0, m_task);
        if (state == CryptoObjectState_Updating)
            m_object->update(m_task);
        ASSERT_EQ(m_object->state(), state);
        m_keeper.heard.clear();
    }

    CryptoObjectSettings stored() const
    {
        CryptoObjectSettings settings;
        settings.guid = m_storage.header.guid;
        settings.owners.add(owner);
        settings.path = m_folder / L"storage";
        return settings;
    }
    ErrorCode create()
    {
        CryptoObjectCreateParams params;
        params.password = Password;
        params.cipher_id = 1;
        params.drive_letter = 'V';
        params.path = m_folder / L"storage";
        params.method = CreationMethod::EncryptInPlace; // needs no formatting
        return m_object->create(owner, m_token, 7, params, m_task);
    }
    ErrorCode mount() { return m_object->mount(owner, 'V', m_key, m_task); }
    ErrorCode run()
    {
        m_task->start();
        m_task->join();
        return m_task->stages().progress().error();
    }

    TemporaryFolder m_folder;
    DiskDriverStandIn m_driver;
    UserToken m_token;
    CryptoObjectKind m_kind = CryptoObjectKind::Container;
    KeyMaterial m_key;
    StorageState m_storage;
    KeeperStandIn m_keeper;
    std::shared_ptr<CryptoObject> m_object;
    std::shared_ptr<Task> m_task;
};

constexpr CryptoObjectState AllStates[] = {
    CryptoObjectState_Idle,     CryptoObjectState_Creating, CryptoObjectState_Closed,
    CryptoObjectState_Opening,  CryptoObjectState_Opened,   CryptoObjectState_Closing,
    CryptoObjectState_Removing, CryptoObjectState_Updating, CryptoObjectState_NoAccess};

}

TEST_F(ObjectStates, AllowEachOperationOnlyWhereItMakesSense)
{
    std::shared_ptr<Task> task;
    UserList others;
    others.add(other);
    const struct {
        const char* name;
        const char* allowed; // the states' numbers
        ErrorCode otherwise;
        std::function<ErrorCode()> operation;
    } operations[] = {
        {"create", "0", Error::Busy, [&] { return create(); }},
        {"init", "0", Error::Busy, [&] { return m_object->init(owner, m_token, 1, L"x", 'V', false); }},
        {"import", "0", Error::Busy, [&] { return m_object->import_params(m_token, 1, stored()); }},
        {"add user", "248", Error::Busy, [&] { return m_object->add_user(other); }},
        {"add users", "248", Error::Busy, [&] { return m_object->add_users(others); }},
        {"remove user", "248", Error::Busy, [&] { return m_object->remove_user(other); }},
        {"move", "8", Error::Busy, [&] { return m_object->set_location(m_folder / L"storage"); }},
        {"token", "0234578", Error::Busy, [&] { return m_object->set_user_token(owner, m_token); }},
        {"scripts", "0248", Error::Busy, [&] { return m_object->set_scripts(owner, L"", L""); }},
        {"auto-mount", "248", Error::Busy, [&] { return m_object->set_auto_mount(true); }},
        {"shares", "28", Error::Busy, [&] { return m_object->set_shares({}); }},
        {"protect", "234578", Error::Busy, [&] { return m_object->set_key_containers({}, m_storage.header.password, {}); }},
        {"mount", "2", Error::Busy, [&] { return m_object->mount(owner, 'V', m_key, task); }},
        {"auto-mount now", "2", Error::Busy, [&] { return m_object->auto_mount(owner, m_key, task); }},
        {"unmount", "4", Error::Busy, [&] { return m_object->unmount(owner, false, task); }},
        {"update", "248", Error::Busy, [&] { return m_object->update(task); }},
        {"remove", "2", Error::NotReady, [&] { return m_object->remove(owner, RemovalMethod::Delete, 0, task); }},
    };
    for (const CryptoObjectState state : AllStates) {
        bool is_fresh = false;
        for (const auto& operation : operations) {
            // This one would wait for the update's end, which never comes here.
            const std::string name = operation.name;
            if (state == CryptoObjectState_Updating && name == "move")
                continue;
            SCOPED_TRACE(name + " in " + CryptoObject::state_name(state));
            if (!is_fresh)
                bring_to(state);
            const bool allowed = std::string(operation.allowed).find(static_cast<char>('0' + state)) != std::string::npos;
            EXPECT_EQ(operation.operation(), allowed ? Error::Success : operation.otherwise);
            EXPECT_TRUE(allowed || m_object->state() == state);
            is_fresh = !allowed;
            task.reset();
        }
    }
}

TEST_F(ObjectStates, ComeBackFromATaskThatNeverRan)
{
    static constexpr struct { CryptoObjectState during, after; const char* heard; } cases[] = {
        {CryptoObjectState_Creating, CryptoObjectState_Idle, "create 21;"},
        {CryptoObjectState_Opening, CryptoObjectState_Closed, "mount 21;"},
        {CryptoObjectState_Closing, CryptoObjectState_Opened, "unmount 21;"},
        {CryptoObjectState_Removing, CryptoObjectState_Closed, "remove 21;"},
        {CryptoObjectState_Updating, CryptoObjectState_Closed, ""},
    };
    for (const auto& one : cases) {
        bring_to(one.during);
        m_keeper.heard.clear();
        m_task.reset();
        EXPECT_EQ(m_object->state(), one.after);
        EXPECT_EQ(m_keeper.heard, one.heard);
    }
}

TEST_F(ObjectStates, FollowTheirTasks)
{
    static constexpr struct { CryptoObjectState during, after; const char* heard; } cases[] = {
        {CryptoObjectState_Creating, CryptoObjectState_Closed, "create 0;"},
        {CryptoObjectState_Opening, CryptoObjectState_Opened, "mount 0;"},
        {CryptoObjectState_Closing, CryptoObjectState_Closed, "unmount 0;"},
        {CryptoObjectState_Removing, CryptoObjectState_Idle, "remove 0;"},
        {CryptoObjectState_Updating, CryptoObjectState_Closed, ""},
    };
    for (const auto& one : cases) {
        bring_to(one.during);
        EXPECT_EQ(run(), Error::Success);
        EXPECT_EQ(m_object->state(), one.after);
        EXPECT_EQ(m_keeper.heard, one.heard);
    }
}

TEST_F(ObjectStates, AreNotLeftByAnExceptionInStorage)
{
    bring_to(CryptoObjectState_Creating);
    m_storage.create = [] { throw std::bad_alloc(); };
    EXPECT_EQ(run(), Error::OutOfMemory);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Idle);
    EXPECT_EQ(m_keeper.heard, "create 18;");
    EXPECT_EQ(m_storage.deleted, 0); // there was none yet
}

TEST_F(ObjectStates, EndAtACancelThatComesLate)
{
    bring_to(CryptoObjectState_Creating);
    std::atomic<bool> is_late = false;
    m_storage.create = [&] {
        is_late = true;
        while (m_task->stages().state() == TaskProgressState::Running)
            Sleep(1);
    };
    m_task->start();
    while (!is_late)
        Sleep(1);
    m_task->cancel();
    EXPECT_EQ(m_task->stages().progress().error(), Error::Cancelled);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Idle);
    EXPECT_EQ(m_storage.deleted, 1);
}

TEST_F(ObjectStates, ShowStorageThatWentAwayAndCameBack)
{
    const auto state_after_update = [this] {
        EXPECT_EQ(m_object->update(m_task), Error::Success);
        run();
        return m_object->state();
    };
    bring_to(CryptoObjectState_Opened);
    EXPECT_EQ(state_after_update(), CryptoObjectState_Opened);
    m_storage.present = Error::NotFound;
    EXPECT_EQ(state_after_update(), CryptoObjectState_NoAccess);
    EXPECT_EQ(m_driver.letters(), "");
    m_storage.present = Error::Success;
    m_storage.read = Error::InputOutput;
    EXPECT_EQ(state_after_update(), CryptoObjectState_NoAccess);
    m_storage.read = Error::Success;
    EXPECT_EQ(state_after_update(), CryptoObjectState_Closed);
}

TEST_F(ObjectStates, AreLookedForAgainWhenTheirUserComesMeanwhile)
{
    bring_to(CryptoObjectState_Closed);
    int looks = 0;
    m_storage.look = [&] { // a logon that waited for the update would never come back
        m_storage.present = ++looks == 1 ? Error::NotFound : Error::Success;
        if (looks == 1) {
            EXPECT_EQ(m_object->set_user_token(owner, m_token), Error::Success);
        }
    };
    ASSERT_EQ(m_object->update(m_task), Error::Success);
    run();
    EXPECT_EQ(m_object->state(), CryptoObjectState_Closed);
    EXPECT_EQ(looks, 2);
}

TEST_F(ObjectStates, KeepAConversionThatTheDriverEnded)
{
    m_kind = CryptoObjectKind::Disk;
    m_storage.header.data_type = EncryptingInPlace;
    m_storage.header.data_size = 5000;
    bring_to(CryptoObjectState_Opened);
    // Files may be open on it: a driver that cannot tell is asked again.
    for (const uint32_t status : {DriverStatus::Busy, DriverStatus::Unsuccessful}) {
        m_driver.answer(DriverRequest::Query, status);
        ASSERT_EQ(m_object->update(m_task), Error::Success);
        run();
        EXPECT_EQ(m_object->state(), CryptoObjectState_Opened);
    }
    m_driver.answer(DriverRequest::Query, DriverStatus::Busy);
    EXPECT_EQ(m_object->unmount_now(owner, false), Error::Busy);
    EXPECT_EQ(m_object->state(), CryptoObjectState_Opened);

    const uint16_t volume = 'V' - 'A' + 1;
    m_driver.set_conversion(volume, 0, 0, false); // it does not know yet
    ASSERT_EQ(m_object->update(m_task), Error::Success);
    run();
    CryptoObjectInfo info;
    m_object->get_info(31, info);
    EXPECT_EQ(info.transform, EncryptingInPlace);
    m_driver.set_conversion(volume, 5000, 5000, false);
    EXPECT_EQ(m_object->unmount_now(owner, false), Error::Success);
    EXPECT_EQ(m_storage.header.data_type, Encrypted);
}

TEST_F(ObjectStates, GetNoProtectionOfAKeyThatNobodyRecovered)
{
    struct : CryptoObject::KeyManagement {
        ErrorCode decrypt(const KeyContainerCertList&, KeyMaterial&) override { return Error::Success; }
    } careless;
    ASSERT_EQ(m_storage.header.certs.encrypt({imported_cert(L"alpha")}, m_key), Error::Success);
    bring_to(CryptoObjectState_Closed);
    m_keeper.keys = &careless;
    const CertStoreID nowhere(LocalMachineStore, L"MY");
    EXPECT_EQ(m_object->change_protection({}, nowhere, {}, {}, true, L"new"), Error::NothingAvailable);
    EXPECT_EQ(m_storage.header.certs.size(), 1u);
    std::shared_ptr<Task> task;
    EXPECT_EQ(m_object->mount(owner, 'V', KeyMaterial(), task), Error::NothingAvailable);
}

TEST_F(ObjectStates, TakeNoOtherKeyOfADiskThanTheFirstThatShowedFiles)
{
    m_kind = CryptoObjectKind::Disk;
    KeyMaterial other_key;
    other_key.generate();
    const auto open = [&](const KeyMaterial& key) {
        EXPECT_EQ(m_object->mount(owner, 'V', key, m_task), Error::Success);
        const ErrorCode result = run();
        if (result == Error::Success)
            m_object->unmount_now(owner, true);
        return result;
    };
    bring_to(CryptoObjectState_Closed);
    m_driver.answer(DriverRequest::Attach, DriverStatus::Success); // there is no file system
    EXPECT_EQ(open(other_key), Error::Success);
    EXPECT_FALSE(m_object->people().has_key(owner));
    m_storage.has_copy = true;
    EXPECT_EQ(open(other_key), Error::Success);
    EXPECT_FALSE(m_object->people().has_key(owner)) << "which of the two has been opened?";
    m_storage.has_copy = false;
    EXPECT_EQ(open(m_key), Error::Success);
    EXPECT_TRUE(m_object->people().has_key(owner));
    const std::vector<uint8_t> last_attach = m_driver.last_attach();
    EXPECT_EQ(open(other_key), Error::WrongKey);
    EXPECT_EQ(m_driver.last_attach(), last_attach) << "the driver was asked";
    ASSERT_EQ(m_object->set_key_containers({}, m_storage.header.password, {}), Error::Success);
    EXPECT_EQ(open(m_key), Error::Success);

    CryptoObjectSettings kept;
    m_object->get_settings(kept);
    bring_to(CryptoObjectState_Idle);
    ASSERT_EQ(m_object->import_params(m_token, 7, kept), Error::Success);
    EXPECT_TRUE(m_object->people().has_key(owner));
    EXPECT_FALSE(m_object->people().has_key_since_start(owner)) << "the next service cannot know whether the new password was for everybody";
    EXPECT_EQ(open(other_key), Error::WrongKey);
    EXPECT_EQ(open(m_key), Error::Success);
    EXPECT_TRUE(m_object->people().has_key_since_start(owner));

    bring_to(CryptoObjectState_Creating);
    ASSERT_EQ(run(), Error::Success);
    EXPECT_EQ(open(m_key), Error::WrongKey) << "a new object has a new one";
    ASSERT_EQ(m_storage.header.password.decrypt(Password, m_key), Error::Success);
    EXPECT_TRUE(m_object->people().has_key_since_start(owner)) << "who has made it may do so at once";
    EXPECT_EQ(open(m_key), Error::Success);

    m_kind = CryptoObjectKind::Container;
    bring_to(CryptoObjectState_Closed);
    EXPECT_EQ(open(other_key), Error::Success); // of a forged copy
    EXPECT_EQ(open(m_key), Error::Success) << "the owner is locked out";
}

// What is read of a header that is just being written is damaged, which clients take for a wrong password.
TEST_F(ObjectStates, ShowNoHalfWrittenProtection)
{
    bring_to(CryptoObjectState_Closed);
    KeyContainerPassword shown;
    std::thread reader;
    std::atomic<bool> is_writing = false, was_early = false;
    m_storage.write = [&](CryptoHeaderInfo&) {
        is_writing = true;
        m_storage.read = Error::MalformedData;
        reader = std::thread([&] {
            EXPECT_EQ(m_object->get_key_containers(&shown, nullptr), Error::Success);
            was_early = is_writing.load();
        });
        Sleep(100);
        m_storage.read = Error::Success;
        is_writing = false;
        return Error::Success;
    };
    EXPECT_EQ(m_object->set_key_containers({}, m_storage.header.password, {}), Error::Success);
    reader.join();
    EXPECT_FALSE(was_early);
    m_storage.write = nullptr;
}

TEST_F(ObjectStates, LoseNoProtectionWhenAChangeFails)
{
    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    const Cert first = imported_cert(L"alpha"), second = made_cert(L"renewed");
    computer.add(first);
    ASSERT_EQ(m_storage.header.certs.encrypt({first}, m_key), Error::Success);
    bring_to(CryptoObjectState_Closed);
    const CertStoreID store(LocalMachineStore, L"MY");
    const auto opens = [this](const std::wstring& password) {
        KeyMaterial key;
        return m_storage.header.password.decrypt(password, key) == Error::Success;
    };

    int writes = 0;
    m_storage.write = [&](CryptoHeaderInfo& header) { // the first write tears the header
        if (++writes > 1)
            return Error::Success;
        header.password.clear();
        header.certs.clear();
        return Error::InputOutput;
    };
    EXPECT_EQ(m_object->change_protection({}, store, {}, {second}, true, L"new"), Error::InputOutput);
    EXPECT_TRUE(opens(Password));
    EXPECT_EQ(m_storage.header.certs.size(), 1u);
    EXPECT_EQ(m_object->get_cert_list().size(), 1u);

    m_storage.read = Error::InputOutput;
    EXPECT_EQ(m_object->change_protection({}, store, {}, {second}, true, L"new"), Error::InputOutput);
    m_storage.read = Error::Success;
    EXPECT_NE(m_object->change_protection({}, store, {}, {made_cert(L"curve")}, true, L"new"), Error::Success);
    EXPECT_EQ(m_object->change_protection({}, store, {}, {}, true, L""), Error::NothingAvailable); // nothing would open it
    EXPECT_TRUE(opens(Password));

    EXPECT_EQ(m_object->change_protection({}, store, {first.get_cert_id()}, {second}, true, L""), Error::Success);
    EXPECT_TRUE(m_storage.header.password.empty());
    EXPECT_EQ(m_object->get_cert_list().size(), 2u);
    EXPECT_EQ(m_object->change_protection({}, store, {first.get_cert_id()}, {}, false, L""), Error::Success);
    EXPECT_EQ(m_object->get_cert_list().size(), 1u);
}
