#include "common/threads/ScopedHandle.h"
#include "service/objects/lists/WorkJournal.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/fmifs/FormatStandIn.h"
#include "storage/driver/DiskDriverControl.h"
#include "tests/support/ContainerService.h"
#include "tests/support/FolderLink.h"
#include "tests/support/StartProgram.h"
#include "tests/support/TemporaryFolder.h"

#include <fstream>
#include <gtest/gtest.h>
#include <thread>

// The same program once more, as a service that is killed at a step of its work.
namespace {

constexpr UINT Killed = 77;
const wchar_t Folder[] = L"KILLED_SERVICE_FOLDER";
const wchar_t Step[] = L"KILLED_SERVICE_STEP";

[[noreturn]] void die()
{
    TerminateProcess(GetCurrentProcess(), Killed);
    for (;;)
        Sleep(INFINITE);
}

void die_when(std::function<bool()> reached)
{
    std::thread([reached = std::move(reached)] {
        while (!reached())
            Sleep(1);
        die();
    }).detach();
}

// The real storage, with an end before or after one of its operations.
class DeadlyStorage final : public CryptoObject::Backend {
public:
    explicit DeadlyStorage(std::string step) : m_step(std::move(step)) {}

    Version header_version() const override { return m_storage.header_version(); }
    void set_user_token(const std::shared_ptr<const UserToken>& token) override { m_storage.set_user_token(token); }
    ErrorCode create(const std::wstring& path, CreationMethod method, CryptoHeaderInfo& header, TaskProgress& progress) override
    {
        if (m_step == "begin") {
            std::ofstream(path.c_str());
            die();
        }
        return at("create", [&] { return m_storage.create(path, method, header, progress); });
    }
    ErrorCode is_present(const std::wstring& path) override { return m_storage.is_present(path); }
    ErrorCode probe(const std::wstring& path, const CryptoHeaderInfo& header) override { return m_storage.probe(path, header); }
    ErrorCode find_by_guid(const Guid& guid, std::wstring& path) override { return m_storage.find_by_guid(guid, path); }
    ErrorCode media_type(const std::wstring& path, uint32_t& type) override { return m_storage.media_type(path, type); }
    ErrorCode read_header(const std::wstring& path, CryptoHeaderInfo& header) override
    {
        return m_storage.read_header(path, header);
    }
    ErrorCode write_header(const std::wstring& path, const CryptoHeaderInfo& header) override
    {
        return at("write", [&] { return m_storage.write_header(path, header); });
    }
    ErrorCode delete_own_storage(const std::wstring& path, const CryptoHeaderInfo& header) override
    {
        return at("delete", [&] { return m_storage.delete_own_storage(path, header); });
    }

private:
    template <class Operation> ErrorCode at(const std::string& name, Operation operation)
    {
        if (m_step == "before " + name)
            die();
        const ErrorCode result = operation();
        if (m_step == "after " + name)
            die();
        return result;
    }

