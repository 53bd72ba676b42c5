// How long clients wait for a service that starts: from the order to start it to the answer to a greeting.
#include "standins/client/ServiceClient.h"
#include "tests/support/WindowsService.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <vector>

int main()
{
    using Clock = std::chrono::steady_clock;
    const WindowsService service(L"tovex", WindowsService::folder_of_tests() / "started" / "tovex.exe");
    if (service.run(L"-install") != 0)
        return 1;
    std::vector<std::chrono::duration<double, std::milli>> times;
    for (int run = 0; run < 11; ++run) {
        if (!service.stop())
            return 1;
        const Clock::time_point begin = Clock::now();
        if (!StartServiceW(service.open().get(), 0, nullptr))
            return 1;
        while (!PipeClient(L"tovex").is_open())
            Sleep(1);
        const ServiceClient client;
        times.push_back(Clock::now() - begin);
    }
    std::ranges::sort(times);
    std::printf("start to first client: median %.0f ms, fastest %.0f ms, slowest %.0f ms of %zu starts\n",
                times[times.size() / 2].count(), times.front().count(), times.back().count(), times.size());
}
