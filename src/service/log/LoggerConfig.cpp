// LoggerConfig.cpp
#include "service/log/LoggerConfig.h"

#include "common/network/IPAddr.h"
#include "common/paths/Folders.h"
#include "common/paths/Paths.h"
#include "common/settings/OptionsSettings.h"
#include "service/log/LogDBManager.h"
#include "service/log/LogTargetFile.h"
#include "service/log/LogTargetSyslog.h"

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

void write(const LoggerSettings& settings, OptionsSettings& options)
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

LoggerConfig::LoggerConfig(LogTargetFile& text, LogTargetSyslog& syslog, LogDBManager& database,
                           const std::wstring& default_db_path)
    : m_text(text), m_syslog(syslog), m_database(database), m_default_db_path(default_db_path)
{
    m_settings.local_db_path = default_db_path;
}

LoggerSettings LoggerConfig::get() const
{
    MutexLock lock(m_mutex);
    return m_settings;
}

ErrorCode LoggerConfig::load(const std::wstring& options_path)
{
    MutexLock lock(m_mutex);
    OptionsSettings options(options_path);
    if (options.status() == QSettings::FormatError)
        return Error::MalformedData;

    options.beginGroup(Group);
    m_settings.mode_local_db = options.value(ModeLocalDb, true).toBool();
    m_settings.local_db_path = options.value(LocalDbPath).toString().toStdWString();
    m_settings.local_db_log_level = options.value(LocalDbLogLevel, DefaultLevel).toUInt();
    m_settings.db_file_size = options.value(DbFileSize, DefaultFileSize).toUInt();
    m_settings.txt_file_size = options.value(TxtFileSize, DefaultFileSize).toUInt();
    m_settings.mode_syslog = options.value(ModeSyslog, false).toBool();
    m_settings.syslog_level = options.value(SyslogLevel, DefaultLevel).toUInt();

    // An empty path names no file that could ever be opened.
    if (m_settings.local_db_path.empty()) {
        folder_path(FolderKind::Program, m_settings.local_db_path);
        append_component(m_settings.local_db_path, m_default_db_path);
    }
    const std::string address = options.value(AddressSyslog).toString().toStdString();
    if (!address.empty() && is_valid_sock_ip_addr(address))
        m_settings.address_syslog = address;
    return Error::Success;
}

ErrorCode LoggerConfig::save(const LoggerSettings& settings, const std::wstring& options_path) const
{
    OptionsSettings options(options_path);
    if (!options.has_room_to_save())
        return Error::NoSpace;
    write(settings, options);
    const ErrorCode result = options.save();
    if (result != Error::Success)
        write(m_settings, options); // or the refused ones would be saved with the next change of the file
    return result;
}

ErrorCode LoggerConfig::set(const LoggerSettings& settings, const std::wstring& options_path)
{
    MutexLock lock(m_mutex);
    // A service that cannot open its log database does not start, so no path is saved untried.
    if (apply_database(settings) != Error::Success)
        return Error::Failure;
    const ErrorCode result = save(settings, options_path);
    if (result != Error::Success) {
        apply_database(m_settings);
        return result;
    }
    apply_syslog(settings);
    m_settings = settings;
    return Error::Success;
}

ErrorCode LoggerConfig::apply_database(const LoggerSettings& settings)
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
    m_text.set_size_limit(settings.txt_file_size); // which its next entry looks at
    return Error::Success;
}

void LoggerConfig::apply_syslog(const LoggerSettings& settings)
{
    if (!settings.mode_syslog) {
        m_syslog.stop();
        return;
    }
    m_syslog.clear_addresses();
    m_syslog.set_level(settings.syslog_level);
    m_syslog.add_address(settings.address_syslog); // a refused one leaves no receiver
    m_syslog.start();
}
