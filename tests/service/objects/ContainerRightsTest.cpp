#include "common/threads/ScopedHandle.h"
#include "protocol/records/RedButtonSettings.h"
#include "service/objects/CryptoObjectManager.h"
#include "service/objects/backends/CryptoContainerBackend.h"
#include "service/objects/rights/RedButtonUser.h"
#include "service/redbutton/RedButtonObjects.h"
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
        was_read = was_read || m_may_read;
        return m_may_read ? CryptoContainerBackend::read_header(path, header) : ErrorCode(Error::AccessDenied);
    }

    static inline std::atomic<bool> was_read;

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

// A service that keeps one container and no disks.
class OneContainer {
public:
    OneContainer(const TemporaryFolder& folder, const std::wstring& container, CryptoObjectManager::Factory factory = make_container_object)
        : path(container), m_service(folder / L"tovex.ini", std::move(factory))
    {
        make_container_file(path);
    }
    void list_for(ContainerClient& client)
    {
        CPMContainerAddReq addition;
        addition.path = path;
        CPMContainerIdReply added;
        EXPECT_EQ(client.ask(addition, added), Error::Success);
        id = added.object_id;
    }
    // Whoever has it in the list may ask for it with so few rights that its file seems to be gone.
    void lose_sight_through(const ContainerClient& client)
    {
        KeyMaterial junk;
        junk.generate();
        ContainerClient without_rights(m_service, client.user_identity().name, 0, ordinary_user());
        EXPECT_EQ(without_rights.complete(CPMContainerMountByKeyMaterialReq(id, uint8_t('V'), junk)), Error::AccessDenied);
    }
    std::vector<WipeTarget> press_red_button(const RedButtonUser& presser, const UserToken& token)
    {
        return close_or_destroy_objects(RedButtonCryptoObjectsConfig::DestroyAll, {presser, token}, m_disks, m_service.objects);
    }
    bool has_key() const
    {
        CryptoHeaderInfo header;
        return CryptoContainerBackend().read_header(path, header) == Error::Success;
    }

    const std::wstring path;
    uint32_t id = 0;

private:
    ContainerService m_service;
    CryptoObjectManager m_disks{[](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoDisks"};

public:
    ContainerClient owner{m_service, L"owner"}, reader{m_service, L"reader"};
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
    container.list_for(container.reader);
    EXPECT_TRUE(container.press_red_button({container.reader.user_identity()}, *token_without_rights()).empty());
    EXPECT_EQ(container.reader.list().size(), 1u);
    EXPECT_TRUE(container.has_key());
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
    container.list_for(container.owner);
    WipeThread wipe(container.press_red_button({container.owner.user_identity()}, container.owner.user_token()));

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

TEST(ContainerRights, LetNobodyExchangeAContainerThatIsInItsPlace)
{
    const TemporaryFolder folder;
    OneContainer container(folder, folder / L"letters.ovk", make_groups_container);
    std::filesystem::copy_file(container.path, folder / L"copy.ovk");
    container.list_for(container.owner);
    container.list_for(container.reader);
    container.lose_sight_through(container.reader);
    const CPMContainerSetFilenameReq exchange(container.id, folder / L"copy.ovk");
    EXPECT_EQ(container.reader.ask(exchange), Error::Busy);
    ScopedHandle kept(CreateFileW(container.path.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr));
    EXPECT_EQ(container.reader.ask(exchange), Error::Busy) << "while he lets nobody read it";
    kept.close();
    EXPECT_EQ(container.owner.ask(CPMContainerSetFilenameReq(container.id, container.path)), Error::Success);
    EXPECT_EQ(container.owner.info(container.id).location, container.path);
    std::filesystem::resize_file(container.path, 20); // this Windows would not heed the lock
    EXPECT_EQ(container.reader.ask(exchange), Error::Busy) << "as when he has locked all but the first bytes";
}

TEST(ContainerRights, KeepNoFileFromTheRedButtonThatItsPresserCanWrite)
{
    for (const bool may_use_everything : {false, true}) {
        const TemporaryFolder folder;
        OneContainer container(folder, folder / L"letters.ovk", make_groups_container);
        container.list_for(container.owner);
        container.list_for(container.reader);
        container.lose_sight_through(container.reader);
        const RedButtonUser presser{container.owner.user_identity(), may_use_everything};
        ScopedHandle user(CreateFileW(container.path.c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr, OPEN_EXISTING, 0, nullptr));
        EXPECT_TRUE(container.press_red_button(presser, container.owner.user_token()).empty());
        EXPECT_EQ(container.owner.list().size(), 1u) << "with its key, for the next press";
        user.close();
        const size_t left_to_wipe = container.press_red_button(presser, container.owner.user_token()).size();
        EXPECT_EQ(left_to_wipe, may_use_everything ? 0u : 1u) << "an administrator's wipe may be led elsewhere by then";
        EXPECT_FALSE(container.has_key()) << "it only left the list";
    }
}

TEST(ContainerRights, KeepNoAdministratorsOwnFileFromTheRedButtonWhenAnotherUserHasLeftIt)
{
    for (const std::wstring server : {L"", L"\\\\?\\"}) {
        const TemporaryFolder folder;
        OneContainer container(folder, server + (folder / L"letters.ovk"), make_groups_container);
        container.list_for(container.owner);
        container.list_for(container.reader);
        container.lose_sight_through(container.reader);
        ASSERT_EQ(container.reader.ask(CPMContainerRemoveFromListReq(container.id)), Error::Success);
        GroupsContainer::was_read = false;
        container.press_red_button({container.owner.user_identity(), true}, container.owner.user_token());
        if (server.empty())
            EXPECT_FALSE(container.has_key());
        else
            EXPECT_FALSE(GroupsContainer::was_read) << "the other may have named this server to learn the password";
    }
}

// Whoever can read another user's container can list it.
TEST(ContainerRights, KeepAFileFromAnAdministratorsRedButtonThatOnlyAReaderHasListed)
{
    const TemporaryFolder folder;
    OneContainer container(folder, folder / L"letters.ovk", make_groups_container);
    container.list_for(container.reader);
    container.lose_sight_through(container.reader);
    container.press_red_button({{L"administrator", L"HOST", UserIdentity::Sam}, true}, container.owner.user_token());
    EXPECT_TRUE(container.has_key());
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
