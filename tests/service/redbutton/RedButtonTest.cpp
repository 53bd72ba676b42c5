#include "common/settings/OptionsSettings.h"
#include "common/users/UserToken.h"
#include "service/redbutton/ListedPaths.h"
#include "service/redbutton/RedButtonManager.h"
#include "standins/host/HostProgram.h"
#include "tests/support/TemporaryFolder.h"

#include <gtest/gtest.h>

#include <fstream>
#include <functional>

namespace {

std::vector<std::string> done; // what the button did, in order

BOOL WINAPI shut_down(LPSTR, LPSTR, DWORD seconds, BOOL forced, BOOL restart)
{
    done.push_back((restart ? "restart " : "shutdown ") + std::to_string(seconds) + (forced ? " forced" : ""));
    return TRUE;
}

class RedButton : public testing::Test {
protected:
    RedButton()
    {
        done.clear();
        EXPECT_EQ(m_client.open_current(), Error::Success);
        EXPECT_EQ(m_manager.load(m_options), Error::Success);
    }

    static RedButtonSettings all_enabled()
    {
        RedButtonSettings settings;
        settings.enabled = true;
        settings.actions.crypto_objects.enabled = true;
        settings.actions.crypto_objects.options = RedButtonCryptoObjectsConfig::CloseAll;
        settings.actions.computer.enabled = true;
        settings.actions.computer.options = RedButtonComputerConfig::Reboot;
        settings.triggers.wrong_password.digest = {1, 2, 3};
        return settings;
    }

    static RedButtonSettings settings_of(const RedButtonManager& manager)
    {
        RedButtonSettings settings;
        bool from_central = false;
        manager.get_settings(settings, from_central);
        return settings;
    }

    void make_file(const std::wstring& name) const
    {
        std::filesystem::create_directories(std::filesystem::path(m_folder / name).parent_path());
        std::ofstream(std::filesystem::path(m_folder / name)) << "secret";
    }

    bool gone_in_time(const std::wstring& name) const
    {
        for (int tries = 0; tries < 1000 && std::filesystem::exists(m_folder / name); ++tries)
            Sleep(10);
        return !std::filesystem::exists(m_folder / name);
    }

    TemporaryFolder m_folder;
    const std::wstring m_options = m_folder / L"tovex.ini";
    UserToken m_client;
    const RedButtonArmer m_armer{{{L"owner", L"HOST", UserIdentity::Sam}}, {}, {}};
    std::function<void()> m_on_press = [] {};
    std::optional<RedButtonArmer> m_seen_armer; // at the last press
    const RedButtonManager::ObjectsAction m_objects = [this](uint8_t, const RedButtonPress& press) {
        done.push_back("objects");
        m_seen_armer = press.armer;
        m_on_press();
        return std::vector<WipeTarget>();
    };
    RedButtonManager m_manager{m_objects, shut_down};
};

}

TEST_F(RedButton, DoesWhatItsSettingsSayAndNothingElse)
{
    using Change = std::function<void(RedButtonSettings&)>;
    const struct {
        Change change;
        std::vector<std::string> expected;
    } cases[] = {
        {[](RedButtonSettings&) {}, {"objects", "restart 0 forced"}},
        {[](RedButtonSettings& all) { all.actions.computer.options = RedButtonComputerConfig::PowerOff; },
         {"objects", "shutdown 0 forced"}},
        {[](RedButtonSettings& all) { all.actions.crypto_objects.enabled = false; }, {"restart 0 forced"}},
        {[](RedButtonSettings& all) { all.actions.computer.enabled = false; }, {"objects"}},
        {[](RedButtonSettings& all) { all.enabled = false; }, {}},
    };
    for (const auto& [change, expected] : cases) {
        RedButtonSettings settings = all_enabled();
        change(settings);
        ASSERT_EQ(m_manager.set_settings(settings, m_armer), Error::Success);
        done.clear();
        m_manager.activate(m_armer, m_client);
        EXPECT_EQ(done, expected);
    }
}

TEST_F(RedButton, StaysArmedWhenTheServiceStartsAgain)
{
    ASSERT_EQ(m_manager.set_settings(all_enabled(), m_armer), Error::Success);
    RedButtonManager next(m_objects, shut_down);
    ASSERT_EQ(next.load(m_options), Error::Success);
    EXPECT_EQ(settings_of(next), all_enabled());
    next.activate(m_armer, m_client);
    EXPECT_EQ(done.size(), 2u);
}

TEST_F(RedButton, KnowsWhoArmedItUntilSomebodyElseChangesTheFile)
{
    ASSERT_EQ(m_manager.set_settings(all_enabled(), m_armer), Error::Success);
    const auto armer_after_restart = [this] {
        RedButtonManager next(m_objects, shut_down);
        EXPECT_EQ(next.load(m_options), Error::Success);
        next.activate(m_armer, m_client);
        return m_seen_armer;
    };
    ASSERT_TRUE(armer_after_restart());
    EXPECT_EQ(m_seen_armer->identity, m_armer.identity);
    EXPECT_FALSE(m_seen_armer->may_use_everything);
    {
        OptionsSettings options(m_options); // as an older version stores them
        QByteArray dump = options.value(QStringLiteral("RedButton/config_dump")).toByteArray();
        dump[dump.size() - 1] = 9; // of the password's digest
        options.setValue(QStringLiteral("RedButton/config_dump"), dump);
    }
    EXPECT_FALSE(armer_after_restart());
    ASSERT_EQ(m_manager.set_central_settings(all_enabled()), Error::Success);
    ASSERT_TRUE(armer_after_restart());
    EXPECT_TRUE(m_seen_armer->may_use_everything) << "central management";
}

