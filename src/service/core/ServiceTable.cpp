#include "service/core/ServiceTable.h"

#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <vector>
#include <windows.h>

namespace {

// Stands in for a service that could not be built, so that the service manager hears of it.
class FailedService final : public Service {
public:
    FailedService(const std::wstring& name, ErrorCode result) : Service(name, 0), m_result(result) {}

private:
    ErrorCode on_start(const std::wstring&) override { return m_result; }
    void run() override {}
    void on_stop() override {}
    void on_control(uint32_t, uint32_t, void*) override {}

    ErrorCode m_result;
};

std::unique_ptr<Service> make_service(const ServiceTable::Factory& factory, const std::wstring& name)
{
    try {
        return factory(name);
    } catch (...) {
        return std::make_unique<FailedService>(name, error_code_of_current_exception());
    }
}

}

ServiceTable& ServiceTable::instance()
{
    static ServiceTable table;
    return table;
}

bool ServiceTable::register_service(const std::wstring& name, Factory factory)
{
    if (name.empty() || !factory || m_entries.size() == capacity)
        return false;
    m_entries.emplace_back(name, std::move(factory));
    return true;
}

bool ServiceTable::start_dispatcher()
{
    std::vector<SERVICE_TABLE_ENTRYW> table;
    for (Entry& entry : m_entries)
        table.push_back({entry.name.data(), service_main});
    table.push_back({nullptr, nullptr});
    const bool started = StartServiceCtrlDispatcherW(table.data());
    for (Entry& entry : m_entries) {
        MutexLock lock(entry.running);
        entry.service.reset();
    }
    return started;
}

void ServiceTable::service_main(DWORD argument_count, wchar_t** arguments)
{
    const std::wstring name = argument_count > 0 ? arguments[0] : L"";
    std::list<Entry>& entries = instance().m_entries;
    const auto entry = std::ranges::find(entries, name, &Entry::name);
    if (entry == entries.end())
        return;
    MutexLock lock(entry->running);
    entry->service = make_service(entry->factory, name);
    entry->service->execute(GetCommandLineW());
}
