// What users wait for at the main window's start, and what each of its dialogs leaves behind in memory.
#include "tests/support/NavigatorProcess.h"
#include "tests/support/WindowsService.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <stdexcept>
#include <vector>

namespace {

constexpr int starts = 11;
constexpr int openings = 30; // of each dialog, after as many to get warm
constexpr DWORD settling = 2000; // milliseconds, until the first objects are there and nobody takes the keyboard

struct Dialog {
    const char* name;
    const wchar_t* title;
    size_t windows; // with this title while it is open
    WORD menu;
    std::initializer_list<WORD> choice;
};

const Dialog dialogs[] = {
    {"settings", L"Settings", 1, 'O', {VK_RETURN}},
    {"log", L"Logs viewer", 1, 'F', {VK_UP, VK_UP, VK_RETURN}},
    {"about box", L"Navigator", 2, 'H', {VK_UP, VK_RETURN}}, // with the main window's title
};

void wait_until_usable(const NavigatorProcess& navigator)
{
    NavigatorProcess::comes_true([&] { return navigator.is_shown(); });
    SendMessageW(navigator.main_window(), WM_NULL, 0, 0);
}

void measure_starts(const std::filesystem::path& program)
{
    using Clock = std::chrono::steady_clock;
    std::vector<std::chrono::duration<double, std::milli>> times;
    for (int run = 0; run < starts; ++run) {
        const Clock::time_point begin = Clock::now();
        const NavigatorProcess navigator(program);
        wait_until_usable(navigator);
        times.push_back(Clock::now() - begin);
        navigator.close_window(L"Navigator");
        navigator.exit_code();
    }
    std::printf("start to a usable window: %.0f ms the first time", times.front().count());
    std::sort(times.begin(), times.end());
    std::printf(", then median %.0f ms, fastest %.0f ms, slowest %.0f ms\n", times[times.size() / 2].count(),
                times.front().count(), times[times.size() - 2].count());
}

// On a busy computer Wine loses keys now and then.
void open(const NavigatorProcess& navigator, const Dialog& dialog)
{
    const HWND main_window = navigator.main_window();
    for (int tries = 0; tries < 5; ++tries) {
        NavigatorProcess::comes_true([&] { return SetForegroundWindow(main_window) && navigator.has_keyboard(); }, 5000);
        navigator.press({VK_ESCAPE, VK_ESCAPE}); // the menu of the try before
        navigator.press_with(VK_MENU, dialog.menu);
        navigator.press(dialog.choice);
        if (NavigatorProcess::comes_true([&] { return navigator.count(dialog.title) == dialog.windows && GetForegroundWindow() != main_window; }, 5000))
            return;
    }
    throw std::runtime_error(std::string(dialog.name) + " does not open");
}

void open_and_close(const NavigatorProcess& navigator, const Dialog& dialog)
{
    open(navigator, dialog);
    const HWND window = GetForegroundWindow();
    PostMessageW(window, WM_SYSCOMMAND, SC_CLOSE, 0);
    NavigatorProcess::comes_true([&] { return !IsWindow(window); });
}

void measure_dialogs(const std::filesystem::path& program)
{
    const NavigatorProcess navigator(program);
    wait_until_usable(navigator);
    Sleep(settling);
    for (const Dialog& dialog : dialogs) {
        NavigatorProcess::Costs costs[3];
        for (NavigatorProcess::Costs& now : costs) {
            now = navigator.costs();
            for (int i = 0; i < openings && &now != &costs[2]; ++i)
                open_and_close(navigator, dialog);
        }
        std::printf("%s: %.1f KB for each opening, %.1f KB for each of the first %d; handles %zu -> %zu\n", dialog.name,
                    (double(costs[2].memory) - double(costs[1].memory)) / 1024 / openings,
                    (double(costs[1].memory) - double(costs[0].memory)) / 1024 / openings, openings, costs[1].handles,
                    costs[2].handles);
        std::fflush(stdout);
    }
}

}

int main()
{
    const std::filesystem::path folder = WindowsService::folder_of_tests() / "started";
    const WindowsService service(L"tovex", folder / "tovex.exe");
    if (service.run(L"-install") != 0 || service.status_when(SERVICE_RUNNING).dwCurrentState != SERVICE_RUNNING)
        return 1;
    measure_starts(folder / "navigator.exe");
    measure_dialogs(folder / "navigator.exe");
}
