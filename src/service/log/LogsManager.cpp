// LogsManager.cpp
#include "service/log/LogsManager.h"

#include "common/files/SystemFile.h"
#include "common/files/SystemOwnership.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "service/log/Logger.h"

namespace {
constexpr uint32_t LogLevel = 6;
constexpr uint32_t Generations = 5;
constexpr uint32_t FlushTimeOut = 5000; // milliseconds
constexpr std::chrono::seconds PatienceWithServer(3), PatienceWithDisk(20); // a disk is slow while Windows starts

// Whoever may read a file can also lock it, and then nothing more is logged. A folder that is there may have rights that
// an administrator gave it.
ErrorCode make_log_folder(const std::wstring& folder)
{
    if (!path_exists(folder) && create_directories(parent_path(folder)) == Error::Success)
        take_folder_for_system(folder);
    return create_directories(folder);
}
}

LogsManager::LogsManager(const std::wstring& default_db_path)
    : m_logger(Logger::instance()), m_default_db_path(default_db_path)
{
    m_text.set_generations(Generations);
    m_database.set_generations(Generations);
}

ErrorCode LogsManager::init(const std::wstring& program_folder, const std::wstring& options_path)
{
    m_default_database = program_folder;
    append_component(m_default_database, m_default_db_path);
    const std::wstring text_path = replace_extension(m_default_database, L"txt");
    const ErrorCode result = make_log_folder(parent_path(text_path));
    if (result != Error::Success)
        return result;

    m_logger.remove_all_targets();
    m_logger.set_level(LogLevel);
    m_config.load(options_path, m_default_database); // a malformed file leaves the defaults

    if (m_text.set_path(text_path) != Error::Success)
        return Error::NameTooLong;
    m_text.set_size_limit(m_config.get().txt_file_size);
    m_text_result = m_text.start_or_retry(); // whoever holds the file keeps nobody from the service
    m_logger.add_target(m_text);
    return Error::Success;
}

void LogsManager::apply_settings()
{
    m_opening = std::async(std::launch::async, [this] {
        const MutexLock lock(m_change);
        open_some_database(m_config.get());
    });
    const LoggerSettings settings = m_config.get();
    const bool is_far = settings.mode_local_db && is_on_server(settings.local_db_path);
    m_opening.wait_for(is_far ? PatienceWithServer : PatienceWithDisk);
    apply_syslog(settings);
    // Also while they are closed, so that changes of the settings only open and close them.
    m_logger.add_target(m_database);
    m_logger.add_target(m_syslog);
    if (m_text_result != Error::Success)
        m_logger.log_service_user(301023, L"The text log cannot be opened. Another program may hold it.");
}

ErrorCode LogsManager::set_settings(const LoggerSettings& settings)
{
    const MutexLock lock(m_change);
    const LoggerSettings before = m_config.get();
    // Only a database that was not in use before has to be there.
    if (before.mode_local_db && settings.mode_local_db && settings.local_db_path == before.local_db_path)
        open_some_database(settings);
    else if (apply_database(settings) != Error::Success)
        return Error::Failure;
    const ErrorCode result = m_config.set(settings);
    if (result != Error::Success) {
        open_some_database(before);
        return result;
    }
    m_text.set_size_limit(settings.txt_file_size); // which its next entry looks at
    apply_syslog(settings);
    return Error::Success;
}

// The database may lie on a stick that is away now, which must keep nobody from the service.
void LogsManager::open_some_database(LoggerSettings settings)
{
    for (;;) {
        const std::wstring path = settings.local_db_path;
        ErrorCode result = apply_database(settings);
        if (result == Error::MalformedData && put_damaged_log_aside(path) == Error::Success)
            result = apply_database(settings);
        if (result == Error::Success)
            return;
        m_logger.log_service_user(301022, L"Log database '%ls' cannot be opened.", path.c_str());
        if (path == m_default_database)
            return;
        settings.local_db_path = m_default_database;
    }
}

ErrorCode LogsManager::apply_database(const LoggerSettings& settings)
{
    if (!settings.mode_local_db) {
        m_database.stop();
        return Error::Success;
    }
    const ErrorCode result = m_database.set_path(settings.local_db_path);
    if (result != Error::Success)
        return result;
    m_database.set_level(settings.local_db_log_level);
    m_database.set_size_limit(settings.db_file_size);
    return Error::Success;
}

void LogsManager::apply_syslog(const LoggerSettings& settings)
{
    m_syslog.clear_addresses();
    if (!settings.mode_syslog) {
        m_syslog.stop();
        return;
    }
    m_syslog.set_level(settings.syslog_level);
    m_syslog.add_address(settings.address_syslog); // a refused one leaves no receiver
    m_syslog.start();
}

void LogsManager::shutdown()
{
    if (m_opening.valid())
        m_opening.wait();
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
