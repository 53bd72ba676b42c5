#include "service/devices/DevicePolicy.h"

#include "service/devices/Device.h"

#include <algorithm>

PolicyType DevicePolicy::policy_of(const std::wstring& instance_id) const
{
    PolicyType chosen = NoChoice;
    for (const Entry& entry : entries)
        if (entry.instance_id == instance_id)
            chosen = std::min(chosen, entry.policy);
    return chosen == NoChoice ? default_policy : chosen;
}

PolicyType DevicePolicy::policy_of(const Device& device) const
{
    if (!device.encrypted)
        return policy_of(device.instance_id);
    return encrypted_device_policy == 0 ? default_policy : encrypted_device_policy;
}
