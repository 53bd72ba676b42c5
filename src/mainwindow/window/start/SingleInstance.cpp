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

constexpr int window_patience = 30000; // milliseconds, as all of these
constexpr int window_interval = 50;
constexpr UINT answer_patience = 5000;

struct Instance {
    DWORD id = 0;
    ScopedHandle process; // empty for one that this user may not even ask for its age
    uint64_t started = 0; // such a one counts as the oldest
    bool is_gone = false; // since the list of processes was made

    bool is_older_than(const Instance& other) const { return std::pair(started, id) < std::pair(other.started, other.id); }
    bool has_ended() const { return is_gone || (process && WaitForSingleObject(process.get(), 0) == WAIT_OBJECT_0); }
};

Instance instance_of(DWORD process_id)
{
    // No more rights than these: the other one may run as administrator.
    Instance instance{process_id, ScopedHandle(OpenProcess(PROCESS_QUERY_LIMITED_INFORMATION | SYNCHRONIZE, FALSE, process_id))};
    instance.is_gone = !instance.process && GetLastError() == ERROR_INVALID_PARAMETER;
    FILETIME created, ended, kernel, user;
    if (instance.process && GetProcessTimes(instance.process.get(), &created, &ended, &kernel, &user))
        instance.started = uint64_t(created.dwHighDateTime) << 32 | created.dwLowDateTime;
    return instance;
}

// Of all copies in this session. Nothing when that is this one.
std::optional<Instance> find_oldest_instance()
{
    // Not from the command line, where the name may lack its end.
    const std::wstring name = QFileInfo(QCoreApplication::applicationFilePath()).fileName().toStdWString();
    const DWORD own_id = GetCurrentProcessId();
    DWORD session = 0;
    if (name.empty() || !ProcessIdToSessionId(own_id, &session))
        return std::nullopt;

    WTS_PROCESS_INFOW* list = nullptr;
    DWORD count = 0;
    if (!WTSEnumerateProcessesW(WTS_CURRENT_SERVER_HANDLE, 0, 1, &list, &count))
        return std::nullopt;
    const std::unique_ptr<void, decltype(&WTSFreeMemory)> owner(list, WTSFreeMemory);
    Instance oldest = instance_of(own_id);
    for (const WTS_PROCESS_INFOW& process : std::span(list, count)) {
        if (_wcsicmp(process.pProcessName, name.c_str()) != 0 || process.SessionId != session)
            continue;
        Instance other = instance_of(process.ProcessId);
        if (other.is_older_than(oldest) && !other.has_ended())
            oldest = std::move(other);
    }
    return oldest.id == own_id ? std::nullopt : std::optional(std::move(oldest));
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
HWND wait_for_window(const Instance& instance, const QString& title)
{
    WindowSearch search{instance.id, title.toStdWString()};
    QElapsedTimer clock;
    clock.start();
    while (EnumWindows(findInstanceWindowProc, reinterpret_cast<LPARAM>(&search)), !search.found) {
        if (clock.hasExpired(window_patience) || instance.has_ended())
            break;
        Sleep(window_interval);
    }
    return search.found;
}

}

bool activateRunningInstance(const QString& window_title)
{
    while (const std::optional<Instance> other = find_oldest_instance()) {
        if (const HWND window = wait_for_window(*other, window_title)) {
            // A message, as the other one may have more rights than this one.
            AllowSetForegroundWindow(other->id);
            SendMessageTimeoutW(window, ShowYourselfMessage, 0, 0, SMTO_NORMAL, answer_patience, nullptr);
            SetForegroundWindow(window);
            return true;
        }
        if (!other->has_ended())
            return false;
        // More copies may have waited for that one: the oldest of them stays now.
    }
    return false;
}
