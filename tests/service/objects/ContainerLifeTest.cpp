#include "common/settings/ConfigIni.h"
#include "protocol/messages/CertificateMessages.h"
#include "service/core/TovexOptions.h"
#include "service/core/UserManagerObserver.h"
#include "service/objects/ObjectsAtShutdown.h"
#include "service/objects/ObjectsUpdater.h"
#include "service/objects/StorageTurns.h"
#include "service/objects/lists/StoredList.h"
#include "service/objects/rights/RedButtonUser.h"
#include "service/redbutton/RedButtonActions.h"
#include "service/redbutton/RedButtonObjects.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/fmifs/FormatStandIn.h"
#include "storage/driver/DiskDriverControl.h"
#include "tests/service/objects/StorageStandIn.h"
#include "tests/support/ContainerService.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/VirusScanner.h"

#include <fstream>
#include <future>
#include <gtest/gtest.h>
#include <thread>

namespace {

struct Indifferent final : UserManager::Observer {
    void on_login(const UserIdentity&, const std::shared_ptr<const UserToken>&) override {}
    void on_logout(const UserIdentity&) override {}
};

class Containers : public testing::Test {
protected:
    ContainerCreation new_container(const std::wstring& name) const
    {
        ContainerCreation container;
        container.path = m_folder / name;
        container.description = L"Letters";
        container.algorithm_id = 1;
        container.data_size = 1048576;
        container.letter = 'V';
        container.volume_label = L"LETTERS";
        container.password = Password;
        return container;
    }

    static uint32_t list_for(ContainerClient& client, const std::wstring& path, char letter)
    {
        CPMContainerAddReq request;
        request.path = path;
        request.letter = letter;
        CPMContainerIdReply reply;
        EXPECT_EQ(client.ask(request, reply), Error::Success);
        return reply.object_id;
    }
    static uint32_t make_for(ContainerClient& client, const std::wstring& path, char letter = 0)
    {
        make_container_file(path);
        return list_for(client, path, letter);
    }
    uint32_t add(const std::wstring& name) { return make_for(m_owner, m_folder / name, 'V'); }
    uint32_t add_again(const std::wstring& name) { return list_for(m_owner, m_folder / name, 'V'); }
    bool exists(const std::wstring& name) const { return std::filesystem::exists(m_folder.path() / name); }
    void begin_to_open(uint32_t id, char letter = 'V')
    {
        CPMContainerKeyContainersResp protection;
        ASSERT_EQ(m_owner.ask(CPMContainerKeyContainersReq(id), protection), Error::Success);
        KeyMaterial key;
        ASSERT_EQ(protection.password.decrypt(Password, key), Error::Success);
        ASSERT_EQ(m_owner.ask(CPMContainerMountByKeyMaterialReq(id, uint8_t(letter), key)), Error::Success);
    }

    void press_red_button(uint8_t options, const std::optional<RedButtonArmer>& armer = {})
    {
        const RedButtonPress press{{m_owner.user_identity()}, m_owner.user_token(), armer};
        m_wipes.begin(close_or_destroy_objects(options, press, m_disks, m_service.objects));
    }

    // Whether the service ends although a script goes on.
    bool can_end()
    {
        m_end = std::async(std::launch::async, [this] {
            close_for_shutdown(m_service.objects, m_disks, std::chrono::milliseconds(50));
            m_service.objects.close_down();
        });
        return m_end.wait_for(std::chrono::seconds(30)) == std::future_status::ready;
    }

    // Runs until its file is gone, with the test's folder at the latest: whoever waits for it never comes back.
    struct EndlessScript {
        explicit EndlessScript(const Containers& test) : m_runs(test.m_folder / L"runs.txt") {}
        void wait_for_begin() const
        {
            while (!std::filesystem::exists(m_runs))
                Sleep(5);
        }
        void end() const { std::filesystem::remove(m_runs); }

        const std::wstring m_runs;
        const std::wstring text = L"echo x>" + m_runs + L"& for /L %i in (1,0,2) do if not exist " + m_runs + L" exit";
    };

    TemporaryFolder m_folder;
    DiskDriverStandIn m_driver;
    ContainerService m_service{m_folder / L"tovex.ini"};
    ContainerClient m_owner{m_service, L"owner"};
    CryptoObjectManager m_disks{[](CryptoObjectKind, CryptoObject::Observer*) { return nullptr; }, L"CryptoDisks"};
    RunningWipes m_wipes;
    std::future<void> m_end;
};

void write_note(char letter, const std::string& text)
{
    std::ofstream(std::string(1, letter) + ":\\note.txt") << text;
}

std::string read_note(char letter)
{
    std::string text;
    std::getline(std::ifstream(std::string(1, letter) + ":\\note.txt"), text);
    return text;
}

FormatStandIn& format_engine()
{
    return *reinterpret_cast<FormatStandInFunction>(
        reinterpret_cast<void*>(GetProcAddress(LoadLibraryW(L"fmifs.dll"), "format_stand_in")))();
}

}

