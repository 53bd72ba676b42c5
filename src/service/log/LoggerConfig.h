// LoggerConfig.h
// The logger's current settings, as the service's options file keeps them.
#pragma once

#include "common/results/ErrorCode.h"
#include "common/threads/Mutex.h"
#include "protocol/records/LoggerSettings.h"

#include <string>

class LoggerConfig {
public:
    LoggerSettings get() const;

    // What the file does not say gets its default. MalformedData when it is no options file;
    // the settings stay as they are then.
    ErrorCode load(const std::wstring& options_path, const std::wstring& default_database);

    // In the file that was loaded. NoSpace or AccessDenied when it cannot be written: the settings stay as they are then.
    ErrorCode set(const LoggerSettings& settings);

private:
    const Mutex m_mutex; // guards what follows
    std::wstring m_options_path;
    LoggerSettings m_settings;
};