TEST_F(RedButton, GoesOnWithoutObjectsThatDoNotAnswer)
{
    const ScopedHandle shut(CreateEventW(nullptr, TRUE, FALSE, nullptr));
    static HANDLE is_shut_down;
    is_shut_down = shut.get();
    const auto end_waiting = [](LPSTR, LPSTR, DWORD, BOOL, BOOL) -> BOOL { return SetEvent(is_shut_down); };
    RedButtonManager manager(m_objects, end_waiting, std::chrono::milliseconds(50));
    manager.load(m_options);
    ASSERT_EQ(manager.set_settings(all_enabled(), m_armer), Error::Success);
    DWORD waited = WAIT_FAILED;
    m_on_press = [&] { waited = WaitForSingleObject(shut.get(), 20000); };
    manager.activate(m_armer, m_client);
    EXPECT_EQ(waited, DWORD(WAIT_OBJECT_0));
}

TEST_F(RedButton, LeavesStoredSettingsAloneThatItCannotRead)
{
    const QByteArray unreadable("\x01\x80\x01\x01\x00", 5); // enabled, then cut short
    {
        OptionsSettings options(m_options);
        EXPECT_EQ(options.value(QStringLiteral("RedButton/config_dump")).toByteArray().size(), 29) << "a new one is stored";
        options.setValue(QStringLiteral("RedButton/config_dump"), unreadable);
    }
    RedButtonManager next(m_objects, shut_down);
    EXPECT_EQ(next.load(m_options), Error::MalformedData);
    EXPECT_EQ(settings_of(next), RedButtonSettings());
    EXPECT_EQ(OptionsSettings(m_options).value(QStringLiteral("RedButton/config_dump")).toByteArray(), unreadable);
}

TEST_F(RedButton, SettingsOfCentralManagementAreNotTheClientsToChange)
{
    ASSERT_EQ(m_manager.set_central_settings(all_enabled()), Error::Success);
    EXPECT_EQ(m_manager.set_settings({}, m_armer), Error::AccessDenied);
    EXPECT_EQ(settings_of(m_manager), all_enabled());

    EXPECT_EQ(m_manager.set_central_settings({}), Error::Success) << "switched off, they bind nobody";
    EXPECT_EQ(m_manager.set_settings(all_enabled(), m_armer), Error::Success);
}

TEST_F(RedButton, SettingsThatCannotBeSavedArmNothing)
{
    std::filesystem::remove(m_options);
    std::filesystem::create_directories(m_options); // nothing can be written there
    EXPECT_NE(m_manager.set_settings(all_enabled(), m_armer), Error::Success);
    EXPECT_EQ(settings_of(m_manager), RedButtonSettings());
    m_manager.activate(m_armer, m_client);
    EXPECT_TRUE(done.empty());

    std::filesystem::remove(m_options);
    OptionsSettings(m_options).setValue(QStringLiteral("another/part"), 1);
    RedButtonManager next(m_objects, shut_down);
    next.load(m_options);
    EXPECT_EQ(settings_of(next), RedButtonSettings()) << "they were saved with another part's";
}

TEST_F(RedButton, DestroysTheListedFilesWhateverElseFails)
{
    make_file(L"listed.txt");
    make_file(L"tree/below/deep.txt");
    make_file(L"other.txt");
    RedButtonSettings settings = all_enabled();
    settings.actions.files.enabled = true;
    settings.actions.files.paths = {m_folder / L"missing", m_folder / L"listed.txt", m_folder / L"tree"};
    m_on_press = [] { throw std::runtime_error("no thread left"); };
    ASSERT_EQ(m_manager.set_settings(settings, m_armer), Error::Success);

    m_manager.activate(m_armer, m_client);
    EXPECT_EQ(done, (std::vector<std::string>{"objects", "restart 0 forced"}));
    EXPECT_EQ(m_manager.set_settings({}, m_armer), Error::Success) << "which does not cut the wipe short";
    EXPECT_TRUE(gone_in_time(L"listed.txt"));
    EXPECT_TRUE(gone_in_time(L"tree"));
    EXPECT_TRUE(std::filesystem::exists(m_folder / L"other.txt"));
}