TEST_F(Containers, KeepTheirFilesFromCreationToDestruction)
{
    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    const Cert certificate = imported_cert(L"alpha");
    computer.add(certificate);
    ContainerCreation container = new_container(L"letters.ovk");
    container.certificates = {certificate};
    uint32_t id = 0;
    ASSERT_EQ(m_owner.create(container, id), Error::Success);
    EXPECT_EQ(std::filesystem::file_size(m_folder / L"letters.ovk"), 32768u + 1048576 + 512);
    EXPECT_EQ(m_driver.letters(), "");
    const CPCryptoObjectInfo made = m_owner.info(id);
    EXPECT_EQ(made.state, CryptoObjectState_Closed);
    EXPECT_EQ(made.protection, 3);
    EXPECT_EQ(made.volume_label, L"LETTERS");
    EXPECT_EQ(made.data_done, 1048576u);

    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Opened);
    write_note('V', "dear diary");
    ASSERT_EQ(m_owner.close(id), Error::Success);
    EXPECT_EQ(read_note('V'), "");
    EXPECT_EQ(m_owner.open(id, 'V', L"guessed"), Error::WrongKey);

    // Another letter, and the certificate in place of the password.
    ASSERT_EQ(m_owner.complete(CPMContainerMountByComputerCertsReq(id, uint8_t('W'))), Error::Success);
    EXPECT_EQ(read_note('W'), "dear diary");
    EXPECT_EQ(m_owner.info(id).letter, 'W');
    CPMCryptoObjectInfoReply at_letter;
    EXPECT_EQ(m_owner.ask(CPMLetterDriveInfoReq(uint16_t('W')), at_letter), Error::Success);
    EXPECT_EQ(at_letter.info.object_id, id);
    EXPECT_EQ(m_owner.complete(CPMContainerRemoveFromDiskReq(id)), Error::NotReady);
    ASSERT_EQ(m_owner.close(id), Error::Success);

    CPMContainerChangeProtectionReq change;
    change.object_id = id;
    change.change_password = true;
    change.password = L"battery staple";
    change.kept = {certificate.get_cert_id()};
    ASSERT_EQ(m_owner.ask(change), Error::Success);
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::WrongKey);
    ASSERT_EQ(m_owner.open(id, 'V', L"battery staple"), Error::Success);
    EXPECT_EQ(read_note('V'), "dear diary");
    ASSERT_EQ(m_owner.close(id), Error::Success);

    ASSERT_EQ(m_owner.complete(CPMContainerRemoveAndDestroyReq(id, uint16_t(1))), Error::Success);
    EXPECT_FALSE(exists(L"letters.ovk"));
    EXPECT_TRUE(m_owner.list().empty());
}

TEST_F(Containers, AreRemovedAlthoughAVirusScannerLooksIntoThem)
{
    const uint32_t id = add(L"letters.ovk");
    const VirusScanner scanner(m_folder / L"letters.ovk");
    EXPECT_EQ(m_owner.complete(CPMContainerRemoveFromDiskReq(id)), Error::Success);
    EXPECT_FALSE(exists(L"letters.ovk"));
}

TEST_F(Containers, AreOpenedByNobodyWhoBringsTheRemovedFileBack)
{
    const uint32_t id = add(L"letters.ovk");
    std::filesystem::create_hard_link(m_folder / L"letters.ovk", m_folder / L"found.ovk");
    EXPECT_EQ(m_owner.complete(CPMContainerRemoveFromDiskReq(id)), Error::Success);
    ASSERT_TRUE(exists(L"found.ovk"));
    CPMContainerIdReply reply;
    EXPECT_EQ(m_owner.ask(CPMContainerAddReq(m_folder / L"found.ovk", false, uint8_t('V')), reply), Error::UnsupportedFormat);
}

TEST_F(Containers, AreNotCreatedFromBadWishes)
{
    const auto refused = [this](ContainerCreation container) {
        uint32_t id = 0;
        const ErrorCode result = m_owner.create(container, id);
        EXPECT_TRUE(m_owner.list().empty());
        return result;
    };
    ContainerCreation container = new_container(L"new.ovk");
    container.password = {};
    EXPECT_EQ(refused(container), Error::NothingAvailable);
    container = new_container(L"new.ovk");
    container.letter = 'v';
    EXPECT_EQ(refused(container), Error::Failure);
    container.letter = 'V';
    container.data_size = 1000;
    EXPECT_EQ(refused(container), Error::InvalidArgument);
    container.data_size = uint64_t(1) << 60;
    EXPECT_EQ(refused(container), Error::NoSpace);
    std::ofstream(m_folder.path() / L"letters") << "in sight";
    EXPECT_EQ(refused(new_container(L"letters:home.ovk")), Error::InvalidArgument) << "it would be a stream of that file";
    EXPECT_EQ(refused(new_container(L"who?.ovk")), Error::InvalidArgument);
    container = new_container(L"missing\\new.ovk");
    EXPECT_EQ(refused(container), Error::NoDevice);
    EXPECT_FALSE(exists(L"new.ovk"));

    std::ofstream(m_folder.path() / L"taken.ovk") << "my thesis";
    EXPECT_EQ(refused(new_container(L"taken.ovk")), Error::AlreadyExists);
    EXPECT_EQ(std::filesystem::file_size(m_folder / L"taken.ovk"), 9u);

    ContainerClient guest(m_service, L"guest", 0);
    uint32_t id = 0;
    EXPECT_EQ(guest.create(new_container(L"new.ovk"), id), Error::AccessDenied);
}

TEST_F(Containers, AreFormattedAtAnotherLetterWhenTheirsWasTaken)
{
    const uint32_t open = add(L"open.ovk");
    ASSERT_EQ(m_owner.open(open, 'V', Password), Error::Success);
    uint32_t id = 0;
    ASSERT_EQ(m_owner.create(new_container(L"new.ovk"), id), Error::Success);
    EXPECT_EQ(m_owner.info(id).letter, 'V');
    EXPECT_EQ(m_driver.letters(), "V");
    ASSERT_EQ(m_owner.close(open), Error::Success);
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    EXPECT_EQ(m_owner.close(id), Error::Success);
}

