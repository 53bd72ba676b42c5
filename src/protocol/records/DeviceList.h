// DeviceList.h
// Attached disks, each named by its Plug and Play device instance identifier. Identifiers are
// compared exactly, letter case included. The order is the one in which the entries came.
#pragma once

#include <cstdint>
#include <list>
#include <string>

struct DeviceEntry {
    int32_t number = 0;
    std::wstring instance_id;
    std::wstring value;
    std::wstring extra;
    uint64_t disk_size = 0; // bytes, 0 when unknown

    bool operator==(const DeviceEntry&) const = default;
};

class DeviceList {
public:
    void clear() { m_entries.clear(); }

    // An entry that is there already keeps all its fields. Always true.
    bool add_unique(const DeviceEntry& entry);
    bool contains(const std::wstring& instance_id) const;
    bool remove(const std::wstring& instance_id); // always true

    // Takes over the `value` alone; false when there is no such entry.
    bool update(const DeviceEntry& entry);

    // Appends what this list lacks. Entries without an identifier are left out.
    void merge(const DeviceList& other);

    auto begin() const { return m_entries.begin(); }
    auto end() const { return m_entries.end(); }
    size_t size() const { return m_entries.size(); }

private:
    std::list<DeviceEntry> m_entries;
};
