#include "protocol/messages/ContainerMessages.h"
#include "protocol/messages/DiskMessages.h"
#include "protocol/messages/ObjectInfoMessages.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "standins/client/ServiceClient.h"
#include "standins/disks/ImageDisks.h"
#include "tests/support/ExplorerHost.h"
#include "tests/support/NavigatorProcess.h"
#include "tests/support/TemporaryFolder.h"
#include "tests/support/WindowsService.h"

#include <fstream>
#include <gtest/gtest.h>
#include <tlhelp32.h>

namespace {

bool comes_true(const std::function<bool()>& condition) { return NavigatorProcess::comes_true(condition); }

// The window on the screen with this in its title; null when there is none.
HWND window(const std::wstring& title_part)
{
    struct Search {
        const std::wstring& title_part;
        HWND found;
    } search{title_part, nullptr};
    EnumWindows(
        [](HWND window, LPARAM parameter) -> BOOL {
            auto& search = *reinterpret_cast<Search*>(parameter);
            wchar_t title[512] = L"";
            GetWindowTextW(window, title, std::size(title));
            if (IsWindowVisible(window) && std::wstring(title).find(search.title_part) != std::wstring::npos)
                search.found = window;
            return !search.found;
        },
        reinterpret_cast<LPARAM>(&search));
    return search.found;
}

// Types into the window as soon as it has the keyboard, until it goes.
void answer(const std::wstring& title_part, std::initializer_list<WORD> keys)
{
    ASSERT_TRUE(comes_true([&] { return window(title_part); })) << "no window comes";
    const HWND asked = window(title_part);
    ASSERT_TRUE(comes_true([&] { return SetForegroundWindow(asked) && GetForegroundWindow() == asked; }));
    Sleep(200); // its widgets learn of it a little later
    for (const WORD key : keys) {
        for (const DWORD flags : {DWORD(0), DWORD(KEYEVENTF_KEYUP)}) {
            INPUT input{};
            input.type = INPUT_KEYBOARD;
            input.ki.wVk = key;
            input.ki.dwFlags = flags;
            SendInput(1, &input, sizeof input);
        }
    }
    EXPECT_TRUE(comes_true([&] { return !IsWindow(asked) || !IsWindowVisible(asked); })) << "the window does not close";
}

size_t count_programs(const std::wstring& file_name)
{
    const ScopedHandle snapshot(CreateToolhelp32Snapshot(TH32CS_SNAPPROCESS, 0));
    PROCESSENTRY32W process{};
    process.dwSize = sizeof process;
    size_t count = 0;
    for (BOOL found = Process32FirstW(snapshot.get(), &process); found; found = Process32NextW(snapshot.get(), &process))
        count += process.szExeFile == file_name;
    return count;
}

constexpr std::initializer_list<WORD> password{'1', '2', '3', '4', '5', '6', '7', '8', VK_RETURN};

class ExplorerProgram : public testing::Test {
protected:
    ExplorerProgram()
    {
        for (const wchar_t* file : {L"fmifs.dll", L"netapi32.dll", L"wtsapi32.dll", L"mountcli.exe"})
            put_beside_programs(file, file);
        put_beside_programs(L"mountcli.exe", L"explorer.exe");
        std::filesystem::remove(folder / "explorer.txt");
        EXPECT_EQ(service.run(L"-install"), 0u);
        EXPECT_EQ(service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
        register_menu(L"");
        CoInitialize(nullptr);
    }
    ~ExplorerProgram() override
    {
        CoUninitialize();
        register_menu(L"/u ");
    }

    void put_beside_programs(const wchar_t* from, const wchar_t* to) const
    {
        CopyFileW((WindowsService::folder_of_tests() / from).c_str(), (folder / to).c_str(), FALSE);
    }
    void register_menu(const std::wstring& option) const
    {
        const std::wstring arguments = option + L"/s \"" + (folder / "ctxmenu.dll").wstring() + L'"';
        EXPECT_EQ(NavigatorProcess(L"C:\\windows\\system32\\regsvr32.exe", arguments).exit_code(), 0u);
    }

    static ComPointer<IShellExtInit> registered_extension()
    {
        CLSID id;
        CLSIDFromString(L"{F6939733-95E1-48CA-9C58-60247F3C2EB1}", &id);
        void* extension = nullptr;
        EXPECT_EQ(CoCreateInstance(id, nullptr, CLSCTX_INPROC_SERVER, IID_IShellExtInit, &extension), S_OK);
        return ComPointer<IShellExtInit>(static_cast<IShellExtInit*>(extension));
    }
    static ExplorerMenu menu(const std::vector<std::wstring>& paths) { return {registered_extension(), paths}; }

    const std::filesystem::path folder = WindowsService::folder_of_tests() / "Veltrona Pro";
    const WindowsService service{L"tovex", folder / "tovex.exe"};
    const TemporaryFolder files;
};

}

// More than a command line can hold, from many folders, as a search finds them.
TEST_F(ExplorerProgram, WipesExactlyWhatIsSelected)
{
    ASSERT_TRUE(service.stop()) << "a wipe does not need it";
    std::vector<std::wstring> selected, others;
    const auto make = [](const std::filesystem::path& path, const char* content = "") { // most are empty, which saves time
        std::ofstream(path) << content;
        return path.wstring();
    };
    for (int i = 0; i < 50; ++i) {
        const std::filesystem::path part = files / (L"Größe 'и' " + std::to_wstring(i));
        std::filesystem::create_directories(part / L"Папка");
        make(part / L"Папка" / L"внутри", "content");
        selected.push_back((part / L"Папка").wstring());
        for (int j = 0; j < 30; ++j)
            selected.push_back(make(part / (L"письмо " + std::to_wstring(j))));
        others.push_back(make(part / L"письмо"));
        others.push_back(make(part / L"письмо 1 (2)"));
    }
    EXPECT_EQ(ExplorerMenu(registered_extension(), found_files(selected)).choose(L"Wipe out..."), S_OK);
    answer(L"Question", {VK_LEFT, VK_RETURN});
    answer(L"Information", {VK_RETURN});
    for (const std::wstring& path : selected)
        EXPECT_FALSE(std::filesystem::exists(path)) << path;
    for (const std::wstring& path : others)
        EXPECT_TRUE(std::filesystem::exists(path)) << path;
}

TEST_F(ExplorerProgram, OpensAndClosesAContainer)
{
    const DiskDriverStandIn driver;
    const std::wstring container = files / L"мой schlüssel.ovk";
    {
        CPMContainerCreateReq request;
        request.path = container;
        request.algorithm_id = 1;
        request.data_size = 16 << 20;
        request.letter = 'V';
        request.password = L"12345678";
        request.auto_mount = true;
        ServiceClient client;
        client.ask<CPMContainerIdReply>(request);
        client.wait_for_task();
    }
    EXPECT_EQ(menu({container}).choose(L"Open container..."), S_OK);
    answer(L"Open cryptocontainer", password);
    EXPECT_TRUE(comes_true([&] { return std::filesystem::exists(folder / "explorer.txt"); })) << "the drive is not shown";
    ASSERT_EQ(driver.letters(), "V");
    EXPECT_EQ(menu({L"V:\\"}).choose(L"Close disk"), S_OK);
    EXPECT_TRUE(comes_true([&] { return driver.letters().empty(); }));

    EXPECT_TRUE(comes_true([&] { return count_programs(L"objshell.exe") == 0; })) << "all is done, but it stays";
    ASSERT_TRUE(service.stop());
    ASSERT_TRUE(service.start()); // which takes it for a logon
    answer(L"Open cryptocontainer", password);
    EXPECT_TRUE(comes_true([&] { return driver.letters() == "V"; }));
    EXPECT_TRUE(comes_true([&] { return count_programs(L"objshell.exe") == 0; })) << "everything is open, but it stays";
}

TEST_F(ExplorerProgram, AsksForThePasswordOfAStickThatIsPluggedIn)
{
    const DiskDriverStandIn driver;
    ImageDisks disks;
    const std::filesystem::path image = files / L"stick";
    std::ofstream(image).put(0);
    std::filesystem::resize_file(image, 16 << 20);
    const ImageVolumeName stick = disks.show(image.wstring(), 'K', true);
    CPMDiskCreateReq request;
    request.kind = 3;
    request.algorithm_id = 1;
    request.device_name = stick.device;
    request.letter = 'K';
    request.password = L"12345678";
    uint32_t id = 0;
    {
        ServiceClient client;
        id = client.ask<CPMDiskIdReply>(request).object_id;
        client.wait_for_task();
    }
    const NavigatorProcess companion(folder / "objshell.exe", L"-i" + std::to_wstring(id)); // as the service starts it
    answer(L"Open cryptodisk", password);
    EXPECT_EQ(companion.exit_code(), 0u);
    EXPECT_EQ(driver.letters(), "K");
}
