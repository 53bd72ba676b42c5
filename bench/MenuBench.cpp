// How long Explorer waits for the product's entries in its context menu, from the right click on.
#include "standins/client/ServiceClient.h"
#include "tests/support/ExplorerHost.h"
#include "tests/support/WindowsService.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <fstream>

namespace {

void measure(const char* name, const ProgramFolder& programs, const std::wstring& path)
{
    using Clock = std::chrono::steady_clock;
    std::vector<std::chrono::duration<double, std::milli>> times;
    for (int run = 0; run < 201; ++run) {
        ComPointer<IDataObject> selection = found_files({path});
        const Clock::time_point begin = Clock::now();
        const ExplorerMenu menu(programs.new_extension(), std::move(selection));
        times.push_back(Clock::now() - begin);
    }
    std::ranges::sort(times);
    std::printf("%-34s median %6.2f ms, slowest %6.2f ms\n", name, times[times.size() / 2].count(), times.back().count());
}

}

int main()
{
    const TemporaryFolder files;
    const std::wstring document = files / L"a.txt", container = files / L"a.ovk";
    for (const std::wstring& path : {document, container})
        std::ofstream(std::filesystem::path(path)) << "content";
    const ProgramFolder programs({L"objshell.exe", L"skiff.exe", L"plugins\\vsk_container_plugin.dll"});
    measure("a document", programs, document);
    measure("a container, no service", programs, container);
    const WindowsService service(L"tovex", WindowsService::folder_of_tests() / "started" / "tovex.exe");
    if (service.run(L"-install") != 0)
        return 1;
    const ServiceClient waits_until_it_serves;
    measure("a container, asking the service", programs, container);
}
