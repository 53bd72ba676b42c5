#include "common/settings/ConfigIni.h"
#include "gui/network/ProxySettings.h"
#include "standins/brask/DiskDriverStandIn.h"
#include "tests/support/NavigatorProcess.h"
#include "tests/support/WindowsService.h"

#include <QSettings>
#include <QTcpServer>
#include <gtest/gtest.h>

#include <algorithm>
#include <fstream>
#include <iterator>

namespace {

class NavigatorProgram : public testing::Test {
protected:
    NavigatorProgram()
    {
        std::wstring path;
        product_data_path(FolderKind::UserAppData, L"navigator.ini", path);
        settings = path;
        std::filesystem::remove(settings);
        std::filesystem::remove(calls);
        for (const char* file : {"wtsapi32.dll", "plugins/object_plugin.dll"})
            CopyFileW((WindowsService::folder_of_tests() / file).c_str(), (folder / file).c_str(), TRUE);
        SetEnvironmentVariableW(L"PLUGIN_CALLS", calls.c_str());
    }

    void install_service()
    {
        service.run(L"-install");
        ASSERT_EQ(service.status_when(SERVICE_RUNNING).dwCurrentState, DWORD(SERVICE_RUNNING));
    }

    // How often the program has asked the plug-in to refresh its objects, which it does while it has the service.
    size_t refreshes() const
    {
        std::ifstream file(calls);
        return std::count(std::istream_iterator<std::string>(file), {}, "update");
    }
    bool is_connected() const
    {
        const size_t before = refreshes();
        return comes_true([&] { return refreshes() > before; });
    }

    static std::wstring copied_text()
    {
        if (!OpenClipboard(nullptr))
            return {};
        const HANDLE data = GetClipboardData(CF_UNICODETEXT);
        const auto* text = data ? static_cast<const wchar_t*>(GlobalLock(data)) : nullptr;
        const std::wstring copied = text ? text : L"";
        CloseClipboard();
        return copied;
    }

    static void choose(const NavigatorProcess& navigator, WORD menu, std::initializer_list<WORD> keys)
    {
        ASSERT_TRUE(comes_true([&] { return SetForegroundWindow(navigator.main_window()) && navigator.has_keyboard(); }));
        navigator.press_with(VK_MENU, menu);
        navigator.press(keys);
    }

    static bool comes_true(const std::function<bool()>& condition) { return NavigatorProcess::comes_true(condition); }

    const std::filesystem::path folder = WindowsService::folder_of_tests() / "Veltrona Pro";
    const std::filesystem::path program = folder / "navigator.exe";
    const WindowsService service{L"tovex", folder / "tovex.exe"};
    const std::filesystem::path calls = std::filesystem::temp_directory_path() / "calls.txt";
    std::filesystem::path settings;
};

}

TEST_F(NavigatorProgram, TellsItsOptionsAndNothingElse)
{
    for (const wchar_t* arguments : {L"-h", L"-m -h"}) {
        const NavigatorProcess run(program, arguments);
        EXPECT_EQ(run.output(), "Navigator utility.\n\nCommand line arguments:\n  navigator.exe [options]\nOptions:\n"
                                "  -m - run minimized to tray.\n  -h - print this help.\n");
        EXPECT_EQ(run.exit_code(), 0u);
        EXPECT_FALSE(std::filesystem::exists(settings)) << "nothing may be decided for the next start";
    }
}

TEST_F(NavigatorProgram, ComesForwardWhenItIsStartedAgain)
{
    install_service();
    const NavigatorProcess first(program);
    ASSERT_TRUE(comes_true([&] { return first.is_shown(); }));
    EXPECT_TRUE(is_connected());
    ShowWindow(first.main_window(), SW_MINIMIZE);
    ASSERT_TRUE(comes_true([&] { return !first.is_shown(); }));
    EXPECT_EQ(NavigatorProcess(program).exit_code(), 0u);
    EXPECT_TRUE(comes_true([&] { return first.is_shown(); }));

    first.close_window(L"Navigator");
    {
        const NavigatorProcess early(program);
        EXPECT_TRUE(comes_true([&] { return early.is_shown(); })) << "it has handed over to one that was ending";
    }
    EXPECT_EQ(first.exit_code(), 0u);

    const size_t before = refreshes();
    const ULONGLONG start = GetTickCount64();
    const NavigatorProcess next(program);
    EXPECT_TRUE(comes_true([&] { return next.is_shown() && refreshes() > before; }));
    printf("the window is there, with its objects, after %llu ms\n", GetTickCount64() - start);
}

