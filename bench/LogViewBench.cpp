// How long the window of the event log stands still for a click when the service's database holds a million
// entries: from the click to the painted page, with the installed service at the other end of the pipe.
#include "bench/MadeLogDatabase.h"
#include "bench/Seconds.h"
#include "client/connection/CPQtConnectionPipe.h"
#include "common/settings/OptionsSettings.h"
#include "logview/LogWidget.h"
#include "logview/paging/LogWalker.h"
#include "tests/support/WindowsService.h"

#include <QApplication>
#include <cstdio>

namespace {

void measure(const char* name, LogWidget& window, const std::function<void()>& click)
{
    constexpr int clicks = 15;
    std::vector<double> times;
    for (int i = 0; i < clicks; ++i)
        times.push_back(1000 * seconds([&] {
            click();
            window.grab();
        }));
    const double first = times.front();
    std::ranges::sort(times);
    std::printf("%-28s first %6.1f ms, median %6.1f ms, slowest %6.1f ms\n", name, first, times[clicks / 2], times.back());
}

}

int main(int argument_count, char** arguments)
{
    QApplication application(argument_count, arguments);
    const std::filesystem::path folder = WindowsService::folder_of_tests() / "started";
    const std::filesystem::path database = std::filesystem::temp_directory_path() / "million.db";
    fill_log_database(database.wstring(), 1000000);
    {
        OptionsSettings options((folder / "tovex.ini").wstring());
        options.setValue(QStringLiteral("logger/local_db_path"), QString::fromStdWString(database.wstring()));
        options.setValue(QStringLiteral("logger/db_file_size"), 2000);
    }
    const WindowsService service(L"tovex", folder / "tovex.exe");
    CPQtConnectionPipe connection;
    if (service.run(L"-install") != 0 || connection.connectToService() != Error::Success)
        return 1;

    LogWalker walker(&connection);
    LogWidget window(&walker, nullptr);
    window.resize(800, 600);
    measure("all entries, first page", window, [&] { window.startView(); });
    measure("next page", window, [&] { window.slotNextPage(); });
    measure("last page", window, [&] { window.slotLastPage(); });
    measure("page before it", window, [&] { window.slotBackPage(); });

    const std::pair<const char*, void (*)(LogFilter&)> filters[] = {
        {"errors", [](LogFilter& filter) { filter.set_level(3); }},
        {"nothing so severe", [](LogFilter& filter) { filter.set_level(1); }},
        {"one user", [](LogFilter& filter) { filter.set_user("user3@EXAMPLE"); }},
        {"one month", [](LogFilter& filter) { filter.set_period(DateTime(1605000000, 0), DateTime(1607600000, 0)); }},
    };
    for (const auto& [name, set] : filters) {
        LogFilter filter;
        set(filter);
        walker.setFilter(filter);
        measure(name, window, [&] { window.slotFirstPage(); });
        measure("  its last page", window, [&] { window.slotLastPage(); });
    }
    connection.disconnectFromService();
    std::filesystem::remove(folder / "tovex.ini");
}
