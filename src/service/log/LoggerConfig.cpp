// LoggerConfig.cpp
#include "service/log/LoggerConfig.h"

#include "common/network/IPAddr.h"
#include "common/settings/OptionsSettings.h"

namespace {
const QString Group = QStringLiteral("logger");
const QString ModeLocalDb = QStringLiteral("mode_local_db");
const QString LocalDbPath = QStringLiteral("local_db_path");
const QString LocalDbLogLevel = QStringLiteral("local_db_log_level");
const QString DbFileSize = QStringLiteral("db_file_size");
const QString TxtFileSize = QStringLiteral("txt_file_size");
const QString ModeSyslog = QStringLiteral("mode_syslog");
const QString AddressSyslog = QStringLiteral("address_syslog");
const QString SyslogLevel = QStringLiteral("syslog_level");

constexpr uint32_t DefaultLevel = 6;
constexpr uint32_t DefaultFileSize = 100; // MiB

void write(const LoggerSettings& settings, QSettings& options)
{
    options.beginGroup(Group);
    options.setValue(ModeLocalDb, settings.mode_local_db);
    options.setValue(LocalDbPath, QString::fromStdWString(settings.local_db_path));
    options.setValue(LocalDbLogLevel, settings.local_db_log_level);
    options.setValue(DbFileSize, settings.db_file_size);
    options.setValue(TxtFileSize, settings.txt_file_size);
    options.setValue(ModeSyslog, settings.mode_syslog);
    options.setValue(AddressSyslog, QString::fromStdString(settings.address_syslog));
    options.setValue(SyslogLevel, settings.syslog_level);
    options.endGroup();
}
}

LoggerSettings LoggerConfig::get() const
{
    MutexLock lock(m_mutex);
    return m_settings;
}

ErrorCode LoggerConfig::load(const std::wstring& options_path, const std::wstring& default_database)
{
    MutexLock lock(m_mutex);
    m_options_path = options_path;
    m_settings.local_db_path = default_database;
    OptionsSettings options(options_path);
    if (options.status() == QSettings::FormatError)
        return Error::MalformedData;

    options.beginGroup(Group);
    m_settings.mode_local_db = options.value(ModeLocalDb, true).toBool();
    // An empty path names no file that could ever be opened.
    if (const QString path = options.value(LocalDbPath).toString(); !path.isEmpty())
        m_settings.local_db_path = path.toStdWString();
    m_settings.local_db_log_level = options.value(LocalDbLogLevel, DefaultLevel).toUInt();
    m_settings.db_file_size = options.value(DbFileSize, DefaultFileSize).toUInt();
    m_settings.txt_file_size = options.value(TxtFileSize, DefaultFileSize).toUInt();
    m_settings.mode_syslog = options.value(ModeSyslog, false).toBool();
    m_settings.syslog_level = options.value(SyslogLevel, DefaultLevel).toUInt();

    const std::string address = options.value(AddressSyslog).toString().toStdString();
    if (!address.empty() && is_valid_sock_ip_addr(address))
        m_settings.address_syslog = address;
    return Error::Success;
}

ErrorCode LoggerConfig::set(const LoggerSettings& settings)
{
    MutexLock lock(m_mutex);
    const ErrorCode result = change_options(m_options_path, [&](QSettings& options) { write(settings, options); });
    if (result == Error::Success)
        m_settings = settings;
    return result;
}