TEST_F(RedButton, SparesFilesThatOnlyAnotherUserMeant)
{
    for (const wchar_t* name : {L"his.txt", L"both.txt"})
        make_file(name);
    RedButtonSettings settings = all_enabled();
    settings.actions.files.enabled = true;
    settings.actions.files.paths = {m_folder / L"his.txt", m_folder / L"both.txt"};
    RedButtonArmer armer = m_armer;
    armer.own_paths = {{m_folder / L"his.txt", armer.identity}};
    ASSERT_EQ(m_manager.set_settings(settings, armer), Error::Success);
    m_manager.activate({{L"other", L"HOST", UserIdentity::Sam}}, m_client);
    EXPECT_TRUE(gone_in_time(L"both.txt"));
    EXPECT_TRUE(std::filesystem::exists(m_folder / L"his.txt"));
    m_manager.activate(armer, m_client);
    EXPECT_TRUE(gone_in_time(L"his.txt"));
}

TEST_F(RedButton, DestroysNoFilesForSomebodyUnknown)
{
    make_file(L"listed.txt");
    RedButtonSettings settings = all_enabled();
    settings.actions.files.enabled = true;
    settings.actions.files.paths = {m_folder / L"listed.txt"};
    ASSERT_EQ(m_manager.set_settings(settings, m_armer), Error::Success);
    m_manager.activate(m_armer, UserToken());
    EXPECT_EQ(done.size(), 2u);
    Sleep(200);
    EXPECT_TRUE(std::filesystem::exists(m_folder / L"listed.txt"));
}

TEST_F(RedButton, ListsOnlyWhatItsUserCouldDelete)
{
    make_file(L"own.txt");
    const std::wstring own = m_folder / L"own.txt", later = m_folder / L"not/yet/there";
    const ScopedHandle in_use(CreateFileW(own.c_str(), GENERIC_READ, 0, nullptr, OPEN_EXISTING, 0, nullptr));
    const std::wstring away = L"Q:\\away\\file";
    std::vector<std::wstring> only_his;
    const auto check = [&](const std::vector<std::wstring>& paths, const std::vector<std::wstring>& listed, const UserToken& client) {
        return check_new_paths(paths, listed, client, only_his);
    };
    EXPECT_EQ(check({own, later, away}, {}, m_client), Error::Success);
    EXPECT_EQ(only_his, std::vector{away}) << "others may have another drive there";
    EXPECT_EQ(check({own}, {}, UserToken()), Error::AccessDenied);
    EXPECT_EQ(check({own}, {own}, UserToken()), Error::Success) << "it was listed before";
    EXPECT_EQ(check({own + L"*"}, {}, m_client), Error::AccessDenied);
    EXPECT_EQ(check({own, L"config"}, {}, m_client), Error::InvalidArgument);
    EXPECT_EQ(check({own, L"config"}, {own, L"config"}, m_client), Error::Success) << "it must not keep the button armed";
}

TEST_F(RedButton, IsNotLedIntoAnotherUsersFolder)
{
    make_file(L"victim/letters/secret.txt");
    const std::wstring led = m_folder / L"link\\letters";
    const std::string folder = '\'' + host_path(m_folder.path()) + '\'';
    ASSERT_EQ(run_on_host("cd " + folder + " && ln -s victim link"), 0);
    // This Windows cannot delete it.
    const std::shared_ptr<void> remover(nullptr, [&](void*) { run_on_host("rm " + folder + "/link"); });
    EXPECT_EQ(without_links(led), m_folder / L"victim\\letters") << "an administrator's link";
    EXPECT_EQ(path_to_destroy(led), L"") << "here everybody is the service, which could destroy any file";
    EXPECT_EQ(path_to_destroy(m_folder / L"victim/letters/"), m_folder / L"victim\\letters");
    // Here a link has the owner of what it leads to.
    if (run_on_host("cd " + folder + " && chown -h nobody link && chown nobody victim") != 0)
        GTEST_SKIP() << "links cannot be given away here";
    EXPECT_EQ(without_links(led), L"");
    EXPECT_EQ(without_links(led + L"\\..\\letters"), L"");
    RedButtonSettings settings = all_enabled();
    settings.actions.files.enabled = true;
    make_file(L"own.txt");
    settings.actions.files.paths = {led, m_folder / L"own.txt"};
    ASSERT_EQ(m_manager.set_settings(settings, m_armer), Error::Success);
    m_manager.activate(m_armer, m_client);
    EXPECT_TRUE(gone_in_time(L"own.txt"));
    EXPECT_TRUE(std::filesystem::exists(m_folder / L"victim/letters/secret.txt"));
}

TEST_F(RedButton, GoesOnWithItsWipesWhileTheServiceEnds)
{
    std::vector<std::wstring> paths;
    for (int i = 0; i < 40; ++i) {
        paths.push_back(m_folder / (std::to_wstring(i) + L".txt"));
        make_file(std::to_wstring(i) + L".txt");
    }
    RedButtonSettings settings = all_enabled();
    settings.actions.files.enabled = true;
    settings.actions.files.paths = paths;
    RedButtonManager ending(m_objects, shut_down);
    ending.load(m_options);
    ASSERT_EQ(ending.set_settings(settings, m_armer), Error::Success);
    ending.activate(m_armer, m_client);
    ending.let_wipes_end();
    for (const std::wstring& path : paths)
        EXPECT_FALSE(std::filesystem::exists(path));
}
