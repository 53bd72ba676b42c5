#include "objshell/Command.h"

#include "common/system/ProgramOptions.h"
#include "gui/text/PathText.h"

#include <cwchar>
#include <windows.h>

namespace {

std::vector<std::wstring> pathsOfInput()
{
    std::string bytes;
    char part[4096];
    DWORD size = 0;
    while (ReadFile(GetStdHandle(STD_INPUT_HANDLE), part, sizeof part, &size, nullptr) && size != 0)
        bytes.append(part, size);
    const std::wstring_view text(reinterpret_cast<const wchar_t*>(bytes.data()), bytes.size() / sizeof(wchar_t));

    std::vector<std::wstring> paths;
    for (size_t start = 0, end; (end = text.find(L'\0', start)) != text.npos; start = end + 1)
        paths.emplace_back(text.substr(start, end - start));
    return paths;
}

}

std::optional<Command> readCommand(const std::vector<std::wstring>& arguments)
{
    Command command{};
    ProgramOptions options(L"m:u:d:ai:w", arguments);
    while (const wchar_t option = options.next()) {
        switch (option) {
        case ProgramOptions::Unknown: return std::nullopt;
        case Command::OpenDisk: command.object = uint32_t(std::wcstol(options.value().c_str(), nullptr, 10)); break;
        case Command::AutoMount:
        case Command::Wipe: break;
        default:
            command.path = QString::fromStdWString(options.value());
            toBackslashPath(command.path);
        }
        command.job = Command::Job(option);
    }
    if (!command.job)
        return std::nullopt;
    command.files = options.operands();
    if (command.job == Command::Wipe && command.files == std::vector<std::wstring>{L"-"})
        command.files = pathsOfInput();
    return command;
}