TEST_F(Containers, LeaveNothingOfACreationThatFailed)
{
    uint32_t id = 0;
    FormatStandIn& engine = format_engine();
    engine.outcome = FormatFails;
    EXPECT_EQ(m_owner.create(new_container(L"new.ovk"), id), Error::Failure);
    engine.outcome = FormatSucceeds;
    EXPECT_FALSE(exists(L"new.ovk"));

    m_driver.answer(DriverRequest::Attach, DriverStatus::CipherNotSupported);
    EXPECT_EQ(m_owner.create(new_container(L"new.ovk"), id), Error::CipherNotSupported);
    EXPECT_FALSE(exists(L"new.ovk"));
    EXPECT_TRUE(m_owner.list().empty());
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(Containers, LeaveNothingOfACreationThatWasCancelled)
{
    FormatStandIn& engine = format_engine();
    engine.outcome = FormatGoesOn;
    const DWORD formats = engine.formats;
    const auto is_filling = [this] { return m_owner.progress().stage_position > 0; };
    const auto is_formatting = [&] { return engine.formats > formats; };
    for (const std::function<bool()>& reached : {std::function<bool()>([] { return true; }), std::function<bool()>(is_filling),
                                                 std::function<bool()>(is_formatting)}) {
        CPMContainerCreateReq request;
        static_cast<ContainerCreation&>(request) = new_container(L"new.ovk");
        request.data_size = 16 * 1048576;
        CPMContainerIdReply reply;
        ASSERT_EQ(m_owner.ask(request, reply), Error::Success);
        EXPECT_EQ(m_owner.ask(request, reply), Error::Busy);
        while (!reached())
            Sleep(1);
        EXPECT_EQ(m_owner.ask(CPMTaskCancelReq()), Error::Success);
        EXPECT_EQ(m_owner.progress().error, Error::Cancelled);
        EXPECT_FALSE(exists(L"new.ovk"));
        EXPECT_TRUE(m_owner.list().empty());
        EXPECT_EQ(m_driver.letters(), "");
    }
    engine.outcome = FormatSucceeds;
}

TEST_F(Containers, StayAsTheyAreWhenTheDriverRefuses)
{
    const uint32_t id = add(L"letters.ovk");
    for (const DriverRefusal& refusal : driver_refusals) {
        m_driver.answer(DriverRequest::Attach, refusal.status);
        EXPECT_EQ(m_owner.open(id, 'V', Password), refusal.result);
        EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);
    }
    EXPECT_EQ(m_owner.open(id, 'v', Password), Error::Failure);
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    for (const DriverRefusal& refusal : driver_refusals) {
        m_driver.answer(DriverRequest::Detach, refusal.status);
        EXPECT_EQ(m_owner.close(id), refusal.result);
        EXPECT_EQ(m_owner.state(id), CryptoObjectState_Opened);
    }
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy);
    EXPECT_EQ(m_owner.complete(CPMContainerUnmountReq(id, true)), Error::Success);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);
    DiskDriverControl::remove_volume('V' - 'A' + 1, true); // the driver still has it
}

TEST_F(Containers, RunTheirScriptsAsTheirUserOnTheRightDrive)
{
    const uint32_t id = add(L"letters.ovk");
    const std::wstring log = m_folder / L"log.txt";
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"echo open $L:>>" + log, L"echo close $L:>>" + log)), Error::Success);
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.close(id), Error::Success);
    std::ifstream file(log.c_str());
    std::string first, second;
    std::getline(file, first);
    std::getline(file, second);
    EXPECT_EQ(first.substr(0, 7), "open V:");
    EXPECT_EQ(second.substr(0, 8), "close V:");
}

