// LoggerConfig.h
// The logger's current settings: reads them from the service's options file, saves them there and
// applies new ones to the log targets.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"
#include "protocol/records/LoggerSettings.h"

#include <string>

class LogDBManager;
class LogTargetFile;
class LogTargetSyslog;

class LoggerConfig {
public:
    LoggerConfig(LogTargetFile& text, LogTargetSyslog& syslog, LogDBManager& database,
                 const std::wstring& default_db_path);

    LoggerSettings get() const;

    // What the file does not say gets its default. MalformedData when it is no options file;
    // the settings stay as they are then.
    ErrorCode load(const std::wstring& options_path);

    // Applies and saves. Failure when the database cannot be opened, NoSpace or AccessDenied when the options file
    // cannot be written: everything stays as it was then.
    ErrorCode set(const LoggerSettings& settings, const std::wstring& options_path);

private:
    ErrorCode apply_database(const LoggerSettings& settings);
    void apply_syslog(const LoggerSettings& settings);
    ErrorCode save(const LoggerSettings& settings, const std::wstring& options_path) const;

    LogTargetFile& m_text;
    LogTargetSyslog& m_syslog;
    LogDBManager& m_database;
    const std::wstring m_default_db_path; // below the program's folder

    const Mutex m_mutex; // guards the settings and keeps changes of the targets apart
    LoggerSettings m_settings;
};
