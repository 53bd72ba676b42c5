// ServiceTable.h
// The services that this process offers to the service manager.
#pragma once

#include "service/core/Service.h"

#include <functional>
#include <list>
#include <memory>


class ServiceTable {
public:
    using Factory = std::function<std::unique_ptr<Service>(const std::wstring& name)>;

    static ServiceTable& instance();

    // False for a missing name or factory, and when the table is full.
    bool register_service(const std::wstring& name, Factory factory);

    // Serves the service manager until every service has stopped. False when nothing started this
    // process as a service.
    bool start_dispatcher();

private:
    struct Entry {
        std::wstring name;
        Factory factory;
        Mutex running{}; // held by the service's thread
        // Controls may still wait for the service when its work has ended, so it stays until the
        // dispatcher has returned.
        std::unique_ptr<Service> service{};
    };
    static constexpr size_t capacity = 2;

    static void __stdcall service_main(unsigned long argument_count, wchar_t** arguments);

    std::list<Entry> m_entries;
};
