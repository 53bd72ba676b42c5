// LoggerSettings.h
// Where and how much the service logs.
#pragma once

#include "protocol/records/RecordFields.h"

#include <cstdint>
#include <string>

struct LoggerSettings {
    bool mode_local_db = true;
    std::wstring local_db_path;
    uint32_t local_db_log_level = 6; // the least severe level that is kept, as in LogMessageCode
    uint32_t db_file_size = 1;       // MiB
    uint32_t txt_file_size = 1;      // MiB
    bool mode_syslog = false;
    std::string address_syslog; // "192.168.1.2" or "192.168.1.2:514"
    uint32_t syslog_level = 6;

    bool operator==(const LoggerSettings&) const = default;

    static constexpr auto fields =
        std::tuple(&LoggerSettings::mode_local_db, &LoggerSettings::mode_syslog, &LoggerSettings::local_db_path,
                   sent_as<uint16_t>(&LoggerSettings::local_db_log_level), &LoggerSettings::address_syslog,
                   sent_as<uint16_t>(&LoggerSettings::syslog_level), &LoggerSettings::db_file_size,
                   &LoggerSettings::txt_file_size);
};
