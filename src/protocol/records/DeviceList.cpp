#include "protocol/records/DeviceList.h"

#include <algorithm>

bool DeviceList::add_unique(const DeviceEntry& entry)
{
    if (!contains(entry.instance_id))
        m_entries.push_back(entry);
    return true;
}

bool DeviceList::contains(const std::wstring& instance_id) const
{
    return std::ranges::find(m_entries, instance_id, &DeviceEntry::instance_id) != m_entries.end();
}

bool DeviceList::remove(const std::wstring& instance_id)
{
    const auto found = std::ranges::find(m_entries, instance_id, &DeviceEntry::instance_id);
    if (found != m_entries.end())
        m_entries.erase(found);
    return true;
}

bool DeviceList::update(const DeviceEntry& entry)
{
    const auto found = std::ranges::find(m_entries, entry.instance_id, &DeviceEntry::instance_id);
    if (found == m_entries.end())
        return false;
    found->value = entry.value;
    return true;
}

void DeviceList::merge(const DeviceList& other)
{
    for (const DeviceEntry& entry : other) {
        if (!entry.instance_id.empty())
            add_unique(entry);
    }
}
