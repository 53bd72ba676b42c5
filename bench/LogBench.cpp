// Measures the event log: entries per second with all targets on, and the time of a filtered page
// and of its total when the database holds a million entries.
#include "bench/MadeLogDatabase.h"
#include "common/settings/OptionsSettings.h"
#include "service/log/LogsManager.h"
#include "service/log/Logger.h"

#include <chrono>
#include <cstdio>
#include <filesystem>
#include <functional>

namespace {

using Clock = std::chrono::steady_clock;

double seconds_of(const std::function<void()>& work)
{
    const auto start = Clock::now();
    work();
    return std::chrono::duration<double>(Clock::now() - start).count();
}

void measure_writing(LogsManager& manager, Logger& logger)
{
    constexpr uint32_t count = 10000;
    const double one_by_one = seconds_of([&] {
        for (uint32_t i = 0; i < count; ++i)
            logger.write_to_targets(made_entry(i));
    });
    std::printf("all targets on: %.0f entries/s\n", count / one_by_one);

    uint64_t before = 0, after = 0;
    manager.count_logs({}, before);
    const double burst = seconds_of([&] {
        for (uint32_t i = 0; i < count; ++i)
            logger.log_service_user(501001, L"entry %u", i);
        logger.flush(60000);
    });
    manager.count_logs({}, after);
    std::printf("one thread that logs without a pause: %.0f entries/s kept, %.0f%% dropped\n", (after - before) / burst,
                100.0 - 100.0 * (after - before) / count);
}

void measure_queries(LogDBManager& database)
{
    const std::pair<const char*, std::function<void(LogFilter&)>> filters[] = {
        {"no filter", [](LogFilter&) {}},
        {"errors", [](LogFilter& filter) { filter.set_level(3); }},
        {"nothing so severe", [](LogFilter& filter) { filter.set_level(1); }},
        {"one user", [](LogFilter& filter) { filter.set_user("user3@EXAMPLE"); }},
        {"unknown user", [](LogFilter& filter) { filter.set_user("nobody"); }},
        {"one month", [](LogFilter& filter) { filter.set_period(DateTime(1605000000, 0), DateTime(1607600000, 0)); }},
        {"everything", [](LogFilter& filter) {
             filter.set_user("user3@EXAMPLE");
             filter.set_host("pc.example.org");
             filter.set_period(DateTime(1605000000, 0), DateTime(1627600000, 0));
             filter.set_level(4);
             filter.set_category(2);
             filter.set_module(1);
         }},
    };
    for (const auto& [name, set] : filters) {
        LogFilter filter;
        set(filter);
        std::vector<LogMessage> entries;
        uint64_t total = 0;
        const double counting = seconds_of([&] { database.count_logs(filter, total); }); // later ones only count what is new
        const double first = seconds_of([&] { database.query_logs(filter, 0, 40, true, entries); });
        const double middle = seconds_of([&] { database.query_logs(filter, total / 2, 40, true, entries); });
        std::printf("%-18s %8llu entries: first count %6.1f ms, newest page %6.1f ms, middle page %6.1f ms\n", name,
                    static_cast<unsigned long long>(total), counting * 1000, first * 1000, middle * 1000);
    }
}

}

int main()
{
    const std::filesystem::path folder = std::filesystem::temp_directory_path() / "log-bench";
    std::filesystem::create_directories(folder);
    {
        const std::wstring options = (folder / "tovex.ini").wstring();
        OptionsSettings file(options);
        file.setValue(QStringLiteral("logger/local_db_path"), QString::fromStdWString((folder / "written.db").wstring()));
        file.setValue(QStringLiteral("logger/mode_syslog"), true);
        file.setValue(QStringLiteral("logger/address_syslog"), QStringLiteral("127.0.0.1"));
        file.sync();
        LogsManager manager(L"logs\\tovex-log.db");
        if (manager.init(folder.wstring(), options) != Error::Success)
            return 1;
        manager.apply_settings();
        measure_writing(manager, Logger::instance());
    }
    const std::wstring path = (folder / "million.db").wstring();
    fill_log_database(path, 1000000);
    LogDBManager database;
    if (database.set_path(path) != Error::Success)
        return 1;
    measure_queries(database);
    database.stop();
    std::filesystem::remove_all(folder);
}