TEST_F(Containers, RunNobodyElsesScript)
{
    const uint32_t id = add(L"letters.ovk");
    const std::wstring log = m_folder / L"log.txt";
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"echo x>>" + log, L"echo x>>" + log)), Error::Success);
    ContainerClient other(m_service, L"other");
    CPMContainerAddReq addition;
    addition.path = m_folder / L"letters.ovk";
    CPMContainerIdReply added;
    ASSERT_EQ(other.ask(addition, added), Error::Success);
    ASSERT_EQ(other.open(id, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.close(id), Error::Success);
    EXPECT_FALSE(exists(L"log.txt"));
    // The other one's own runs, since the container is opened with the rights of who opens it.
    ASSERT_EQ(other.ask(CPMContainerSetScriptsReq(id, L"echo x>>" + log, L"echo x>>" + log)), Error::Success);
    ASSERT_EQ(other.open(id, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.close(id), Error::Success);
    EXPECT_TRUE(exists(L"log.txt"));
}

TEST_F(Containers, TakeTheirNetworkSharesToTheNextLetter)
{
    const uint32_t id = add(L"letters.ovk");
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    add_shares({{L"data", L"", L"V:\\data", 5, 0, L"secret", L"O:BAG:SYD:(A;;FA;;;WD)"}});
    ASSERT_EQ(m_owner.close(id), Error::Success);
    std::vector<ShareInfo> shares;
    list_drive_shares('V', shares);
    EXPECT_TRUE(shares.empty());
    // They also outlive the service.
    ContainerService restarted(m_folder / L"tovex.ini");
    ContainerClient owner(restarted, L"owner");
    ASSERT_EQ(owner.open(0, 'W', Password), Error::Success);
    list_drive_shares('W', shares);
    ASSERT_EQ(shares.size(), 1u);
    EXPECT_EQ(shares[0].path, L"W:\\data");
    EXPECT_EQ(shares[0].password, L"secret");
    ASSERT_EQ(owner.close(0), Error::Success);
}

TEST_F(Containers, KeepSharesWhoseNamesWereTaken)
{
    const uint32_t first = add(L"first.ovk"), second = add(L"second.ovk");
    const auto list = [](char letter) {
        std::vector<ShareInfo> shares;
        list_drive_shares(letter, shares);
        return shares;
    };
    const ShareInfo data{L"data", L"", L"V:\\data", 5, 0, L"", L"O:BAG:SYD:(A;;FA;;;WD)"};
    for (const uint32_t id : {first, second}) {
        ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
        std::filesystem::create_directory(L"V:\\data");
        add_shares({data});
        ASSERT_EQ(m_owner.close(id), Error::Success);
    }
    ASSERT_EQ(m_owner.open(first, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    EXPECT_TRUE(list('W').empty());
    ASSERT_EQ(m_owner.close(second), Error::Success);
    ASSERT_EQ(m_owner.close(first), Error::Success);
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    EXPECT_EQ(list('W').size(), 1u);
    delete_shares({data}); // by the user: for good
    ASSERT_EQ(m_owner.close(second), Error::Success);
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    EXPECT_TRUE(list('W').empty());

    add_shares({{L"data", L"", L"W:\\data", 5, 0, L"", L"O:BAG:SYD:(A;;FA;;;WD)"}});
    std::filesystem::remove(L"W:\\data");
    ASSERT_EQ(m_owner.close(second), Error::Success);
    add_shares({data}); // another drive's
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    std::filesystem::create_directory(L"W:\\data");
    delete_shares({data});
    ASSERT_EQ(m_owner.close(second), Error::Success);
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    EXPECT_TRUE(list('W').empty()) << "it was deleted with its folder";
    ASSERT_EQ(m_owner.close(second), Error::Success);
}

TEST_F(Containers, NeverLoseTheirLastProtection)
{
    const uint32_t id = add(L"letters.ovk");
    CPMContainerSetKeyContainersReq nothing;
    nothing.object_id = id;
    EXPECT_EQ(m_owner.ask(nothing), Error::NothingAvailable);
    nothing.certs.append(KeyContainerCert()); // holds no key
    EXPECT_EQ(m_owner.ask(nothing), Error::NothingAvailable);
    CPMContainerChangeProtectionReq change; // needs a certificate that opens the key
    change.object_id = id;
    change.change_password = true;
    EXPECT_EQ(m_owner.ask(change), Error::NothingAvailable);
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    EXPECT_EQ(m_owner.close(id), Error::Success);
}

TEST_F(Containers, TellWhenTheyHaveNoRoomForMoreCertificates)
{
    PersonalStore personal(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    const Cert certificate = imported_cert(L"alpha");
    personal.add(certificate);
    ContainerCreation container = new_container(L"letters.ovk");
    container.certificates = {certificate};
    uint32_t id = 0;
    ASSERT_EQ(m_owner.create(container, id), Error::Success);
    CPMContainerChangeProtectionReq change;
    change.object_id = id;
    change.kept = {certificate.get_cert_id()};
    change.certificates = many_certs(L"bravo", 30);
    ASSERT_EQ(m_owner.ask(change), Error::Success);
    for (const Cert& kept : change.certificates)
        change.kept.push_back(kept.get_cert_id());
    change.certificates = many_certs(L"charlie", 30);
    EXPECT_EQ(m_owner.ask(change), Error::TooManyCertificates);
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success) << "its header is as it was";
    EXPECT_EQ(m_owner.close(id), Error::Success);
}

TEST_F(Containers, TellTheirCertificatesThoughTheyAreInNoList)
{
    PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
    computer.add(imported_cert(L"alpha"));
    ContainerCreation container = new_container(L"letters.ovk");
    container.certificates = {made_cert(L"alpha"), made_cert(L"bravo")};
    uint32_t id = 0;
    ASSERT_EQ(m_owner.create(container, id), Error::Success);
    ASSERT_EQ(m_owner.ask(CPMContainerRemoveFromListReq(id)), Error::Success);

    CPMCryptoObjectCertListReply reply;
    ASSERT_EQ(m_owner.ask(CPMFileContainerCertListReq(container.path), reply), Error::Success);
    std::vector<std::pair<std::wstring, bool>> told;
    for (const ProtectingCert& certificate : reply.entries)
        told.emplace_back(certificate.entry.subject_cn(), certificate.usable);
    EXPECT_EQ(told, (decltype(told){{L"Alpha", true}, {L"Браво", false}}));
    EXPECT_TRUE(reply.master_entries.empty());
    EXPECT_TRUE(m_owner.list().empty());
    EXPECT_EQ(m_owner.ask(CPMFileContainerCertListReq(m_folder / L"missing.ovk"), reply), Error::PathNotFound);
}

TEST_F(Containers, AreNotOpenedAsAnotherOneThatTookTheirPlace)
{
    const uint32_t id = add(L"letters.ovk");
    std::filesystem::remove(m_folder / L"letters.ovk");
    make_container_file(m_folder / L"letters.ovk");
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::OtherObject);
}

TEST_F(Containers, AreFoundWhereTheirFileWasMoved)
{
    const uint32_t id = add(L"old.ovk");
    add(L"other.ovk");
    const std::wstring moved = m_folder / L"moved.ovk";
    EXPECT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, moved)), Error::Busy); // it is where it was
    std::filesystem::rename(m_folder / L"old.ovk", moved);
    EXPECT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, m_folder / L"nowhere.ovk")), Error::PathNotFound);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_NoAccess); // before any update has missed it
    std::list<std::shared_ptr<Task>> updates;
    const auto update = [&] {
        m_service.objects.update_interface().collect_update_tasks(updates);
        for (const auto& task : updates)
            task->start();
        updates.clear();
    };
    update();
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_NoAccess);
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::PathNotFound);
    make_container_file(m_folder / L"stranger.ovk");
    EXPECT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, m_folder / L"stranger.ovk")), Error::OtherObject);
    EXPECT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, m_folder / L"other.ovk")), Error::AlreadyExists);
    ASSERT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, moved)), Error::Success);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);

    std::filesystem::rename(moved, m_folder / L"away.ovk");
    update();
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_NoAccess);
    std::filesystem::rename(m_folder / L"away.ovk", moved);
    update();
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);

    std::filesystem::rename(moved, m_folder / L"away.ovk");
    update();
    std::filesystem::rename(m_folder / L"away.ovk", moved);
    EXPECT_EQ(m_owner.ask(CPMContainerSetFilenameReq(id, m_folder / L"Moved.ovk")), Error::Success) << "as Explorer writes it";
}