// Impatient users click again. The next round begins while the last window is still closing.
TEST_F(NavigatorProgram, StaysAloneWhenItIsStartedThreeTimesAtOnce)
{
    install_service();
    std::unique_ptr<NavigatorProcess> copies[3], ending;
    for (int round = 0; round < 6; ++round) {
        SCOPED_TRACE(round);
        for (auto& copy : copies)
            copy = std::make_unique<NavigatorProcess>(program);
        const auto is_running = [](const auto& copy) { return copy->is_running(); };
        EXPECT_TRUE(comes_true([&] { return copies[0]->is_shown() && std::ranges::count_if(copies, is_running) == 1; }));
        ending = std::move(copies[0]);
        ending->close_window(L"Navigator");
        EXPECT_TRUE(comes_true([&] { return !ending->is_shown(); }));
    }
}

TEST_F(NavigatorProgram, IsFoundWhenItsNameIsTypedWithoutItsEnd)
{
    install_service();
    const NavigatorProcess first(program);
    ASSERT_TRUE(comes_true([&] { return first.is_shown(); }));
    const std::filesystem::path before = std::filesystem::current_path();
    std::filesystem::current_path(folder);
    const NavigatorProcess second(L"navigator");
    std::filesystem::current_path(before);
    EXPECT_EQ(second.exit_code(), 0u);
    EXPECT_TRUE(first.is_running());
}

TEST_F(NavigatorProgram, HasItsNormalSizeAgainAfterItWasClosedMaximized)
{
    install_service();
    RECT normal{}, maximized{}, next_normal{};
    {
        const NavigatorProcess navigator(program);
        ASSERT_TRUE(comes_true([&] { return navigator.is_shown() && is_connected(); }));
        SetWindowPos(navigator.main_window(), nullptr, 150, 140, 610, 540, SWP_NOZORDER);
        GetWindowRect(navigator.main_window(), &normal);
        ShowWindow(navigator.main_window(), SW_MAXIMIZE);
        ASSERT_TRUE(comes_true([&] { return GetWindowRect(navigator.main_window(), &maximized) && maximized.right > 1000; }));
        Sleep(500); // until the program knows
        navigator.close_window(L"Navigator");
        EXPECT_EQ(navigator.exit_code(), 0u);
    }
    const NavigatorProcess next(program);
    ASSERT_TRUE(comes_true([&] { return next.is_shown(); }));
    GetWindowRect(next.main_window(), &next_normal);
    EXPECT_TRUE(EqualRect(&next_normal, &normal)) << next_normal.left << ' ' << next_normal.top << ' ' << next_normal.right
                                                  << ' ' << next_normal.bottom;
}

TEST_F(NavigatorProgram, LeavesWhatWasCopied)
{
    const DiskDriverStandIn driver;
    install_service();
    const NavigatorProcess navigator(program);
    ASSERT_TRUE(comes_true([&] { return navigator.is_shown() && refreshes() > 0; }));
    choose(navigator, 'F', {VK_RIGHT, VK_DOWN, VK_RETURN});
    ASSERT_TRUE(comes_true([&] { return navigator.count(L"Cryptocontainer Wizard") == 1; }));
    Sleep(500); // until its first field has the keyboard
    navigator.press({'P', 'L', 'A', 'N'});
    navigator.press_with(VK_CONTROL, 'A');
    ASSERT_TRUE(comes_true([] { return OpenClipboard(nullptr) && EmptyClipboard() && CloseClipboard(); }));
    navigator.press_with(VK_CONTROL, 'C');
    // Whoever reads the text now makes the program hand it over, which it has to do by itself.
    ASSERT_TRUE(comes_true([] { return IsClipboardFormatAvailable(CF_UNICODETEXT) != FALSE; }));
    navigator.close_window(L"Cryptocontainer Wizard");
    ASSERT_TRUE(comes_true([&] { return navigator.count(L"Cryptocontainer Wizard") == 0; }));
    navigator.close_window(L"Navigator");
    EXPECT_EQ(navigator.exit_code(), 0u);

    EXPECT_EQ(copied_text(), L"plan");
}

TEST_F(NavigatorProgram, LooksForANewerVersionWithoutHoldingAnythingUp)
{
    std::wstring path;
    product_data_path(FolderKind::CommonAppData, L"config.ini", path);
    QSettings(QString::fromStdWString(path), QSettings::IniFormat)
        .setValue(QStringLiteral("update/publisher"), QStringLiteral("Alpha"));
    QTcpServer silent;
    silent.listen(QHostAddress::LocalHost);
    writeProxySettings({QNetworkProxy::HttpCachingProxy, QStringLiteral("127.0.0.1"), silent.serverPort()});

    install_service();
    const NavigatorProcess navigator(program);
    ASSERT_TRUE(silent.waitForNewConnection(NavigatorProcess::patience_ms));
    EXPECT_TRUE(navigator.is_shown());
    EXPECT_TRUE(is_connected());
    navigator.close_window(L"Navigator");
    EXPECT_EQ(navigator.exit_code(), 0u);
    std::filesystem::remove(path);
}

