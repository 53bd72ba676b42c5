#include "standins/host/HostProgram.h"

#include <filesystem>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <windows.h>

std::string host_path(const std::wstring& path)
{
    using Convert = char*(CDECL*)(const wchar_t*);
    const auto convert = reinterpret_cast<Convert>(reinterpret_cast<void*>(
        GetProcAddress(GetModuleHandleW(L"kernel32"), "wine_get_unix_file_name")));
    char* found = convert ? convert(std::filesystem::absolute(path).c_str()) : nullptr;
    if (!found)
        throw std::runtime_error("The host has no name for this path");
    const std::string text = found;
    HeapFree(GetProcessHeap(), 0, found);
    return text;
}

// A program of the host gives neither a process handle nor an exit code here, so the shell leaves it in a file.
int run_on_host(const std::string& line, std::string* output)
{
    static long count = 0;
    const auto folder = std::filesystem::temp_directory_path()
                        / ("host-" + std::to_string(GetCurrentProcessId()) + "-" + std::to_string(InterlockedIncrement(&count)));
    std::filesystem::create_directories(folder);
    std::ofstream(folder / "script", std::ios::binary)
        << "(\n" << line << "\n) </dev/null >output 2>&1\necho $? >code.new; mv code.new code\n";

    std::wstring command = L"sh script";
    STARTUPINFOW startup{};
    startup.cb = sizeof startup;
    PROCESS_INFORMATION process{};
    if (!CreateProcessW(L"Z:\\bin\\sh", command.data(), nullptr, nullptr, FALSE, 0, nullptr, folder.c_str(), &startup, &process))
        throw std::runtime_error("The host's shell does not start");
    int code = -1;
    while (!(std::ifstream(folder / "code") >> code))
        Sleep(5);
    if (output) {
        std::ostringstream text;
        text << std::ifstream(folder / "output", std::ios::binary).rdbuf();
        *output = text.str();
    }
    std::filesystem::remove_all(folder);
    return code;
}