    const std::string m_step;
    CryptoContainerBackend m_storage;
};

std::wstring variable(const wchar_t* name)
{
    wchar_t text[MAX_PATH] = L"";
    GetEnvironmentVariableW(name, text, MAX_PATH);
    return text;
}

ContainerCreation creation(const std::wstring& path)
{
    ContainerCreation container;
    container.path = path;
    container.algorithm_id = 1;
    container.data_size = 32 * 1048576;
    container.letter = 'V';
    container.volume_label = L"LETTERS";
    container.password = Password;
    return container;
}

class KilledService : public testing::Test {
protected:
    // Runs the steps of the victim below until it dies.
    void kill_at(const std::wstring& step)
    {
        SetEnvironmentVariableW(Folder, m_folder.path().c_str());
        SetEnvironmentVariableW(Step, step.c_str());
        wchar_t program[MAX_PATH] = L"";
        GetModuleFileNameW(nullptr, program, MAX_PATH);
        const std::wstring line = L'"' + std::wstring(program) + L"\" --gtest_brief=1 --gtest_also_run_disabled_tests --gtest_filter=KilledService.DISABLED_Victim";
        STARTUPINFOW startup{};
        startup.cb = sizeof startup;
        PROCESS_INFORMATION started{};
        ASSERT_TRUE(start_program(line, FALSE, startup, started));
        const ScopedHandle process(started.hProcess), thread(started.hThread);
        if (step == L"saving")
            Sleep(m_life += 37);
        if (step == L"saving")
            TerminateProcess(process.get(), Killed);
        WaitForSingleObject(process.get(), INFINITE);
        DWORD exit_code = 0;
        GetExitCodeProcess(process.get(), &exit_code);
        EXPECT_EQ(exit_code, Killed);
        m_service.emplace(m_folder / L"tovex.ini"); // the next start
        m_owner.emplace(*m_service, L"owner");
    }
    // A listed container with a file in it, closed.
    void make_container()
    {
        m_owner.reset();
        m_service.emplace(m_folder / L"tovex.ini");
        m_owner.emplace(*m_service, L"owner");
        if (!m_owner->list().empty())
            return end_service();
        make_container_file(m_path);
        CPMContainerAddReq request;
        request.path = m_path;
        CPMContainerIdReply reply;
        ASSERT_EQ(m_owner->ask(request, reply), Error::Success);
        ASSERT_EQ(m_owner->open(0, 'V', Password), Error::Success);
        std::ofstream("V:\\note.txt") << "kept";
        ASSERT_EQ(m_owner->close(0), Error::Success);
        end_service();
    }
    // As a killed service does, which may never have heard the driver's number.
    void leave_open(const std::wstring& path, char letter, bool has_heard)
    {
        CryptoHeaderInfo header;
        CryptoContainerBackend().read_header(path, header);
        KeyMaterial key;
        ASSERT_EQ(header.password.decrypt(Password, key), Error::Success);
        DriverMountParams params;
        params.path = path;
        params.guid = header.guid;
        params.cipher_mode = header.cipher_mode;
        params.cipher_id = header.cipher_id;
        params.key = key.data();
        params.key_length = key.length();
        params.data_offset = header.data_offset;
        params.data_size = header.data_size;
        params.drive_letter = letter;
        uint16_t volume = 0;
        ASSERT_EQ(DiskDriverControl::add_volume(params, volume), Error::Success);
        WorkJournal::keep({header.guid, CryptoObjectKind::Container, UnfinishedWork::Mounted, letter,
                           has_heard ? std::optional(volume) : std::nullopt, path});
    }
    void end_service()
    {
        m_owner.reset();
        m_service.reset();
    }
    void expect_container_with_its_file(CryptoObjectState state, const std::wstring& password = Password)
    {
        ASSERT_EQ(m_owner->list().size(), 1u);
        EXPECT_EQ(m_owner->state(0), state);
        if (state == CryptoObjectState_Opened) {
            EXPECT_TRUE(std::filesystem::exists("V:\\note.txt"));
            ASSERT_EQ(m_owner->close(0), Error::Success);
        }
        EXPECT_EQ(m_driver.letters(), "");
        ASSERT_EQ(m_owner->open(0, 'V', password), Error::Success);
        EXPECT_TRUE(std::filesystem::exists("V:\\note.txt"));
        ASSERT_EQ(m_owner->close(0), Error::Success);
        end_service();
    }

    TemporaryFolder m_folder;
    const std::wstring m_path = m_folder / L"letters.ovk";
    DiskDriverStandIn m_driver;
    std::optional<ContainerService> m_service;
    std::optional<ContainerClient> m_owner;
    DWORD m_life = 300; // ms
};

}

