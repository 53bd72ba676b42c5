#include "common/paths/Folders.h"
#include "common/settings/ProductInfo.h"
#include "crypto/certificates/CertStore.h"
#include "service/log/LogTarget.h"
#include "service/log/Logger.h"
#include "service/users/UserManager.h"
#include "service/users/UserSettingsMigration.h"
#include "tests/support/MadeCertificates.h"
#include "tests/support/ManagedParts.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/TerminalSessions.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <thread>

using namespace testing;

namespace {

constexpr uint32_t device_control_edition = 5;

// A master-certificate file as administrators hand it out.
void make_store_file(const std::wstring& path, std::initializer_list<const wchar_t*> certificates)
{
    CertStore store;
    ASSERT_EQ(store.open(CertStoreID(MemoryStore), true), 0);
    for (const wchar_t* name : certificates)
        ASSERT_EQ(store.add(made_cert(name)), 0);
    ASSERT_EQ(store.save_to_file(path), 0);
}

class Log final : public LogTarget {
public:
    Log() : LogTarget(77)
    {
        Logger::instance().set_level(7);
        Logger::instance().flush(5000); // what waits belongs to an earlier log
        Logger::instance().add_target(*this);
        start();
    }
    ~Log() override { Logger::instance().remove_target(*this); }

    void write(const LogMessage& message, uint32_t) override { m_codes.push_back(uint32_t(message.code)); }
    const std::vector<uint32_t>& codes()
    {
        Logger::instance().flush(5000);
        return m_codes;
    }

private:
    std::vector<uint32_t> m_codes;
};

struct Events final : UserManager::Observer {
    std::vector<std::wstring> events;
    std::function<void()> during_login = [] {};

    void on_login(const UserIdentity& user, const std::shared_ptr<const UserToken>& token) override
    {
        EXPECT_TRUE(*token);
        during_login();
        events.push_back(L"+" + user.name);
    }
    void on_logout(const UserIdentity& user) override
    {
        events.push_back(L"-" + user.name);
        if (user.name == L"broken")
            throw std::runtime_error("An object did not close.");
    }
};

const UserIdentity anna{L"anna", L"office"}, boris{L"boris", L"office"};

class Users : public Test {
protected:
    void TearDown() override { get_product_info().edition = m_edition; }

    // Everybody who is at the computer, by terminal session.
    std::map<uint32_t, UserIdentity> people{{1, anna}, {2, boris}, {3, anna}};
    Events events;
    ManagedParts managed;
    UserManager users{events, managed, [this](uint32_t session, UserIdentity& user) {
                          user = people.at(session);
                          return Error::Success;
                      }};

private:
    const uint32_t m_edition = get_product_info().edition;
};

}

TEST_F(Users, StayUntilTheirLastSessionEnds)
{
    Log log;
    const TerminalSessions sessions("0 empty\n1 user\n2 user\n3 user\n");
    ASSERT_EQ(users.init(L"", ""), Error::Success);
    EXPECT_THAT(events.events, ElementsAre(L"+anna", L"+boris"));
    const auto context = users.find_context({L"ANNA", L"Office"});
    ASSERT_TRUE(context);
    EXPECT_EQ(users.find_context_by_session(1), context);
    EXPECT_EQ(users.find_context_by_session(3), context);
    EXPECT_FALSE(users.find_context_by_session(0));
    EXPECT_FALSE(users.find_context({L"anna", L"elsewhere"}));

    users.on_logoff(9);
    users.on_logoff(1);
    EXPECT_EQ(users.find_context(anna), context);
    users.on_logoff(3);
    EXPECT_FALSE(users.find_context(anna));
    EXPECT_TRUE(users.has_others_than(anna));
    EXPECT_FALSE(users.has_others_than(boris));
    EXPECT_EQ(context->identity(), anna); // a client that is still there keeps it
    users.logout_all();
    EXPECT_THAT(events.events, ElementsAre(L"+anna", L"+boris", L"-anna", L"-boris"));
    EXPECT_THAT(log.codes(), ElementsAre(501003u, 501003u, 501004u, 501004u));
}

TEST_F(Users, WhoCameOrLeftWhileTheServiceStartedAreNoticed)
{
    people.insert({4, {L"clara", L"office"}});
    {
        const TerminalSessions sessions("1 user\n2 user\n3 user\n");
        users.init(L"", "");
    }
    {
        const TerminalSessions sessions("unreachable\n");
        EXPECT_EQ(users.follow_sessions(), Error::Success);
        EXPECT_TRUE(users.find_context(boris));
    }
    const TerminalSessions sessions("2 empty\n3 user\n4 user\n");
    EXPECT_EQ(users.follow_sessions(), Error::Success);
    EXPECT_THAT(events.events, ElementsAre(L"+anna", L"+boris", L"-boris", L"+clara"));
    EXPECT_FALSE(users.find_context_by_session(1));
}

TEST_F(Users, AreLoggedOutThoughAnotherOnesObjectsFail)
{
    people = {{1, {L"broken", L"office"}}, {2, boris}};
    const TerminalSessions sessions("1 user\n2 user\n");
    users.init(L"", "");
    users.logout_all();
    EXPECT_THAT(events.events, ElementsAre(L"+broken", L"+boris", L"-broken", L"-boris"));
}

