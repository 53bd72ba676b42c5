#include "mainwindow/window/tray/AutostartEntry.h"

namespace {

constexpr const wchar_t* run_key = L"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Run";
constexpr const wchar_t* approval_key = L"SOFTWARE\\Microsoft\\Windows\\CurrentVersion\\Explorer\\StartupApproved\\Run";

}

ErrorCode AutostartEntry::set(const std::wstring& command, bool enable)
{
    const ErrorCode opened = m_registry.open(Registry::CurrentUser, run_key, Registry::ForWriting);
    if (opened != Error::Success)
        return opened;
    const ErrorCode result = enable ? m_registry.set_string(m_name, command) : m_registry.delete_value(m_name);
    m_registry.close();
    // The user may have switched it off in the task manager, which outlives the entry itself.
    if (result == Error::Success && m_registry.open(Registry::CurrentUser, approval_key, Registry::ForWriting) == Error::Success) {
        m_registry.delete_value(m_name);
        m_registry.close();
    }
    return result;
}

bool AutostartEntry::isSet()
{
    if (m_registry.open(Registry::CurrentUser, run_key, Registry::ForReading) != Error::Success)
        return false;
    std::wstring command;
    const ErrorCode result = m_registry.query_string(m_name, command);
    m_registry.close();
    return result == Error::Success;
}
