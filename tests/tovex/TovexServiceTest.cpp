#include "common/files/SystemOwnership.h"
#include "common/settings/ConfigIni.h"
#include "protocol/messages/LogMessages.h"
#include "protocol/messages/RedButtonMessages.h"
#include "standins/client/ServiceClient.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"

#include <gtest/gtest.h>

#include <atomic>
#include <fstream>
#include <thread>
#include <vector>

namespace {

constexpr uint32_t started = 501001, stopped = 501002, logged_in = 501003, logged_out = 501004;

// The installed service with the terminal service's stand-in beside it, as new.
class TovexService : public testing::Test {
protected:
    TovexService()
    {
        std::filesystem::remove_all(folder / "logs");
        std::filesystem::remove(folder / "tovex.ini");
        std::filesystem::remove(folder / "objshell.txt");
        std::filesystem::remove(object_list());
        copy(L"wtsapi32.dll", L"wtsapi32.dll");
        copy(L"mountcli.exe", L"objshell.exe");
    }

    void copy(const wchar_t* from, const wchar_t* to) const
    {
        CopyFileW((WindowsService::folder_of_tests() / from).c_str(), (folder / to).c_str(), FALSE);
    }

    static std::filesystem::path object_list()
    {
        std::wstring path;
        product_data_path(FolderKind::CommonAppData, L"tovex.ini", path);
        return path;
    }

    static std::string text_of(const std::filesystem::path& path)
    {
        std::ifstream file(path);
        return {std::istreambuf_iterator<char>(file), {}};
    }

    // Only the host system below the emulated one can.
    static bool give_to_another_user(const std::filesystem::path& path)
    {
        std::wstring command = L"chown nobody \"" + path.filename().wstring() + L'"';
        STARTUPINFOW startup{};
        startup.cb = sizeof startup;
        PROCESS_INFORMATION process{};
        if (!CreateProcessW(L"Z:\\bin\\chown", command.data(), nullptr, nullptr, FALSE, 0, nullptr,
                            path.parent_path().c_str(), &startup, &process))
            return false;
        const ScopedHandle thread(process.hThread), owner(process.hProcess);
        for (DWORD waited = 0; waited < 2000 && belongs_to_system(path); waited += 10)
            Sleep(10);
        return !belongs_to_system(path);
    }

    // More patient than the installer.
    bool install() const
    {
        service.run(L"-install");
        return service.status_when(SERVICE_RUNNING).dwCurrentState == SERVICE_RUNNING;
    }

    // The codes of all log entries, the oldest first, read in pages of three once there are `count`.
    static std::vector<uint32_t> log_codes(ServiceClient& client, size_t count)
    {
        std::vector<uint32_t> codes;
        CPMGetDBLogsReply page;
        for (DWORD waited = 0; waited < WindowsService::patience_ms && page.total < count; waited += 10) {
            Sleep(10); // the service writes its log behind its work
            page = client.ask<CPMGetDBLogsReply>(CPMGetDBLogsReq());
        }
        while (codes.size() < page.total) {
            CPMGetDBLogsReq query;
            query.offset = codes.size();
            query.count = 3;
            page = client.ask<CPMGetDBLogsReply>(query);
            if (page.records.empty())
                break;
            for (const LogMessage& entry : page.records)
                codes.push_back(entry.code);
        }
        return codes;
    }

    static LoggerSettings logger_settings(ServiceClient& client)
    {
        return client.ask<CPMGetLoggerSettingsRepy>(CPMGetLoggerSettingsReq());
    }

    const std::filesystem::path folder = WindowsService::folder_of_tests() / "Veltrona Pro";
    WindowsService service{L"tovex", folder / "tovex.exe"};
};

}

TEST_F(TovexService, ServesAClientFromItsInstallationToItsRemoval)
{
    ASSERT_TRUE(install());
    {
        ServiceClient client;
        EXPECT_EQ(client.ask<CPMPermissionsReply>(CPMPermissionsReq()).permissions, 15u);
        CPMGetParamReq parameter;
        parameter.name = L"ldap_directories_priority";
        EXPECT_EQ(client.ask<CPMGetParamReply>(parameter).number, 1u);

        LoggerSettings settings = logger_settings(client);
        settings.txt_file_size = 7;
        client.ask(CPMSetLoggerSettingsReq(settings));
        EXPECT_EQ(logger_settings(client), settings);

        EXPECT_EQ(log_codes(client, 2), (std::vector{logged_in, started}));
        EXPECT_TRUE(service.stop()) << "while a client is connected";
    }
    ASSERT_TRUE(service.start());
    ServiceClient client;
    EXPECT_EQ(log_codes(client, 6), (std::vector{logged_in, started, stopped, logged_out, logged_in, started}));

    EXPECT_EQ(service.run(L"-remove"), 0u);
    for (int i = 0; i < 100 && service.open(); ++i) // until nobody has its handle any more
        Sleep(50);
    EXPECT_FALSE(service.open());
    EXPECT_FALSE(PipeClient(L"tovex").is_open());
}