TEST_F(Containers, AreOpenedWhereExplorerHasMovedThem)
{
    const uint32_t id = add(L"old.ovk");
    EXPECT_EQ(m_owner.ask(CPMContainerAutoMountReq(id, false)), Error::Success);
    const std::wstring moved = m_folder / L"moved.ovk";
    CPMContainerAddReq addition;
    addition.path = moved;
    addition.auto_mount = true;
    CPMContainerIdReply found;
    std::filesystem::copy_file(m_folder / L"old.ovk", moved);
    EXPECT_EQ(m_owner.ask(addition, found), Error::AlreadyExists) << "a copy";
    std::filesystem::remove(m_folder / L"old.ovk");
    ASSERT_EQ(m_owner.ask(addition, found), Error::Success);
    EXPECT_EQ(found.object_id, id);
    EXPECT_EQ(m_owner.info(id).location, moved);
    EXPECT_FALSE(m_owner.info(id).auto_mount) << "as its user has set it";
    EXPECT_EQ(m_owner.list().size(), 1u);
    EXPECT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    EXPECT_EQ(m_owner.close(id), Error::Success);
}

TEST_F(Containers, AreClosedAsSoonAsAnUpdateIsOver)
{
    const uint32_t id = add(L"letters.ovk");
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    std::list<std::shared_ptr<Task>> updates;
    m_service.objects.update_interface().collect_update_tasks(updates);
    ASSERT_EQ(updates.size(), 1u);
    std::thread late([&] {
        Sleep(100);
        updates.front()->start();
    });
    EXPECT_EQ(m_owner.close(id), Error::Success);
    late.join();
}

TEST_F(Containers, ComeToTheNextUsersListWhateverIsBeingDoneWithThem)
{
    const uint32_t id = add(L"letters.ovk");
    ContainerClient guest(m_service, L"guest"), late_guest(m_service, L"late guest");
    CPMContainerAddReq addition;
    addition.path = m_folder / L"letters.ovk";
    std::list<std::shared_ptr<Task>> updates;
    m_service.objects.update_interface().collect_update_tasks(updates);
    std::thread late([&] {
        Sleep(100);
        updates.front()->start();
    });
    EXPECT_EQ(guest.ask<CPMContainerIdReply>(addition), Error::Success);
    EXPECT_EQ(guest.list().size(), 1u);
    late.join();

    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, script.text, L"")), Error::Success);
    begin_to_open(id);
    script.wait_for_begin();
    EXPECT_EQ(late_guest.ask<CPMContainerIdReply>(addition), Error::Busy) << "not as if it were there";
    script.end();
    m_owner.end_of_task();
    EXPECT_EQ(late_guest.ask<CPMContainerIdReply>(addition), Error::Success);
    EXPECT_EQ(m_owner.close(id), Error::Success);
}