TEST_F(Users, ClientThatComesDuringTheLogonIsKnown)
{
    const TerminalSessions sessions("1 user\n");
    std::shared_ptr<UserContext> found;
    std::thread client;
    events.during_login = [&] {
        client = std::thread([&] { found = users.find_context(anna); });
        Sleep(100);
    };
    users.init(L"", "");
    client.join();
    EXPECT_TRUE(found);
}

TEST_F(Users, ServiceStartsWithoutTerminalServices)
{
    const TerminalSessions sessions("unreachable\n");
    EXPECT_EQ(users.init(L"", ""), Error::Success);
    EXPECT_FALSE(users.find_context(anna));
}

TEST_F(Users, PermissionsComeFromWhoDecidesAboutTheComputer)
{
    const TemporaryFolder folder;
    make_store_file(folder / L"two", {L"alpha", L"bravo"});
    make_store_file(folder / L"none", {});
    const TerminalSessions sessions("1 user\n");
    const struct {
        uint32_t edition;
        const char* control_center;
        const wchar_t* file;
        ControlMode mode;
        uint64_t permissions;
        size_t certificates;
        std::vector<uint32_t> log;
    } cases[] = {
        {6, "", L"two", ControlMode::Local, 15, 0, {501003}},
        {6, "center", L"two", ControlMode::Local, 15, 0, {501003}},
        {99, "center", L"two", ControlMode::Local, 15, 0, {501003}},
        {device_control_edition, "center", L"two", ControlMode::CentralManagement, 15, 0, {501003}},
        {device_control_edition, "", L"two", ControlMode::MasterCertificateFile, 15, 2, {501003}},
        {device_control_edition, "", L"none", ControlMode::MasterCertificateFile, 0, 0, {301019, 501003}},
        {device_control_edition, "", L"missing", ControlMode::MasterCertificateFile, 0, 0, {301018, 501003}},
    };
    for (const auto& expected : cases) {
        Log log;
        get_product_info().edition = expected.edition;
        ASSERT_EQ(users.init(folder / expected.file, expected.control_center), Error::Success);
        EXPECT_EQ(users.control_mode(), expected.mode);
        const auto context = users.find_context(anna);
        ASSERT_TRUE(context);
        EXPECT_EQ(context->security_policy()->permissions().bits(), expected.permissions) << expected.file;
        CertList certificates{made_cert(L"charlie")};
        users.get_master_certs(anna, certificates);
        EXPECT_EQ(certificates.size(), expected.certificates) << expected.file;
        EXPECT_EQ(log.codes(), expected.log);
        users.logout_all();
    }
}

TEST_F(Users, TasksGetCertificatesWhileALogonOrLogoffGoesOn)
{
    const TerminalSessions sessions("1 user\n");
    events.during_login = [&] {
        bool answered = false;
        std::thread task([&] {
            CertList certificates;
            users.get_master_certs(anna, certificates);
            answered = true;
        });
        task.join(); // would wait for ever if the task had to wait for the logon
        EXPECT_TRUE(answered);
    };
    users.init(L"", "");
}

TEST_F(Users, KeyOpensOnlyWithACertificateOfTheComputer)
{
    KeyMaterial key;
    key.set("0123456789", 10);
    KeyContainerCertList protection;
    ASSERT_EQ(protection.encrypt({made_cert(L"alpha")}, key), Error::Success);
    get_product_info().edition = device_control_edition;
    for (const char* control_center : {"", "center"}) {
        users.init(L"", control_center);
        PersonalStore computer(CERT_SYSTEM_STORE_LOCAL_MACHINE);
        computer.add(imported_cert(L"bravo"));
        KeyMaterial opened;
        // An object that took this for success would be stored with an empty key.
        EXPECT_EQ(users.decrypt(protection, opened), Error::NothingAvailable);
        computer.add(imported_cert(L"alpha"));
        EXPECT_EQ(users.decrypt(protection, opened), Error::Success);
        EXPECT_EQ(std::string(opened.data(), opened.data() + opened.length()), "0123456789");
    }
}

TEST(UserSettings, OfTheOldProgramMoveAtTheFirstLogon)
{
    namespace fs = std::filesystem;
    std::wstring app_data;
    ASSERT_EQ(folder_path(FolderKind::UserAppData, app_data), 0);
    const fs::path old_maker = fs::path(app_data) / L"Korrin", old_folder = old_maker / L"Quellmark";
    const fs::path new_folder = fs::path(app_data) / get_product_info().maker_name / get_product_info().short_name;
    fs::create_directories(old_folder);
    std::ofstream(old_folder / L"config.ini") << "old settings";
    std::ofstream(old_folder / L"notes.txt") << "no settings";

    UserToken user;
    ASSERT_EQ(user.open_current(), Error::Success);
    migrate_user_settings(user);
    EXPECT_EQ(fs::file_size(new_folder / L"config.ini"), 12u);
    EXPECT_FALSE(fs::exists(old_folder / L"config.ini"));
    EXPECT_TRUE(fs::exists(old_folder / L"notes.txt"));

    fs::remove(old_folder / L"notes.txt");
    migrate_user_settings(user);
    EXPECT_FALSE(fs::exists(old_maker));
}
