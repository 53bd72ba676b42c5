#include "tests/support/NavigatorProcess.h"

#include "tests/support/StartProgram.h"

#include <algorithm>
#include <psapi.h>
#include <stdexcept>
#include <winternl.h>

namespace {

std::wstring title_of(HWND window)
{
    wchar_t title[512] = L"";
    GetWindowTextW(window, title, std::size(title));
    return title;
}

void send_key(WORD key, DWORD flags)
{
    INPUT input{};
    input.type = INPUT_KEYBOARD;
    input.ki.wVk = key;
    input.ki.dwFlags = flags;
    SendInput(1, &input, sizeof input);
}

// The call that asks for one process's answers 0 under Wine.
size_t count_handles(DWORD process_id)
{
    constexpr auto SystemHandleInformation = SYSTEM_INFORMATION_CLASS(16);
    struct Handle {
        ULONG owner;
        BYTE type, flags;
        USHORT value;
        void* object;
        ULONG access;
    };
    std::vector<Handle> answer(100000); // begins with the number of handles, which takes up 8 bytes
    ULONG size = 0;
    if (NtQuerySystemInformation(SystemHandleInformation, answer.data(), ULONG(answer.size() * sizeof(Handle)), &size) < 0)
        throw std::runtime_error("the system does not tell its handles");
    const auto* first = reinterpret_cast<const Handle*>(reinterpret_cast<const BYTE*>(answer.data()) + sizeof(void*));
    const ULONG count = *reinterpret_cast<const ULONG*>(answer.data());
    return std::count_if(first, first + count, [&](const Handle& handle) { return handle.owner == process_id; });
}

void press_key(WORD key)
{
    send_key(key, 0);
    send_key(key, KEYEVENTF_KEYUP);
}

}

NavigatorProcess::NavigatorProcess(const std::filesystem::path& program, const std::wstring& arguments)
{
    SECURITY_ATTRIBUTES inherited{sizeof inherited, nullptr, TRUE};
    HANDLE reading = nullptr, writing = nullptr;
    CreatePipe(&reading, &writing, &inherited, 0);
    SetHandleInformation(reading, HANDLE_FLAG_INHERIT, 0);
    m_output = ScopedHandle(reading);
    const ScopedHandle output_of_program(writing);

    const std::wstring command = L'"' + program.wstring() + L"\" " + arguments;
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    startup.dwFlags = STARTF_USESTDHANDLES;
    startup.hStdOutput = startup.hStdError = writing;
    PROCESS_INFORMATION process{};
    if (!start_program(command, TRUE, startup, process))
        throw std::runtime_error("the program does not start");
    CloseHandle(process.hThread);
    m_process = ScopedHandle(process.hProcess);
    m_id = process.dwProcessId;
}

NavigatorProcess::~NavigatorProcess()
{
    TerminateProcess(m_process.get(), 1);
    WaitForSingleObject(m_process.get(), patience_ms);
}

bool NavigatorProcess::is_running() const
{
    return WaitForSingleObject(m_process.get(), 0) == WAIT_TIMEOUT;
}

DWORD NavigatorProcess::exit_code() const
{
    WaitForSingleObject(m_process.get(), patience_ms);
    DWORD code = STILL_ACTIVE;
    GetExitCodeProcess(m_process.get(), &code);
    return code;
}

std::string NavigatorProcess::output() const
{
    std::string text;
    char part[256];
    DWORD size = 0;
    while (ReadFile(m_output.get(), part, sizeof part, &size, nullptr) && size != 0)
        text.append(part, size);
    return text;
}

NavigatorProcess::Costs NavigatorProcess::costs() const
{
    PROCESS_MEMORY_COUNTERS memory{};
    GetProcessMemoryInfo(m_process.get(), &memory, sizeof memory);
    return {memory.PagefileUsage, count_handles(m_id)};
}

std::vector<HWND> NavigatorProcess::windows() const
{
    struct Search {
        DWORD id;
        std::vector<HWND> found;
    } search{m_id, {}};
    const auto collect = [](HWND window, LPARAM parameter) -> BOOL {
        auto& search = *reinterpret_cast<Search*>(parameter);
        DWORD id = 0;
        GetWindowThreadProcessId(window, &id);
        if (id == search.id)
            search.found.push_back(window);
        return TRUE;
    };
    EnumWindows(collect, reinterpret_cast<LPARAM>(&search));
    return search.found;
}

HWND NavigatorProcess::main_window() const
{
    for (const HWND window : windows())
        if (title_of(window) == L"Morvelin Veltrona Pro - Navigator")
            return window;
    return nullptr;
}

bool NavigatorProcess::is_shown() const
{
    const HWND window = main_window();
    return window && IsWindowVisible(window) && !IsIconic(window);
}

bool NavigatorProcess::has_keyboard() const
{
    return GetForegroundWindow() == main_window();
}

std::vector<std::wstring> NavigatorProcess::titles() const
{
    std::vector<std::wstring> titles;
    for (const HWND window : windows())
        if (IsWindowVisible(window) && !title_of(window).empty())
            titles.push_back(title_of(window));
    return titles;
}

size_t NavigatorProcess::count(const std::wstring& title_part) const
{
    const std::vector<std::wstring> all = titles();
    return std::count_if(all.begin(), all.end(), [&](const std::wstring& title) { return title.find(title_part) != title.npos; });
}

void NavigatorProcess::press(std::initializer_list<WORD> keys) const
{
    for (const WORD key : keys)
        press_key(key);
}

void NavigatorProcess::press_with(WORD held, WORD key) const
{
    send_key(held, 0);
    press_key(key);
    send_key(held, KEYEVENTF_KEYUP);
}

void NavigatorProcess::close_window(const std::wstring& title_part) const
{
    for (const HWND window : windows())
        if (IsWindowVisible(window) && title_of(window).find(title_part) != std::wstring::npos)
            PostMessageW(window, WM_SYSCOMMAND, SC_CLOSE, 0);
}

bool NavigatorProcess::comes_true(const std::function<bool()>& condition, DWORD milliseconds)
{
    const ULONGLONG start = GetTickCount64();
    while (!condition()) {
        if (GetTickCount64() - start > milliseconds)
            return false;
        Sleep(10);
    }
    return true;
}
