// DevicePolicy.h
// What central management allows on removable devices, and what it wants to know of their use.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

struct Device;

// Only the filter driver knows what the values do; a smaller one holds over a greater one.
using PolicyType = int32_t;

struct DevicePolicy {
    static constexpr PolicyType Initial = 3; // until a policy arrives
    static constexpr PolicyType NoChoice = 10; // an entry with this or more decides nothing

    struct Entry {
        std::wstring instance_id; // may appear more than once
        PolicyType policy = Initial;
    };

    std::vector<Entry> entries;
    PolicyType default_policy = Initial; // of devices that no entry names
    PolicyType encrypted_device_policy = Initial; // 0 for the default policy
    bool log_enabled = false;
    bool shadow_enabled = false;
    std::wstring shadow_destination;

    // By the entries alone, whether the device is encrypted or not.
    PolicyType policy_of(const std::wstring& instance_id) const;
    PolicyType policy_of(const Device& device) const;
};