TEST_F(TovexService, LendsItsDatabaseToOtherPrograms)
{
    const HMODULE program = LoadLibraryExW((folder / "tovex.exe").c_str(), nullptr, DONT_RESOLVE_DLL_REFERENCES);
    EXPECT_TRUE(GetProcAddress(program, "sqlite3_open"));
    FreeLibrary(program);
}

TEST_F(TovexService, KeepsItsLogAndSettingsWhenItIsKilled)
{
    ASSERT_TRUE(install());
    std::vector<uint32_t> log;
    for (uint32_t size = 2; size < 6; ++size) {
        ServiceClient client;
        log.insert(log.end(), {logged_in, started});
        EXPECT_EQ(log_codes(client, log.size()), log);

        LoggerSettings settings = logger_settings(client);
        settings.db_file_size = size;
        client.ask(CPMSetLoggerSettingsReq(settings));
        ASSERT_TRUE(service.kill());

        ASSERT_TRUE(service.start());
        ServiceClient next;
        EXPECT_EQ(logger_settings(next), settings);
    }
}

TEST_F(TovexService, StopsAndComesBackHoweverBusyItsClientsAre)
{
    ASSERT_TRUE(install());
    std::atomic<bool> busy = true;
    std::vector<std::jthread> clients;
    for (uint32_t number = 0; number < 4; ++number) {
        clients.emplace_back([&busy, number] {
            while (busy) {
                try {
                    ServiceClient client;
                    for (uint32_t i = 1; i < 5 + number; ++i) {
                        LoggerSettings settings = logger_settings(client);
                        settings.db_file_size = i;
                        client.ask(CPMSetLoggerSettingsReq(settings));
                        client.ask<CPMGetDBLogsReply>(CPMGetDBLogsReq());
                    }
                } catch (const ServiceRefusal& refusal) {
                    ADD_FAILURE() << refusal.what();
                } catch (const std::runtime_error&) {
                    // The service has gone.
                }
            }
        });
    }
    for (int round = 0; round < 6; ++round) {
        Sleep(100);
        EXPECT_TRUE(round % 2 ? service.kill() : service.stop());
        EXPECT_EQ(service.status().dwWin32ExitCode, 0u);
        EXPECT_TRUE(service.start());
    }
    busy = false;
}

TEST_F(TovexService, TellsWhyItCannotStartAndStartsOnceThatIsMended)
{
    std::filesystem::create_directory(folder / "tovex.ini"); // where the options should be
    EXPECT_EQ(service.run(L"-install"), 1u);
    const SERVICE_STATUS_PROCESS status = service.status_when(SERVICE_STOPPED);
    EXPECT_EQ(status.dwWin32ExitCode, DWORD(ERROR_SERVICE_SPECIFIC_ERROR));
    EXPECT_EQ(status.dwServiceSpecificExitCode, Error::AccessDenied);

    std::filesystem::remove(folder / "tovex.ini");
    EXPECT_TRUE(service.start());
    ServiceClient client;
}

TEST_F(TovexService, OpensObjectsAtLogonUnlessItIsToldNotTo)
{
    std::ofstream(object_list()) << "[CryptoDisks]\nsize=1\n1\\type=3\n1\\path=\\\\Device\\\\HarddiskVolume9\n\n"
                                    "[CryptoContainers]\nsize=1\n"
                                    "1\\guid={6F9619FF-8B86-D011-B42D-00CF4FC964FF}\n1\\type=2\n"
                                    "1\\path=C:\\\\missing.ovk\n1\\letter=X\n1\\auto_mount=1\n";
    std::ofstream(folder / "tovex.ini") << "[TOVEX]\nautomount_mode=skip_once\n";
    ASSERT_TRUE(install());
    ASSERT_TRUE(service.stop());
    EXPECT_FALSE(std::filesystem::exists(folder / "objshell.txt"));

    ASSERT_TRUE(service.start());
    std::string line;
    for (DWORD waited = 0; waited < WindowsService::patience_ms && line.empty(); waited += 10) {
        Sleep(10);
        std::ifstream log(folder / "objshell.txt");
        std::getline(log, line);
    }
    EXPECT_EQ(line, '"' + (folder / "objshell.exe").string() + "\" -a");

    ASSERT_TRUE(service.stop());
    const std::string list = text_of(object_list());
    EXPECT_NE(list.find("missing.ovk"), std::string::npos);
    EXPECT_NE(list.find("HarddiskVolume9"), std::string::npos) << "the disks of an earlier release are forgotten";
}

