#include "mainwindow/window/start/SingleInstance.h"

#include "common/threads/ScopedHandle.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QFileInfo>
#include <memory>
#include <optional>
#include <span>

#include <wtsapi32.h>

namespace {

constexpr int window_patience = 10000; // milliseconds, as all of these
constexpr int window_interval = 50;
constexpr UINT answer_patience = 5000;

std::optional<uint64_t> getProcessCreationTime(DWORD process_id)
{
    const std::unique_ptr<void, decltype(&CloseHandle)> process(OpenProcess(PROCESS_QUERY_INFORMATION, FALSE, process_id),
                                                                CloseHandle);
    FILETIME created, ended, kernel, user;
    if (!process || !GetProcessTimes(process.get(), &created, &ended, &kernel, &user))
        return std::nullopt;
    return uint64_t(created.dwHighDateTime) << 32 | created.dwLowDateTime;
}

// 0 for none. Of several the one that started first: all others hand over to it.
DWORD find_other_instance()
{
    // Not from the command line, where the name may lack its end.
    const std::wstring name = QFileInfo(QCoreApplication::applicationFilePath()).fileName().toStdWString();
    DWORD session = 0;
    if (name.empty() || !ProcessIdToSessionId(GetCurrentProcessId(), &session))
        return 0;

    WTS_PROCESS_INFOW* list = nullptr;
    DWORD count = 0;
    if (!WTSEnumerateProcessesW(WTS_CURRENT_SERVER_HANDLE, 0, 1, &list, &count))
        return 0;
    const std::unique_ptr<void, decltype(&WTSFreeMemory)> owner(list, WTSFreeMemory);
    DWORD first = 0;
    uint64_t first_time = UINT64_MAX;
    for (const WTS_PROCESS_INFOW& process : std::span(list, count)) {
        if (_wcsicmp(process.pProcessName, name.c_str()) != 0 || process.ProcessId == GetCurrentProcessId() || process.SessionId != session)
            continue;
        const uint64_t time = getProcessCreationTime(process.ProcessId).value_or(UINT64_MAX - 1);
        if (time < first_time) {
            first = process.ProcessId;
            first_time = time;
        }
    }
    return first;
}

struct WindowSearch {
    DWORD process_id;
    std::wstring title;
    HWND found = nullptr;
};

BOOL CALLBACK findInstanceWindowProc(HWND window, LPARAM parameter)
{
    auto& search = *reinterpret_cast<WindowSearch*>(parameter);
    DWORD process_id = 0;
    GetWindowThreadProcessId(window, &process_id);
    wchar_t title[512] = L"";
    if (process_id != search.process_id || GetWindowTextW(window, title, std::size(title)) == 0 || title != search.title)
        return TRUE;
    search.found = window;
    return FALSE;
}

// Null when there is none in time, or the other copy ends.
HWND wait_for_window(DWORD process_id, const QString& title)
{
    const ScopedHandle process(OpenProcess(SYNCHRONIZE, FALSE, process_id));
    WindowSearch search{process_id, title.toStdWString()};
    QElapsedTimer clock;
    clock.start();
    while (EnumWindows(findInstanceWindowProc, reinterpret_cast<LPARAM>(&search)), !search.found) {
        if (clock.hasExpired(window_patience) || WaitForSingleObject(process.get(), 0) == WAIT_OBJECT_0)
            break;
        Sleep(window_interval);
    }
    return search.found;
}

}

bool activateRunningInstance(const QString& window_title)
{
    const DWORD other = find_other_instance();
    if (!other)
        return false;
    const auto own_time = getProcessCreationTime(GetCurrentProcessId()), other_time = getProcessCreationTime(other);
    if (own_time && other_time && *own_time < *other_time)
        return false; // the younger one will hand over to this one

    const HWND window = wait_for_window(other, window_title);
    if (!window)
        return false;
    // A message, as the other one may have more rights than this one.
    AllowSetForegroundWindow(other);
    SendMessageTimeoutW(window, ShowYourselfMessage, 0, 0, SMTO_NORMAL, answer_patience, nullptr);
    SetForegroundWindow(window);
    return true;
}
