#include "ctxmenu/Launch.h"

#include "common/settings/ProductInfo.h"
#include "common/text/TextFormat.h"
#include "common/threads/ScopedHandle.h"
#include "ctxmenu/MenuText.h"

#include <memory>
#include <windows.h>

namespace {

constexpr size_t LongestCommandLine = 32766;

constexpr MenuText FailureTitle{L"%ls %ls: startup error", L"%ls %ls: ошибка запуска", L"%ls %ls: Fehler beim Start"};
constexpr MenuText FailureText{
    L"Application startup error.\nError code: %d.\nContact your system administrator.",
    L"Ошибка запуска приложения.\nКод ошибки: %d.\nВ случае повторного возникновения ошибки\nобратитесь к системному "
    L"администратору.",
    L"Das Programm konnte nicht gestartet werden.\nFehlercode: %d.\nWenden Sie sich an Ihren Systemadministrator."};

void show_failure(DWORD error)
{
    const ProductInfo& product = get_product_info();
    const std::wstring title =
        format_wstring(FailureTitle.text(), product.maker_name.c_str(), product.product_name.c_str());
    MessageBoxW(nullptr, format_wstring(FailureText.text(), int(error)).c_str(), title.c_str(), MB_ICONERROR);
}

std::wstring command_line(const std::wstring& program, const std::wstring& options, const Paths& paths)
{
    std::wstring line = quoted(program) + L' ' + options + L' ';
    for (const std::wstring& path : paths)
        line += L' ' + quoted(path);
    return line;
}

// Lets a program have one handle of this process and none of the others.
class OneHandle {
public:
    explicit OneHandle(HANDLE handle) : m_handle(handle)
    {
        SIZE_T size = 0;
        InitializeProcThreadAttributeList(nullptr, 1, 0, &size);
        m_memory = std::make_unique<char[]>(size);
        m_is_ready = InitializeProcThreadAttributeList(list(), 1, 0, &size);
        if (m_is_ready)
            UpdateProcThreadAttribute(list(), 0, PROC_THREAD_ATTRIBUTE_HANDLE_LIST, &m_handle, sizeof m_handle, nullptr, nullptr);
    }
    ~OneHandle()
    {
        if (m_is_ready)
            DeleteProcThreadAttributeList(list());
    }
    OneHandle(const OneHandle&) = delete;
    OneHandle& operator=(const OneHandle&) = delete;

    LPPROC_THREAD_ATTRIBUTE_LIST list() const { return reinterpret_cast<LPPROC_THREAD_ATTRIBUTE_LIST>(m_memory.get()); }

private:
    HANDLE m_handle;
    std::unique_ptr<char[]> m_memory;
    bool m_is_ready = false;
};

// The system's error code.
DWORD start(std::wstring line, DWORD flags, STARTUPINFOW& startup)
{
    if (line.size() > LongestCommandLine)
        return ERROR_FILENAME_EXCED_RANGE;
    PROCESS_INFORMATION process{};
    if (!CreateProcessW(nullptr, line.data(), nullptr, nullptr, startup.hStdInput != nullptr, flags, nullptr, nullptr,
                        &startup, &process))
        return GetLastError();
    CloseHandle(process.hThread);
    CloseHandle(process.hProcess);
    return ERROR_SUCCESS;
}

DWORD start(const std::wstring& line)
{
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    return start(line, 0, startup);
}

DWORD start_with_input(const std::wstring& line, const std::wstring& input)
{
    const auto size = DWORD(input.size() * sizeof(wchar_t));
    HANDLE ends[2];
    // It holds everything at once, so that Explorer does not wait for the program to read.
    if (!CreatePipe(&ends[0], &ends[1], nullptr, size))
        return GetLastError();
    const ScopedHandle reading(ends[0]), writing(ends[1]);
    SetHandleInformation(reading.get(), HANDLE_FLAG_INHERIT, HANDLE_FLAG_INHERIT);

    const OneHandle inherited(reading.get());
    STARTUPINFOEXW startup{};
    startup.StartupInfo.cb = sizeof startup;
    startup.StartupInfo.dwFlags = STARTF_USESTDHANDLES;
    startup.StartupInfo.hStdInput = reading.get();
    startup.lpAttributeList = inherited.list();
    const DWORD error = start(line, EXTENDED_STARTUPINFO_PRESENT, startup.StartupInfo);
    DWORD written;
    if (error == ERROR_SUCCESS && !WriteFile(writing.get(), input.data(), size, &written, nullptr))
        return GetLastError();
    return error;
}

}

// A backslash before a quotation mark would take its meaning away.
std::wstring quoted(const std::wstring& path)
{
    const size_t end = path.find_last_not_of(L'\\') + 1;
    return L'"' + path + std::wstring(path.size() - end, L'\\') + L'"';
}

void launch(const std::wstring& command_line)
{
    if (const DWORD error = start(command_line); error != ERROR_SUCCESS)
        show_failure(error);
}

void launch_with_selection(const std::wstring& program, const std::wstring& options, const Paths& paths)
{
    if (!paths.empty())
        launch(command_line(program, options, paths));
}

void launch_with_any_number(const std::wstring& program, const std::wstring& options, const Paths& paths)
{
    if (command_line(program, options, paths).size() <= LongestCommandLine)
        return launch_with_selection(program, options, paths);
    std::wstring list;
    for (const std::wstring& path : paths)
        list.append(path).push_back(L'\0');
    if (const DWORD error = start_with_input(quoted(program) + L' ' + options + L" -", list); error != ERROR_SUCCESS)
        show_failure(error);
}
