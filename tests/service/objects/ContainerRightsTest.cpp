#include "common/threads/ScopedHandle.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "service/redbutton/RedButtonObjects.h"
#include "service/redbutton/RedButtonUser.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/host/HostProgram.h"
#include "tests/support/ContainerService.h"
#include "tests/support/OrdinaryUser.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>

namespace {

// Of a client who shows its name but lets nobody act for it.
std::shared_ptr<const UserToken> token_without_rights()
{
    UserToken own;
    EXPECT_EQ(own.open_current(), Error::Success);
    HANDLE copy = nullptr;
    EXPECT_TRUE(DuplicateToken(own.handle(), SecurityIdentification, &copy));
    const ScopedHandle owner(copy);
    EXPECT_TRUE(SetThreadToken(nullptr, copy));
    const auto token = std::make_shared<UserToken>();
    EXPECT_EQ(token->open_current(), Error::Success);
    UserToken::revert();
    return token;
}

std::function<void()> after_look;

// In a file that only the service and the group of administrators can read.
class GroupsContainer final : public CryptoContainerBackend {
public:
    void set_user_token(const std::shared_ptr<const UserToken>& token) override
    {
        m_may_read = !*token || token->is_administrator();
        CryptoContainerBackend::set_user_token(token);
    }
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override
    {
        return m_may_read ? CryptoContainerBackend::read_header(path, header) : ErrorCode(Error::AccessDenied);
    }

private:
    std::atomic<bool> m_may_read = true;
};

std::shared_ptr<CryptoObject> make_groups_container(CryptoObjectKind kind, CryptoObject::Observer* keeper)
{
    return std::make_shared<CryptoObject>(kind, std::make_unique<GroupsContainer>(), keeper);
}

struct WatchedContainer final : CryptoContainerBackend {
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override
    {
        const ErrorCode result = CryptoContainerBackend::read_header(path, header);
        if (after_look)
            std::exchange(after_look, nullptr)();
        return result;
    }
};

// A service with one container in its only client's list.
class OneContainer {
public:
    OneContainer(const TemporaryFolder& folder, const std::wstring& path) : m_service(folder / L"tovex.ini")
    {
        make_container_file(path);
        CPMContainerAddReq addition;
        addition.path = path;
        EXPECT_EQ(client.ask<CPMContainerIdReply>(addition), Error::Success);
    }
    std::vector<WipeTarget> press_red_button(const UserToken& token)
    {
        const RedButtonPress press{{client.user_identity()}, token};
        return close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, press, m_disks, m_service.objects);
    }

private:
    ContainerService m_service;
    CryptoObjectManager m_disks{[](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoDisks"};

public:
    ContainerClient client{m_service, L"client"};
};

}

TEST(ContainerRights, TheServiceOpensNoFileInPlaceOfAUserWhomItCannotActFor)
{
    const TemporaryFolder folder;
    const std::wstring path = folder / L"private.ovk";
    File file;
    ASSERT_EQ(file.create(path, File::WriteOnly, false), Error::Success);
    file.close();

    CryptoContainerBackend storage;
    EXPECT_EQ(storage.is_present(path), Error::Success);
    storage.set_user_token(token_without_rights());
    EXPECT_EQ(storage.is_present(path), Error::NotFound);
    CryptoHeaderInfo header;
    EXPECT_EQ(storage.read_header(path, header), Error::AccessDenied);
    EXPECT_EQ(std::filesystem::file_size(path), 0u);
}

TEST(ContainerRights, KeepAFileFromTheRedButtonOfAUserWhoCannotWriteIt)
{
    const TemporaryFolder folder;
    OneContainer container(folder, folder / L"letters.ovk");
    EXPECT_TRUE(container.press_red_button(*token_without_rights()).empty());
    EXPECT_EQ(container.client.list().size(), 1u);
    CryptoHeaderInfo header;
    EXPECT_EQ(CryptoContainerBackend().read_header(folder / L"letters.ovk", header), Error::Success);
}

// Who shares a container may lead its path elsewhere as soon as its key is gone, while other files are still being wiped. A link
// that belongs to the system proves nothing: each user's folder has some that its user can change.
TEST(ContainerRights, LetNobodyLeadTheRedButtonToOtherFiles)
{
    const TemporaryFolder folder;
    for (const wchar_t* name : {L"shared", L"victim"})
        std::filesystem::create_directories(folder / name);
    make_container_file(folder / L"victim\\letters.ovk");
    OneContainer container(folder, folder / L"shared\\letters.ovk");
    WipeThread wipe(container.press_red_button(container.client.user_token()));

    const std::string in_folder = "cd '" + host_path(folder.path()) + "' && ";
    ASSERT_EQ(run_on_host(in_folder + "mv shared aside && ln -s victim shared"), 0);
    // This Windows cannot delete it.
    const std::shared_ptr<void> remover(nullptr, [&](void*) { run_on_host(in_folder + "rm shared"); });
    wipe.start();
    while (wipe.is_running())
        Sleep(5);
    EXPECT_TRUE(std::filesystem::exists(folder / L"victim\\letters.ovk"));
}

// Whoever owns a folder on the path may have it lead elsewhere as soon as the container has been looked at.
TEST(ContainerRights, ChangeNoOtherFileThatTheirPathLeadsToMeanwhile)
{
    const TemporaryFolder folder;
    DiskDriverStandIn driver;
    for (const wchar_t* name : {L"shared", L"victim"})
        std::filesystem::create_directories(folder / name);
    const std::string thesis(100000, 'x');
    std::ofstream(folder.path() / L"victim" / L"letters.ovk", std::ios::binary) << thesis;
    const std::wstring path = folder / L"shared\\letters.ovk";
    make_container_file(path);
    CryptoContainerBackend storage;
    CryptoHeaderInfo header;
    ASSERT_EQ(storage.read_header(path, header), Error::Success);
    header.data_type = EncryptingInPlace; // the service writes a disk's header when that has ended
    ASSERT_EQ(storage.write_header(path, header), Error::Success);

    ContainerService service(folder / L"tovex.ini", [](CryptoObjectKind kind, CryptoObject::Observer* keeper) {
        return std::make_shared<CryptoObject>(kind, std::make_unique<WatchedContainer>(), keeper);
    });
    ContainerClient client(service, L"client");
    CPMContainerAddReq addition;
    addition.path = path;
    CPMContainerIdReply added;
    ASSERT_EQ(client.ask(addition, added), Error::Success);
    const uint32_t id = added.object_id;
    CPMContainerSetKeyContainersReq protection;
    protection.object_id = id;
    protection.password = header.password;
    const std::function<void()> requests[] = {
        [&] { EXPECT_EQ(client.close(id), Error::Success); },
        [&] { EXPECT_NE(client.ask(protection), Error::Success); },
        [&] { EXPECT_NE(client.complete(CPMContainerRemoveAndDestroyReq(id, uint16_t(1))), Error::Success); }};
    ASSERT_EQ(client.open(id, 'V', Password), Error::Success);
    const std::string in_folder = "cd '" + host_path(folder.path()) + "' && ";
    for (const auto& request : requests) {
        after_look = [&] { run_on_host(in_folder + "mv shared aside && ln -s victim shared"); };
        request();
        after_look = nullptr;
        std::ifstream victim(folder.path() / L"victim" / L"letters.ovk", std::ios::binary);
        EXPECT_EQ(std::string(std::istreambuf_iterator<char>(victim), {}), thesis);
        victim.close();
        run_on_host(in_folder + "[ ! -e aside ] || { rm shared && mv aside shared; }");
    }
}

// Whoever can read a container may share it, and may ask for it with so few rights that its file seems to be gone.
TEST(ContainerRights, LetNobodyExchangeAContainerThatIsInItsPlace)
{
    const TemporaryFolder folder;
    ContainerService service(folder / L"tovex.ini", make_groups_container);
    ContainerClient owner(service, L"owner"), reader(service, L"reader");
    ContainerClient reader_without_rights(service, L"reader", 0, ordinary_user());
    CPMContainerAddReq addition;
    addition.path = folder / L"letters.ovk";
    make_container_file(addition.path);
    std::filesystem::copy_file(folder / L"letters.ovk", folder / L"copy.ovk");
    CPMContainerIdReply added;
    ASSERT_EQ(owner.ask(addition, added), Error::Success);
    ASSERT_EQ(reader.ask(addition, added), Error::Success);
    KeyMaterial junk;
    junk.generate();
    EXPECT_EQ(reader_without_rights.complete(CPMContainerMountByKeyMaterialReq(added.object_id, uint8_t('V'), junk)), Error::AccessDenied);
    EXPECT_EQ(reader.ask(CPMContainerSetFilenameReq(added.object_id, folder / L"copy.ovk")), Error::Busy);
    EXPECT_EQ(owner.ask(CPMContainerSetFilenameReq(added.object_id, addition.path)), Error::Success);
    EXPECT_EQ(owner.info(added.object_id).location, addition.path);
}

TEST(ContainerRights, KeepNoFileFromTheRedButtonThatItsPresserCanWrite)
{
    for (const bool may_use_everything : {false, true}) {
        const TemporaryFolder folder;
        ContainerService service(folder / L"tovex.ini", make_groups_container);
        ContainerClient owner(service, L"owner"), reader(service, L"reader");
        ContainerClient reader_without_rights(service, L"reader", 0, ordinary_user());
        CPMContainerAddReq addition;
        addition.path = folder / L"letters.ovk";
        make_container_file(addition.path);
        CPMContainerIdReply added;
        ASSERT_EQ(owner.ask(addition, added), Error::Success);
        ASSERT_EQ(reader.ask(addition, added), Error::Success);
        KeyMaterial junk;
        junk.generate();
        EXPECT_EQ(reader_without_rights.complete(CPMContainerMountByKeyMaterialReq(added.object_id, uint8_t('V'), junk)), Error::AccessDenied);
        CryptoObjectManager disks([](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoDisks");
        const RedButtonPress press{{owner.user_identity(), may_use_everything}, owner.user_token()};
        const auto destroy = [&] {
            return close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, press, disks, service.objects);
        };
        ScopedHandle user(CreateFileW(addition.path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));
        EXPECT_TRUE(destroy().empty());
        EXPECT_EQ(owner.list().size(), 1u) << "with its key, for the next press";
        user.close();
        const auto left_to_wipe = destroy();
        EXPECT_EQ(left_to_wipe.size(), may_use_everything ? 0u : 1u) << "an administrator's wipe may be led elsewhere by then";
        CryptoHeaderInfo header;
        EXPECT_NE(CryptoContainerBackend().read_header(addition.path, header), Error::Success) << "it only left the list";
    }
}

// Whoever can read another user's container can list it.
TEST(ContainerRights, KeepAFileFromAnAdministratorsRedButtonThatOnlyAReaderHasListed)
{
    const TemporaryFolder folder;
    ContainerService service(folder / L"tovex.ini", make_groups_container);
    ContainerClient reader(service, L"reader"), reader_without_rights(service, L"reader", 0, ordinary_user());
    CPMContainerAddReq addition;
    addition.path = folder / L"letters.ovk";
    make_container_file(addition.path);
    CPMContainerIdReply added;
    ASSERT_EQ(reader.ask(addition, added), Error::Success);
    KeyMaterial junk;
    junk.generate();
    EXPECT_EQ(reader_without_rights.complete(CPMContainerMountByKeyMaterialReq(added.object_id, uint8_t('V'), junk)), Error::AccessDenied);
    CryptoObjectManager disks([](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoDisks");
    const UserIdentity administrator{L"administrator", L"HOST", UserIdentity::Sam};
    const RedButtonPress press{{administrator, true}, reader.user_token()};
    close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, press, disks, service.objects);
    CryptoHeaderInfo header;
    EXPECT_EQ(CryptoContainerBackend().read_header(addition.path, header), Error::Success);
}

TEST(ContainerRights, AreTheUsersOwnFromTheLogonOn)
{
    const TemporaryFolder folder;
    const UserIdentity owner{L"owner", L"HOST", UserIdentity::Sam};
    CryptoHeaderInfo header;
    header.version = CryptoContainerBackend().header_version();
    header.guid.generate();
    KeyMaterial key;
    key.generate();
    header.password.encrypt(L"secret", key);
    header.data_size = 512;
    CryptoObjectSettings settings;
    settings.guid = header.guid;
    settings.path = folder / L"private.ovk";
    settings.owners.add(owner);
    // The service cannot reach what lies on a user's network drive, say, before that user is there.
    CryptoObjectManager containers(make_container_object, L"CryptoContainers");
    containers.load({}, folder / L"tovex.ini");
    ASSERT_EQ(containers.import_object({}, settings), Error::Success);
    CryptoObjectInfo info;
    ASSERT_EQ(containers.get_info_by_path(settings.path, 31, info), Error::Success);
    EXPECT_EQ(info.state, CryptoObjectState_NoAccess);
    TaskProgress progress;
    ASSERT_EQ(CryptoContainerBackend().create(settings.path, CreationMethod::NewRandomVolume, header, progress), Error::Success);
    UserToken user;
    ASSERT_EQ(user.open_current(), Error::Success);
    std::list<std::shared_ptr<Task>> updates;
    containers.give_user_token(owner, user, [](const UserIdentity&) { return false; }, updates);
    ASSERT_EQ(updates.size(), 1u);
    updates.front()->start();
    updates.front()->join();
    containers.get_info_by_path(settings.path, 31, info);
    EXPECT_EQ(info.state, CryptoObjectState_Closed);

    // Whoever cannot write the file does not change who opens it.
    EXPECT_EQ(containers.set_key_containers({owner, *token_without_rights()}, info.id, header.password, {}), Error::AccessDenied);
    EXPECT_EQ(containers.set_key_containers({owner, user}, info.id, header.password, {}), Error::Success);
}
