#include "common/paths/Folders.h"
#include "common/system/ProgramOptions.h"
#include "common/text/TextConversion.h"
#include "drvsetup/FilterDriver.h"

#include <windows.h>

namespace {

constexpr const char* Usage = "Morvelin Driver Install utility\n\nUsing:\n  drvsetup command <install folder>\nOptions:\n"
                              "  -h - show this help\n  -i - install\n  -u - update\n  -r - remove\n"
                              "  <install folder> - install folder\n";

// A program without a console has no standard output of the run-time library, but it may have been given a handle.
void print(const std::string& text)
{
    DWORD written;
    WriteFile(GetStdHandle(STD_OUTPUT_HANDLE), text.data(), DWORD(text.size()), &written, nullptr);
}

}

int main()
{
    wchar_t command = 0;
    ProgramOptions options(L"i:u:r:h?", program_arguments());
    while (const wchar_t option = options.next()) {
        if (option == L'h' || option == ProgramOptions::Unknown) {
            print(Usage);
            return 1;
        }
        command = option; // what is behind it is not used: the driver lies below this program
    }

    std::wstring folder;
    std::string shown;
    module_folder(folder);
    wide_to_ansi(folder, shown);
    print("Install folder: '" + shown + "'\n");

    const FilterDriver driver(folder + L"drivers\\zelt\\zelt.sys");
    switch (command) {
    case L'i': return driver.install();
    case L'u': return driver.update();
    case L'r': return driver.remove();
    default: return 0;
    }
}
