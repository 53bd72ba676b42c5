#include "common/users/UserProcess.h"

#include "common/paths/Folders.h"
#include "common/users/TerminalSession.h"

#include <windows.h>
#include <dbt.h>

std::string current_user_name()
{
    char name[257];
    DWORD size = sizeof name;
    return GetUserNameA(name, &size) ? name : "";
}

ErrorCode start_companion(const std::wstring& file_name, const std::wstring& arguments, const UserToken& token)
{
    std::wstring folder;
    if (module_folder(folder) != 0)
        return Error::Failure;
    return token.create_process(L'"' + folder + file_name + L"\" " + arguments);
}

ErrorCode broadcast_drive_change(uint32_t event, char drive_letter)
{
    SessionList sessions;
    if (sessions.enumerate() != Error::Success)
        return Error::Failure;
    if ((event != DBT_DEVICEARRIVAL && event != DBT_DEVICEREMOVECOMPLETE) || drive_letter < 'A' || drive_letter > 'Z')
        return Error::InvalidArgument;

    const std::wstring arguments =
        (event == DBT_DEVICEARRIVAL ? L"add " : L"remove ") + std::wstring(1, static_cast<wchar_t>(drive_letter));
    for (const TerminalSession& session : sessions) {
        UserToken token;
        if (token.open_session(session.id()) != Error::Success)
            continue; // nobody is logged on there
        if (start_companion(L"mountcli.exe", arguments, token) != Error::Success)
            return Error::Failure;
    }
    return Error::Success;
}

ErrorCode run_user_script(const std::wstring& line, ScriptWait wait, uint32_t milliseconds, const UserToken& token,
                          ScopedHandle::Handle enough)
{
    constexpr size_t LongestCommandLine = 32000;
    if (line.empty())
        return Error::Success;
    if (!token)
        return Error::NotConnected;
    const std::wstring command_line = L"cmd.exe /Q /C \"" + line + L'"';
    if (command_line.size() > LongestCommandLine)
        return Error::InvalidArgument;

    wchar_t system_folder[MAX_PATH + 1];
    if (GetSystemDirectoryW(system_folder, MAX_PATH + 1) == 0)
        return Error::InputOutput;
    const std::wstring interpreter = std::wstring(system_folder) + L"\\cmd.exe";

    ScopedHandle process;
    if (token.create_process(interpreter.c_str(), command_line, CREATE_NO_WINDOW | CREATE_NEW_PROCESS_GROUP, process)
        != Error::Success)
        return Error::InputOutput;
    const HANDLE ends[] = {process.get(), enough};
    if (wait != ScriptWait::Not)
        WaitForMultipleObjects(enough ? 2 : 1, ends, FALSE, wait == ScriptWait::WithTimeOut ? milliseconds : INFINITE);

    DWORD exit_code = 0; // STILL_ACTIVE while it runs
    if (!GetExitCodeProcess(process.get(), &exit_code))
        return Error::Failure;
    return exit_code == 0 ? Error::Success : Error::InputOutput;
}