TEST_F(KilledService, DISABLED_Victim)
{
    const std::filesystem::path folder = variable(Folder);
    const std::wstring wide_step = variable(Step);
    const std::string step(wide_step.begin(), wide_step.end());
    const std::wstring path = folder / L"letters.ovk";
    const std::filesystem::path script_ran = folder / L"script.txt";
    ContainerService service(folder / L"tovex.ini", [&step](CryptoObjectKind kind, CryptoObject::Observer* observer) {
        return kind == CryptoObjectKind::Container
            ? std::make_shared<CryptoObject>(kind, std::make_unique<DeadlyStorage>(step), observer) : nullptr;
    });
    ContainerClient owner(service, L"owner");
    const std::wstring slow_script = L"echo x>" + script_ran.wstring() + L"& ping -n 3 127.0.0.1";

    if (step == "begin" || step.ends_with("create") || step == "filling" || step == "formatting" || step == "formatted") {
        FormatStandIn& engine = *reinterpret_cast<FormatStandInFunction>(
            reinterpret_cast<void*>(GetProcAddress(LoadLibraryW(L"fmifs.dll"), "format_stand_in")))();
        if (step == "formatting")
            engine.outcome = FormatGoesOn;
        if (step == "filling")
            die_when([&] { return std::filesystem::exists(path) && std::filesystem::file_size(path) > 1048576; });
        if (step == "formatting")
            die_when([&] { return engine.formats > 0; });
        if (step == "formatted")
            die_when([&] { return engine.formats > 0 && DiskDriverStandIn().letters().empty(); });
        uint32_t id = 0;
        owner.create(creation(path), id);
    } else if (step.ends_with("write")) {
        CPMContainerKeyContainersResp protection;
        owner.ask(CPMContainerKeyContainersReq(0), protection);
        KeyMaterial key;
        protection.password.decrypt(Password, key);
        CPMContainerSetKeyContainersReq change;
        change.object_id = 0;
        change.password.encrypt(L"new", key);
        owner.ask(change);
    } else if (step.ends_with("delete")) {
        owner.complete(CPMContainerRemoveFromDiskReq(0));
    } else if (step == "opening") {
        owner.ask(CPMContainerSetScriptsReq(0, slow_script, L""));
        die_when([&] { return std::filesystem::exists(script_ran); });
        owner.open(0, 'V', Password);
    } else if (step == "open") {
        owner.open(0, 'V', Password);
        die();
    } else if (step == "closing") {
        owner.ask(CPMContainerSetScriptsReq(0, L"", slow_script));
        owner.open(0, 'V', Password);
        die_when([&] { return std::filesystem::exists(script_ran); });
        owner.close(0);
    } else if (step == "saving") {
        for (int length = 0;; length = (length + 997) % 20000)
            owner.ask(CPMContainerSetScriptsReq(0, L"", std::wstring(length, L'x')));
    }
    FAIL() << "outlived its step";
}

TEST_F(KilledService, LeavesNoHalfMadeContainer)
{
    for (const wchar_t* step : {L"before create", L"begin", L"filling", L"after create", L"formatting", L"formatted"}) {
        SCOPED_TRACE(std::string(step, step + wcslen(step)));
        kill_at(step);
        EXPECT_TRUE(m_owner->list().empty());
        EXPECT_FALSE(std::filesystem::exists(m_path));
        EXPECT_EQ(m_driver.letters(), "");
        end_service();
    }
}

// Whoever has a container made may let its path lead elsewhere afterwards.
TEST_F(KilledService, LeavesNothingToDeleteBehindAUsersLink)
{
    std::filesystem::create_directory(m_folder / L"elsewhere");
    const std::wstring file = m_folder / L"elsewhere\\letters.ovk";
    make_container_file(file);
    CryptoHeaderInfo header;
    ASSERT_EQ(CryptoContainerBackend().read_header(file, header), Error::Success);
    ASSERT_TRUE(link_folder(m_folder / L"elsewhere", m_folder / L"link"));
    const auto survives_next_start = [&](const std::wstring& path) {
        WorkJournal::keep({header.guid, CryptoObjectKind::Container, UnfinishedWork::Creating, 0, {}, path});
        ContainerService next(m_folder / L"tovex.ini");
        return std::filesystem::exists(file);
    };
    EXPECT_TRUE(survives_next_start(m_folder / L"link\\letters.ovk"));
    EXPECT_FALSE(survives_next_start(file));
    run_on_host("rm '" + host_path(m_folder.path()) + "/link'"); // which not every Windows can
}