TEST_F(NavigatorProgram, WaitsInTheTrayUntilItIsWanted)
{
    install_service();
    const NavigatorProcess hidden(program, L"-x -m");
    ASSERT_TRUE(is_connected());
    Sleep(500);
    EXPECT_FALSE(hidden.is_shown());
    EXPECT_EQ(NavigatorProcess(program).exit_code(), 0u);
    EXPECT_TRUE(comes_true([&] { return hidden.is_shown(); }));
    hidden.close_window(L"Navigator");
    EXPECT_TRUE(comes_true([&] { return !hidden.is_shown(); }));
    EXPECT_TRUE(hidden.is_running());

    DWORD_PTR agrees = 0;
    SendMessageTimeoutW(hidden.main_window(), WM_QUERYENDSESSION, 0, ENDSESSION_LOGOFF, SMTO_NORMAL, 10000, &agrees);
    EXPECT_EQ(agrees, 1u) << "Windows could not log off";
    PostMessageW(hidden.main_window(), WM_ENDSESSION, TRUE, ENDSESSION_LOGOFF);
    EXPECT_EQ(hidden.exit_code(), 0u);

    const NavigatorProcess next(program, L"-m");
    EXPECT_TRUE(is_connected()) << "the service has lost its place";
}

// Every round ends the service, politely or not, with another window open, and starts it again.
// The variable ROUNDS asks for more than twenty of them.
TEST_F(NavigatorProgram, HoldsOutWhateverBecomesOfTheService)
{
    const struct {
        WORD menu;
        std::initializer_list<WORD> choice;
        const wchar_t* title;
        size_t count; // of the windows with this title
    } windows[] = {
        {'O', {VK_RETURN}, L"Settings", 1},
        {'F', {VK_UP, VK_UP, VK_RETURN}, L"Logs viewer", 1},
        {'F', {VK_RIGHT, VK_DOWN, VK_RETURN}, L"Cryptocontainer Wizard", 1},
        {'H', {VK_UP, VK_RETURN}, L"Navigator", 2}, // the about box has the main window's title
    };
    const int rounds = std::max(qEnvironmentVariableIntValue("ROUNDS"), 20);

    const DiskDriverStandIn driver;
    install_service();
    const NavigatorProcess navigator(program);
    ASSERT_TRUE(comes_true([&] { return navigator.is_shown() && refreshes() > 0; }));
    NavigatorProcess::Costs before;
    std::vector<ULONGLONG> times;
    for (int round = 0; round < rounds; ++round) {
        SCOPED_TRACE(round);
        if (round == rounds / 2)
            before = navigator.costs(); // everything has been shown, more than once
        const auto& window = windows[round % std::size(windows)];
        choose(navigator, window.menu, window.choice);
        ASSERT_TRUE(comes_true([&] { return navigator.count(window.title) == window.count; })) << "no window opens";

        ASSERT_TRUE(round / std::size(windows) % 2 ? service.stop() : service.kill());
        ASSERT_TRUE(comes_true([&] { return navigator.count(L"Error") == 1; })) << "the user hears nothing of it";
        ASSERT_TRUE(service.start());
        EXPECT_EQ(navigator.titles().size(), 2u) << "the main window and one message";
        const size_t refreshed = refreshes();
        const ULONGLONG start = GetTickCount64();
        navigator.press({VK_RETURN});
        ASSERT_TRUE(comes_true([&] { return refreshes() > refreshed; }));
        times.push_back(GetTickCount64() - start);
    }
    const NavigatorProcess::Costs after = navigator.costs();
    std::sort(times.begin(), times.end());
    printf("%d times connected again after %llu ms, at worst %llu ms; memory %zu -> %zu KB, handles %zu -> %zu\n", rounds,
           times[times.size() / 2], times.back(), before.memory / 1024, after.memory / 1024, before.handles, after.handles);
    EXPECT_LT(after.handles, before.handles + 10);
    EXPECT_LT(after.memory, before.memory + (10 << 20)) << "more than the pictures that Qt keeps";
}

// The service goes while the program connects, asks or refreshes, which takes it a while.
TEST_F(NavigatorProgram, FindsAServiceThatNeverStaysForLong)
{
    const NavigatorProcess navigator(program);
    ASSERT_TRUE(comes_true([&] { return navigator.count(L"Error") == 1; })) << "there is no service yet";
    navigator.press({VK_RETURN});
    install_service();
    ASSERT_TRUE(is_connected());
    for (int round = 0; round < 20; ++round) {
        SCOPED_TRACE(round);
        ASSERT_TRUE(service.kill());
        EXPECT_LE(navigator.count(L"Error"), 1u) << "messages pile up";
        if (navigator.count(L"Error") != 0)
            navigator.press({VK_RETURN});
        ASSERT_TRUE(service.start());
        Sleep(round * 97 % 1200);
    }
    const size_t before = refreshes(); // the program may not even have noticed the last loss yet
    EXPECT_TRUE(comes_true([&] {
        if (navigator.count(L"Error") != 0)
            navigator.press({VK_RETURN});
        return refreshes() > before && navigator.titles().size() == 1;
    }));
}
