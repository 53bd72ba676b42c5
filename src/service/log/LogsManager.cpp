// LogsManager.cpp
#include "service/log/LogsManager.h"

#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "service/log/Logger.h"

namespace {
constexpr uint32_t LogLevel = 6;
constexpr uint32_t Generations = 5;
constexpr uint32_t FlushTimeOut = 5000; // milliseconds
}

LogsManager::LogsManager(const std::wstring& default_db_path)
    : m_logger(Logger::instance())
    , m_default_db_path(default_db_path)
    , m_config(m_text, m_syslog, m_database, default_db_path)
{
    m_text.set_generations(Generations);
    m_database.set_generations(Generations);
}

ErrorCode LogsManager::init(const std::wstring& program_folder, const std::wstring& options_path)
{
    std::wstring text_path = program_folder;
    append_component(text_path, replace_extension(m_default_db_path, L"txt"));
    const ErrorCode result = create_directories(parent_path(text_path));
    if (result != Error::Success)
        return result;

    m_options_path = options_path;
    m_logger.remove_all_targets();
    m_logger.set_level(LogLevel);
    m_config.load(options_path); // a malformed file leaves the defaults

    if (m_text.set_path(text_path) != Error::Success)
        return Error::NameTooLong;
    m_text.set_size_limit(m_config.get().txt_file_size);
    if (m_text.start() != Error::Success)
        return Error::Failure;
    m_logger.add_target(m_text);
    return Error::Success;
}

ErrorCode LogsManager::apply_settings()
{
    const ErrorCode result = apply_db_settings();
    if (result == Error::Success)
        apply_syslog_settings();
    return result;
}

// Targets are registered also while they are closed, so that changes of the settings only open
// and close them.
ErrorCode LogsManager::apply_db_settings()
{
    const LoggerSettings settings = m_config.get();
    if (settings.mode_local_db) {
        m_database.set_level(settings.local_db_log_level);
        m_database.set_size_limit(settings.db_file_size);
        ErrorCode result = m_database.set_path(settings.local_db_path);
        if (result == Error::MalformedData && put_damaged_log_aside(settings.local_db_path) == Error::Success)
            result = m_database.set_path(settings.local_db_path);
        if (result != Error::Success)
            return Error::Failure;
    }
    m_logger.add_target(m_database);
    return Error::Success;
}

void LogsManager::apply_syslog_settings()
{
    const LoggerSettings settings = m_config.get();
    m_syslog.clear_addresses();
    if (settings.mode_syslog) {
        m_syslog.set_level(settings.syslog_level);
        if (m_syslog.add_address(settings.address_syslog) == Error::Success)
            m_syslog.start();
    }
    m_logger.add_target(m_syslog);
}

void LogsManager::shutdown()
{
    m_logger.flush(FlushTimeOut);
    m_logger.remove_all_targets();
    m_database.stop();
    m_syslog.stop();
    m_text.stop();
}

void LogsManager::put(const LogMessage& message)
{
    m_logger.put(message);
}
