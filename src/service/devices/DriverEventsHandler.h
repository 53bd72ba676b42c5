// DriverEventsHandler.h
// Device control: tells the filter driver what the policy allows on removable devices, has their shadow copies
// kept and collected, and passes on who did what to their files.
#pragma once

#include "service/devices/FileAccessLog.h"
#include "service/devices/MessageDispatcher.h"
#include "service/devices/ShadowCopyManager.h"

class DriverEventsHandler final : DriverCallbacks {
public:
    explicit DriverEventsHandler(std::unique_ptr<const PresentDisks> disks = std::make_unique<PresentDisks>())
        : m_disks(std::move(disks))
    {
    }
    ~DriverEventsHandler() { stop(); }

    // Devices are watched from now on. Shadow copies go into a folder below `shadow_folder`.
    ErrorCode start(const std::wstring& shadow_folder);
    void stop();

    // Holds for the devices that are here and for all that come, until the next one.
    void set_device_policy(const DevicePolicy& policy);

    // Of several senders the last one gets the reports. One that was removed is never called again.
    void add_logs_sender(LogsSenderInterface& sender);
    void remove_logs_sender(LogsSenderInterface& sender);

private:
    PolicyType get_device_policy(const Device& device) override;
    void on_files_log(const std::vector<FileLogRecord>& records) override;
    void queue_shadow_folder(const std::wstring& folder) override;

    Mutex m_policy_change; // held until the driver knows the new policy, taken before all other locks
    Mutex m_lock; // guards the policy and the senders
    DevicePolicy m_policy;
    std::vector<LogsSenderInterface*> m_logs_senders;

    FileAccessLog m_file_accesses; // the port's thread alone uses it
    ShadowCopyManager m_shadow_copies;
    const std::unique_ptr<const PresentDisks> m_disks;
    MessageDispatcher m_dispatcher{*this, *m_disks}; // its thread calls this object
};