TEST_F(TovexService, BelievesNoListThatAUserHasPlanted)
{
    std::ofstream(object_list()) << "[CryptoContainers]\nsize=1\n1\\guid={6F9619FF-8B86-D011-B42D-00CF4FC964FF}\n"
                                    "1\\type=2\n1\\path=C:\\\\planted.ovk\n1\\letter=X\n";
    if (!give_to_another_user(object_list()))
        GTEST_SKIP() << "files cannot be given away here";
    ASSERT_TRUE(install());
    ASSERT_TRUE(service.stop());
    EXPECT_EQ(text_of(object_list()).find("planted.ovk"), std::string::npos);
    EXPECT_NE(text_of(object_list().wstring() + L".foreign").find("planted.ovk"), std::string::npos);
}

TEST_F(TovexService, UsesNoFolderThatAUserHasMade)
{
    const std::filesystem::path own = object_list().parent_path(), aside = own.wstring() + L".foreign";
    std::filesystem::create_directories(own);
    std::ofstream(own / "mbr_backup.bin") << "planted";
    if (!give_to_another_user(own))
        GTEST_SKIP() << "folders cannot be given away here";
    ASSERT_TRUE(install());
    EXPECT_TRUE(std::filesystem::exists(aside / "mbr_backup.bin"));
    EXPECT_FALSE(std::filesystem::exists(own / "mbr_backup.bin"));
    EXPECT_TRUE(belongs_to_system(own));
    EXPECT_FALSE(MoveFileW(own.c_str(), (own.wstring() + L".moved").c_str())) << "whoever had it open could do it";
    std::filesystem::remove_all(aside);
}

TEST_F(TovexService, TakesOverTheListThatAUserHasFromEarlierReleases)
{
    std::wstring user_list;
    ASSERT_EQ(product_data_path(FolderKind::UserAppData, L"config.ini", user_list), Error::Success);
    std::ofstream(std::filesystem::path(user_list))
        << "[General]\nlanguage=31\n\n[List%20cryptocontainer]\nsize=1\n"
           "1\\guid=@ByteArray(0123456789abcdef)\n1\\path=C:\\\\old.ovk\n1\\letter=X\n";
    ASSERT_TRUE(install());

    EXPECT_NE(text_of(object_list()).find("old.ovk"), std::string::npos);
    const std::string left = text_of(user_list);
    EXPECT_EQ(left.find("old.ovk"), std::string::npos);
    EXPECT_NE(left.find("language=31"), std::string::npos);
}

TEST_F(TovexService, DestroysFilesWhenAClientPressesTheRedButton)
{
    ASSERT_TRUE(install());
    const TemporaryFolder files; // the tests' own may lie below a mounted folder, which counts as a link
    const std::filesystem::path secret = files / L"secret.txt";
    std::ofstream(secret) << "secret";
    CPMRBSetConfigReq change;
    change.enabled = true;
    change.actions.files.enabled = true;
    change.actions.files.paths = {secret.wstring()};
    change.triggers.wrong_password.digest.assign(32, 7);
    ServiceClient().ask(change);
    ASSERT_TRUE(service.stop());

    ASSERT_TRUE(service.start());
    ServiceClient client;
    EXPECT_EQ(client.ask<CPMRBGetConfigReply>(CPMRBGetConfigReq()).settings, change);
    EXPECT_EQ(client.ask<CPMRBActivateWrongPassReply>(CPMRBActivateWrongPassReq()).digest,
              change.triggers.wrong_password.digest);
    client.ask(CPMRBActivateReq());
    for (DWORD waited = 0; waited < WindowsService::patience_ms && std::filesystem::exists(secret); waited += 10)
        Sleep(10);
    EXPECT_FALSE(std::filesystem::exists(secret));
}