TEST_F(Containers, AreAllClosedForEverybodyAtOnce)
{
    const uint32_t first = add(L"first.ovk"), second = add(L"second.ovk");
    ASSERT_EQ(m_owner.open(first, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.open(second, 'W', Password), Error::Success);
    // The last one refuses, which may lie in the first: that is closed all the same, and the client hears of it.
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy);
    EXPECT_EQ(m_owner.complete(CPMContainerUnmountAllReq()), Error::Busy);
    EXPECT_EQ(m_driver.letters(), "W");
    EXPECT_EQ(m_owner.complete(CPMContainerUnmountAllReq()), Error::Success);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(Containers, AreClosedByTheRedButtonWhileTheirScriptRuns)
{
    const uint32_t id = add(L"letters.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, script.text, L"")), Error::Success);
    begin_to_open(id);
    script.wait_for_begin();
    ASSERT_TRUE(add_shares({{L"data", L"", L"V:\\data", 5, 0, L"", L"O:BAG:SYD:(A;;FA;;;WD)"}}).empty());
    press_red_button(RedButtonCryptoObjectsConfig::CloseAll);
    EXPECT_EQ(m_driver.letters(), "");
    std::vector<ShareInfo> shares;
    list_drive_shares('V', shares);
    EXPECT_TRUE(shares.empty()) << "they would show the next drive with this letter";
    script.end();
    EXPECT_EQ(m_owner.end_of_task(), Error::Cancelled);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);
}

TEST_F(Containers, LoseTheirKeysWhileAScriptStillRuns)
{
    const uint32_t busy = add(L"busy.ovk");
    add(L"closed.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(busy, script.text, L"")), Error::Success);
    begin_to_open(busy);
    script.wait_for_begin();
    press_red_button(RedButtonCryptoObjectsConfig::DestroyAll);
    EXPECT_EQ(m_driver.letters(), "");
    CryptoHeaderInfo header;
    for (const wchar_t* name : {L"busy.ovk", L"closed.ovk"})
        EXPECT_NE(CryptoContainerBackend().read_header(m_folder / name, header), Error::Success);
    script.end();
}

TEST_F(Containers, KeepNobodyWaitingForAScriptAtLogoff)
{
    const uint32_t id = add(L"letters.ovk"), other = add(L"other.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"", script.text)), Error::Success);
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    Indifferent nobody;
    ManagedParts managed;
    const UserManager users(nobody, managed);
    ObjectsUpdater updater;
    UserManagerObserver(m_disks, m_service.objects, updater, users).on_logout(m_owner.user_identity());
    script.wait_for_begin();
    ASSERT_EQ(m_owner.open(other, 'W', Password), Error::Success);
    EXPECT_EQ(m_owner.close(other), Error::Success);
    script.end();
    while (m_owner.state(id) != CryptoObjectState_Closed)
        Sleep(5);
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(Containers, AreClosedWithTheServiceThoughAnothersScriptNeverEnds)
{
    const uint32_t other = add(L"other.ovk"), id = add(L"letters.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"", script.text)), Error::Success);
    ASSERT_EQ(m_owner.open(other, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.open(id, 'W', Password), Error::Success); // the last one is closed first
    add_shares({{L"data", L"", L"W:\\data", 5, 0, L"secret", L"O:BAG:SYD:(A;;FA;;;WD)"}});
    std::thread end([&] { close_for_shutdown(m_service.objects, m_disks, std::chrono::milliseconds(50)); });
    script.wait_for_begin();
    // Windows may end the service before the script ends.
    std::vector<CryptoObjectSettings> kept;
    const auto has_kept_shares = [&] {
        kept.clear();
        return load_object_list(m_folder / L"tovex.ini", L"CryptoContainers", kept) == Error::Success && kept.size() == 2
            && kept.back().shares.size() == 1;
    };
    for (int tries = 0; tries < 500 && !(m_driver.letters().empty() && has_kept_shares()); ++tries)
        Sleep(10);
    EXPECT_EQ(m_driver.letters(), "");
    EXPECT_TRUE(has_kept_shares()) << "for the next opening";
    script.end();
    end.join();
    EXPECT_TRUE(has_kept_shares());
}

TEST_F(Containers, AreClosedWithTheServiceWhileTheyAreStillBeingOpened)
{
    const uint32_t id = add(L"letters.ovk"), other = add(L"other.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, script.text, L"")), Error::Success);
    ASSERT_EQ(m_owner.open(other, 'W', Password), Error::Success);
    begin_to_open(id);
    script.wait_for_begin();
    std::thread end([&] { // long before others would be closed by force
        close_for_shutdown(m_service.objects, m_disks, std::chrono::minutes(1));
        m_service.objects.close_down();
    });
    for (int tries = 0; tries < 500 && !m_driver.letters().empty(); ++tries)
        Sleep(10);
    EXPECT_EQ(m_driver.letters(), "");
    script.end();
    end.join();
}

// The key of a container that lies in another one can be erased only before that is closed.
TEST_F(Containers, TakeTurnsFromTheInnermostOnAlsoWhileTheyAreUpdated)
{
    const uint32_t outer = add(L"outer.ovk");
    ASSERT_EQ(m_owner.open(outer, 'V', Password), Error::Success);
    make_container_file(L"V:\\inner.ovk");
    CPMContainerAddReq addition;
    addition.path = L"V:\\inner.ovk";
    ASSERT_EQ(m_owner.ask<CPMContainerIdReply>(addition), Error::Success);
    std::list<std::shared_ptr<Task>> updates;
    m_service.objects.update_interface().collect_update_tasks(updates);
    ASSERT_EQ(updates.size(), 2u);
    std::atomic<int> turns = 0;
    int turn_of_outer = 0;
    take_turns(m_service.objects.objects(), {[&](const CryptoObject& object) {
        if (object.has_id(outer))
            turn_of_outer = ++turns;
        else
            Sleep(100), ++turns;
    }});
    EXPECT_EQ(turn_of_outer, 2);
    updates.clear();
    EXPECT_EQ(m_owner.close(outer), Error::Success);
}

TEST_F(Containers, TakeTurnsFromTheInnermostOnAsSoonAsTheyHaveADrive)
{
    static std::function<void()> while_opening;
    struct Watched final : CryptoContainerBackend {
        bool is_only_one(const std::wstring&, const CryptoHeaderInfo&) override
        {
            while_opening();
            return true;
        }
    };
    ContainerService service(m_folder / L"other list.ini", [](CryptoObjectKind kind, CryptoObject::Observer* keeper) {
        return std::make_shared<CryptoObject>(kind, std::make_unique<Watched>(), keeper);
    });
    ContainerClient owner(service, L"owner");
    const auto add_and_open = [&](const std::wstring& path, char letter) {
        const uint32_t id = make_for(owner, path, 'V'); // where both were last
        EXPECT_EQ(owner.open(id, letter, Password), Error::Success);
        return id;
    };
    while_opening = [] {};
    const uint32_t outer = add_and_open(m_folder / L"outer.ovk", 'V');
    std::atomic<int> turns = 0, turn_of_outer = 0;
    while_opening = [&] {
        take_turns(service.objects.objects(), {[&](const CryptoObject& object) {
            if (object.has_id(outer))
                turn_of_outer = ++turns;
            else
                Sleep(100), ++turns;
        }});
    };
    const uint32_t inner = add_and_open(L"V:\\inner.ovk", 'W');
    EXPECT_EQ(turn_of_outer, 2);
    EXPECT_EQ(owner.close(inner), Error::Success);
    EXPECT_EQ(owner.close(outer), Error::Success);
}

// A container may lie in another one, which loses what is still to be written when it is closed first.
TEST_F(Containers, AreClosedInOrderWhenTheirUserLeavesAtTheServicesEnd)
{
    const uint32_t outer = add(L"outer.ovk"), inner = add(L"inner.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(inner, L"", script.text)), Error::Success);
    ASSERT_EQ(m_owner.open(outer, 'V', Password), Error::Success);
    ASSERT_EQ(m_owner.open(inner, 'W', Password), Error::Success);
    std::thread end([&] { m_service.objects.close_mounted(); });
    script.wait_for_begin();
    Indifferent nobody;
    ManagedParts managed;
    const UserManager users(nobody, managed);
    ObjectsUpdater updater;
    UserManagerObserver(m_disks, m_service.objects, updater, users).on_logout(m_owner.user_identity());
    Sleep(300);
    EXPECT_EQ(m_driver.letters(), "VW");
    script.end();
    end.join();
    EXPECT_EQ(m_driver.letters(), "");
}

TEST_F(Containers, AreNotShownAsOpenWhenTheirUpdateEndsWhileTheyAreClosedAtOnce)
{
    const uint32_t id = add(L"letters.ovk");
    const std::shared_ptr<CryptoObject> object = m_service.objects.objects().front();
    const auto update_beside = [&](const std::function<void()>& work) {
        std::shared_ptr<Task> update;
        ASSERT_EQ(object->update(update), Error::Success);
        update->start();
        work();
        update->join();
    };
    for (int round = 0; round < 20; ++round) { // the two meet in about every second one
        ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
        update_beside([&] { object->close_at_once(m_owner.user_identity()); });
        ASSERT_FALSE(object->is_open());
        update_beside([] {}); // the first may have taken the container for gone
    }
}

TEST_F(Containers, AreClosedInOrderWhenTheirUserLeavesWhileTheyAreStillBeingOpened)
{
    const uint32_t outer = add(L"outer.ovk"), inner = add(L"inner.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(inner, script.text, L"")), Error::Success);
    ASSERT_EQ(m_owner.open(outer, 'V', Password), Error::Success);
    begin_to_open(inner, 'W');
    script.wait_for_begin();
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy); // the first one, which is left to the driver then
    const auto nobody_else = [](const UserIdentity&) { return false; };
    const UserIdentity& owner = m_owner.user_identity();
    m_service.objects.close_left_objects(owner, m_service.objects.objects_only_for(owner, nobody_else));
    EXPECT_EQ(m_driver.letters(), "W");
    script.end();
    m_owner.end_of_task();
    m_driver.stop();
}

// The user's disks come after the containers, and would stay open for as long as somebody else's server is silent.
TEST_F(Containers, AreClosedInOrderWhenTheirUserLeavesWhileOthersAreUpdated)
{
    ASSERT_EQ(m_owner.open(add(L"outer.ovk"), 'V', Password), Error::Success);
    ContainerClient other(m_service, L"other");
    ASSERT_EQ(m_owner.open(make_for(m_owner, L"V:\\inner.ovk"), 'W', Password), Error::Success);
    make_for(other, m_folder / L"silent.ovk");
    std::shared_ptr<Task> inner_update, silent_update;
    ASSERT_EQ(m_service.objects.objects()[1]->update(inner_update), Error::Success);
    ASSERT_EQ(m_service.objects.objects()[2]->update(silent_update), Error::Success);
    const std::future<void> logoff = std::async(std::launch::async, [&] {
        const UserIdentity& owner = m_owner.user_identity();
        m_service.objects.close_left_objects(owner, m_service.objects.objects_only_for(owner, [](const UserIdentity&) { return true; }));
    });
    Sleep(300);
    EXPECT_EQ(m_driver.letters(), "VW");
    inner_update->start();
    EXPECT_EQ(logoff.wait_for(std::chrono::seconds(20)), std::future_status::ready);
    EXPECT_EQ(m_driver.letters(), "");
    silent_update->start();
}

TEST_F(Containers, EndWithTheServiceThoughTheirUserStillClosesThem)
{
    const uint32_t id = add(L"letters.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"", script.text)), Error::Success);
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    add_shares({{L"data", L"", L"V:\\data", 5, 0, L"secret", L"O:BAG:SYD:(A;;FA;;;WD)"}});
    ASSERT_EQ(m_owner.ask(CPMContainerUnmountReq(id, false)), Error::Success);
    script.wait_for_begin();
    press_red_button(RedButtonCryptoObjectsConfig::CloseAll); // takes the drive from under the script, as the service's end does
    EXPECT_EQ(m_driver.letters(), "");
    EXPECT_TRUE(can_end());
    script.end();
    CryptoObjectSettings kept;
    m_service.objects.objects().back()->get_settings(kept);
    EXPECT_EQ(kept.shares.size(), 1u) << "for the next opening";
}

TEST_F(Containers, EndWithTheServiceThoughTheirUserStillOpensThem)
{
    const uint32_t id = add(L"letters.ovk");
    const EndlessScript script(*this);
    ASSERT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, script.text, L"")), Error::Success);
    begin_to_open(id);
    script.wait_for_begin();
    EXPECT_TRUE(can_end());
    script.end();
    EXPECT_EQ(m_driver.letters(), "");
}

// What one user's old list names must keep no other user from the service.
TEST_F(Containers, ThatNeverAnswerHoldUpALogonForSecondsOnly)
{
    std::wstring old_list;
    ASSERT_EQ(product_data_path(FolderKind::UserAppData, L"config.ini", old_list), Error::Success);
    std::ofstream(std::filesystem::path(old_list))
        << "[List%20cryptocontainer]\nsize=1\n1\\guid=@ByteArray(0123456789abcdef)\n1\\path=C:\\\\silent.ovk\n";
    auto options = std::make_unique<TovexOptions>();
    options->skip_auto_mount = true;
    TovexOptionsGlobal::publish(std::move(options));

    const ScopedHandle answer(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    std::atomic<bool> has_waited = false;
    StorageState storage;
    storage.present = Error::PathNotFound;
    storage.look = [&] { has_waited = WaitForSingleObject(answer.get(), 20000) == WAIT_TIMEOUT; };
    ContainerService service(m_folder / L"other list.ini", [&](CryptoObjectKind kind, CryptoObject::Observer* keeper) {
        return std::make_shared<CryptoObject>(kind, std::make_unique<StorageStandIn>(storage), keeper);
    });
    ManagedParts managed;
    Indifferent nobody;
    const UserManager users(nobody, managed);
    ObjectsUpdater updater;
    const auto token = std::make_shared<UserToken>();
    ASSERT_EQ(token->open_current(), Error::Success);
    UserManagerObserver(m_disks, service.objects, updater, users).on_login(m_owner.user_identity(), token);
    EXPECT_FALSE(has_waited);
    SetEvent(answer.get());
    ContainerClient owner(service, L"owner");
    for (int tries = 0; tries < 1000 && owner.list().empty(); ++tries)
        Sleep(10);
    EXPECT_EQ(owner.list().size(), 1u) << "it is taken over all the same";
}

TEST_F(Containers, AreGoneAfterTheRedButton)
{
    const uint32_t id = add(L"open.ovk");
    add(L"closed.ovk");
    add(L"thesis.ovk");
    std::filesystem::remove(m_folder / L"thesis.ovk");
    std::ofstream(m_folder.path() / L"thesis.ovk") << "my thesis";
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    std::list<std::shared_ptr<Task>> updates;
    m_service.objects.update_interface().collect_update_tasks(updates);
    std::thread late([&] {
        Sleep(100);
        for (const auto& task : updates)
            task->start();
    });
    press_red_button(RedButtonCryptoObjectsConfig::DestroyAll);
    late.join();
    EXPECT_TRUE(m_owner.list().empty());
    EXPECT_EQ(m_driver.letters(), "");
    for (int tries = 0; tries < 1000 && (exists(L"open.ovk") || exists(L"closed.ovk")); ++tries)
        Sleep(10);
    EXPECT_FALSE(exists(L"open.ovk") || exists(L"closed.ovk"));
    EXPECT_EQ(std::filesystem::file_size(m_folder / L"thesis.ovk"), 9u) << "what took a container's place is no container";
}

// Which looks into the file the moment the driver lets go of it.
TEST_F(Containers, LoseTheirKeysToTheRedButtonBesideAVirusScanner)
{
    add(L"letters.ovk");
    const VirusScanner scanner(m_folder / L"letters.ovk");
    press_red_button(RedButtonCryptoObjectsConfig::DestroyAll);
    EXPECT_TRUE(m_owner.list().empty());
    CryptoHeaderInfo header;
    EXPECT_NE(CryptoContainerBackend().read_header(m_folder / L"letters.ovk", header), Error::Success);
}

TEST_F(Containers, GetScriptsWhileTheirFilesAreInUse)
{
    const uint32_t id = add(L"letters.ovk");
    const ScopedHandle user(CreateFileW((m_folder / L"letters.ovk").c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ, nullptr,
                                        OPEN_EXISTING, 0, nullptr));
    ASSERT_TRUE(user);
    EXPECT_EQ(m_owner.ask(CPMContainerSetScriptsReq(id, L"echo", L"")), Error::Success);
}

TEST_F(Containers, AreClosedOrDestroyedByTheRedButton)
{
    const uint32_t id = add(L"letters.ovk");
    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    press_red_button(RedButtonCryptoObjectsConfig::CloseAll);
    EXPECT_EQ(m_owner.state(id), CryptoObjectState_Closed);
    EXPECT_TRUE(exists(L"letters.ovk"));

    ASSERT_EQ(m_owner.open(id, 'V', Password), Error::Success);
    press_red_button(RedButtonCryptoObjectsConfig::DestroyAll);
    EXPECT_TRUE(m_owner.list().empty());
    EXPECT_EQ(GetDriveTypeW(L"V:\\"), DWORD(DRIVE_NO_ROOT_DIR));
    for (int tries = 0; tries < 1000 && exists(L"letters.ovk"); ++tries)
        Sleep(10);
    EXPECT_FALSE(exists(L"letters.ovk"));
}