TEST_F(KilledService, LeavesOpenContainersInTheHandsOfTheNextOne)
{
    for (const wchar_t* step : {L"opening", L"open", L"closing"}) {
        SCOPED_TRACE(std::string(step, step + wcslen(step)));
        make_container();
        kill_at(step);
        EXPECT_EQ(m_owner->ask(CPMContainerSetScriptsReq(0, L"", L"")), Error::Success);
        std::filesystem::remove(m_folder / L"script.txt");
        expect_container_with_its_file(CryptoObjectState_Opened);
    }
}

TEST_F(KilledService, LeavesADriveThatCanBeClosedAlsoWhenItNeverHeardTheDriversNumber)
{
    make_container();
    leave_open(m_path, 'V', false);

    m_service.emplace(m_folder / L"tovex.ini");
    m_owner.emplace(*m_service, L"owner");
    expect_container_with_its_file(CryptoObjectState_Opened);
}

// What is still to be written to the inner one would be lost.
TEST_F(KilledService, LeavesOpenContainersThatAreClosedFromTheInnermostOn)
{
    make_container();
    leave_open(m_path, 'V', true);
    make_container_file(L"V:\\inner.ovk");
    m_service.emplace(m_folder / L"tovex.ini");
    m_owner.emplace(*m_service, L"owner");
    CPMContainerAddReq addition;
    addition.path = L"V:\\inner.ovk";
    ASSERT_EQ(m_owner->ask<CPMContainerIdReply>(addition), Error::Success);
    leave_open(L"V:\\inner.ovk", 'W', true);
    ContainerService next(m_folder / L"tovex.ini");
    ContainerClient owner(next, L"owner");
    m_driver.answer(DriverRequest::Detach, DriverStatus::Busy); // of which the first one hears
    EXPECT_EQ(owner.complete(CPMContainerUnmountAllReq()), Error::Busy);
    EXPECT_EQ(m_driver.letters(), "W");
    EXPECT_EQ(owner.complete(CPMContainerUnmountAllReq()), Error::Success);
}

TEST_F(KilledService, LeavesTheOldOrTheNewPassword)
{
    make_container();
    kill_at(L"before write");
    expect_container_with_its_file(CryptoObjectState_Closed);
    kill_at(L"after write");
    expect_container_with_its_file(CryptoObjectState_Closed, L"new");
}

TEST_F(KilledService, LeavesAContainerWholeOrRemoved)
{
    make_container();
    kill_at(L"before delete");
    expect_container_with_its_file(CryptoObjectState_Closed);
    kill_at(L"after delete");
    EXPECT_TRUE(m_owner->list().empty());
    end_service();
    ContainerService later(m_folder / L"tovex.ini");
    EXPECT_TRUE(ContainerClient(later, L"owner").list().empty());
}

TEST_F(KilledService, LeavesNoRemovedContainerInAListThatCannotBeSavedAtOnce)
{
    make_container();
    ScopedHandle reader(CreateFileW((m_folder / L"tovex.ini").c_str(), GENERIC_READ, FILE_SHARE_READ, nullptr,
                                          OPEN_EXISTING, 0, nullptr));
    kill_at(L"after delete");
    end_service();
    reader.close();
    ContainerService later(m_folder / L"tovex.ini");
    EXPECT_TRUE(ContainerClient(later, L"owner").list().empty());
}

TEST_F(KilledService, LeavesAWholeList)
{
    make_container();
    for (int i = 0; i < 10; ++i) {
        kill_at(L"saving");
        ASSERT_EQ(m_owner->list().size(), 1u);
        const std::wstring script = m_owner->info(0).unmount_script;
        EXPECT_EQ(script, std::wstring(script.size(), L'x'));
        EXPECT_EQ(m_owner->ask(CPMContainerSetScriptsReq(0, L"", L"")), Error::Success); // no lock was left behind
        end_service();
    }
}
