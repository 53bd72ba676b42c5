// mountcli.cpp
// Plays the program that tells a user's desktop about a drive letter, or any other small companion under
// whose name it is copied: it appends its command line to a file of its own name, mountcli.txt, in its folder, in UTF-8.
// With STAY=1 in its environment it then runs until it is asked to close, as a program with windows does.
#include <windows.h>

#include <string>

int main()
{
    wchar_t path[MAX_PATH + 1] = L"";
    GetModuleFileNameW(nullptr, path, MAX_PATH);
    const std::wstring program = path;
    const std::wstring log = program.substr(0, program.rfind(L'.')) + L".txt";

    // One write call in append mode, so that two of them at once keep their lines whole.
    const std::wstring command = GetCommandLineW();
    std::string line(command.size() * 3, '\0'); // no character takes more bytes
    line.resize(WideCharToMultiByte(CP_UTF8, 0, command.data(), int(command.size()), line.data(), int(line.size()), nullptr, nullptr));
    line += '\n';
    const HANDLE file = CreateFileW(log.c_str(), FILE_APPEND_DATA, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                    OPEN_ALWAYS, FILE_ATTRIBUTE_NORMAL, nullptr);
    DWORD written = 0;
    if (file == INVALID_HANDLE_VALUE || !WriteFile(file, line.data(), static_cast<DWORD>(line.size()), &written, nullptr))
        return 1;

    MSG message{};
    if (GetEnvironmentVariableW(L"STAY", nullptr, 0))
        while (message.message != WM_CLOSE && GetMessageW(&message, nullptr, 0, 0) > 0) {
        }
    return 0;
}
