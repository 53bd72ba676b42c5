#include "service/devices/DriverEventsHandler.h"

#include "service/devices/ShadowFolder.h"

ErrorCode DriverEventsHandler::start(const std::wstring& shadow_folder)
{
    const std::wstring root = shadow_root_path(shadow_folder);
    m_shadow_copies.set_source_root(root);
    return m_dispatcher.start(root);
}

void DriverEventsHandler::stop()
{
    m_dispatcher.stop();
}

void DriverEventsHandler::set_device_policy(const DevicePolicy& policy)
{
    const MutexLock change(m_policy_change);
    MutexLock lock(m_lock);
    m_policy = policy;
    lock.unlock();
    m_dispatcher.apply_device_policy(policy);
    m_dispatcher.set_shadow_mode(policy.shadow_enabled);
    m_shadow_copies.set_destination_root(shadow_root_path(policy.shadow_destination));
}

void DriverEventsHandler::add_logs_sender(LogsSenderInterface& sender)
{
    const MutexLock lock(m_lock);
    m_logs_senders.push_back(&sender);
}

void DriverEventsHandler::remove_logs_sender(LogsSenderInterface& sender)
{
    const MutexLock lock(m_lock);
    std::erase(m_logs_senders, &sender);
}

PolicyType DriverEventsHandler::get_device_policy(const Device& device)
{
    const MutexLock lock(m_lock);
    return m_policy.policy_of(device);
}

void DriverEventsHandler::on_files_log(const std::vector<FileLogRecord>& records)
{
    const MutexLock lock(m_lock);
    if (!m_policy.log_enabled || m_logs_senders.empty())
        return;
    for (const FileLogRecord& record : records)
        m_file_accesses.add(record, *m_logs_senders.back());
}

void DriverEventsHandler::queue_shadow_folder(const std::wstring& folder)
{
    const MutexLock lock(m_lock);
    if (m_policy.shadow_enabled && !folder.empty())
        m_shadow_copies.queue(folder);
}
