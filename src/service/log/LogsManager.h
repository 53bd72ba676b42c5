// LogsManager.h
// The service's logging as a whole: owns the text log, the log database and the syslog target and
// registers them with the logger.
#pragma once

#include "service/log/LogDBManager.h"
#include "service/log/LogTargetFile.h"
#include "service/log/LogTargetSyslog.h"
#include "service/log/LoggerConfig.h"

#include <future>
#include <string>
#include <vector>

class Logger;

class LogsManager {
public:
    // The database path counts from the program's folder.
    explicit LogsManager(const std::wstring& default_db_path);
    ~LogsManager() { shutdown(); }
    LogsManager(const LogsManager&) = delete;
    LogsManager& operator=(const LogsManager&) = delete;

    // Reads the settings and starts the text log, which always lies below the program's folder under
    // the default database's name. Changed settings are saved in the same options file.
    ErrorCode init(const std::wstring& program_folder, const std::wstring& options_path);

    // Starts the other targets as the settings say. A database that cannot be opened is replaced by the default one, or
    // by none, and the text log tells so. It is waited for only some seconds, and used once it is open.
    void apply_settings();

    // Writes what still waits and closes the targets. Safe to call again.
    void shutdown();

    LoggerSettings get_settings() const { return m_config.get(); }

    // Failure when the database that they name cannot be opened, else what kept them from being saved; nothing
    // changes then.
    ErrorCode set_settings(const LoggerSettings& settings);

    ErrorCode query_logs(const LogFilter& filter, uint32_t offset, uint32_t count, bool descending,
                         std::vector<LogMessage>& entries)
    {
        return m_database.query_logs(filter, offset, count, descending, entries);
    }
    ErrorCode count_logs(const LogFilter& filter, uint64_t& total) { return m_database.count_logs(filter, total); }

    void put(const LogMessage& message);

private:
    void open_some_database(LoggerSettings settings);
    ErrorCode apply_database(const LoggerSettings& settings);
    void apply_syslog(const LoggerSettings& settings);

    Logger& m_logger;
    const std::wstring m_default_db_path; // below the program's folder
    std::wstring m_default_database;
    LogTargetFile m_text;
    LogTargetSyslog m_syslog;
    LogDBManager m_database;
    const Mutex m_change; // keeps changes of the settings apart
    LoggerConfig m_config;
    ErrorCode m_text_result = Error::Success; // of opening the text log
    std::future<void> m_opening; // of the first database
};
