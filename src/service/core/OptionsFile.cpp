#include "service/core/OptionsFile.h"

#include "common/settings/OptionsSettings.h"

namespace {

const QString ldap_dirs = QStringLiteral("ldap_dirs");
const QString automount_mode = QStringLiteral("automount_mode");

}

template <class Work> ErrorCode OptionsFile::read_group(Work work) const
{
    OptionsSettings settings(m_path);
    if (settings.status() == QSettings::AccessError)
        return Error::AccessDenied;
    settings.beginGroup(QStringLiteral("TOVEX"));
    work(settings);
    settings.endGroup();
    return settings.status() == QSettings::NoError ? Error::Success : Error::MalformedData;
}

ErrorCode OptionsFile::write(const QString& key, const QVariant& value) const
{
    return change_options(m_path, [&](QSettings& settings) { settings.setValue(QStringLiteral("TOVEX/") + key, value); });
}

ErrorCode OptionsFile::read_options(Options& options) const
{
    return read_group([&](QSettings& settings) {
        const auto text = [&](const QString& key, const char* missing = "") {
            return settings.value(key, QString::fromLatin1(missing)).toString();
        };
        options.control_center = text(QStringLiteral("control_center")).toLatin1().toStdString();
        options.group = text(QStringLiteral("group")).toStdWString();
        options.automount_mode = text(automount_mode, "enable").toLatin1().toStdString();
        options.shadow_folder = text(QStringLiteral("shadow_tmp_dir_path")).toStdWString();
    });
}

ErrorCode OptionsFile::write_automount_mode(const std::string& mode) const
{
    return write(automount_mode, QString::fromStdString(mode));
}

ErrorCode OptionsFile::read_ldap_dirs(std::vector<uint8_t>& bytes) const
{
    return read_group([&](QSettings& settings) {
        const QByteArray value = settings.value(ldap_dirs, QByteArray()).toByteArray();
        bytes.assign(value.begin(), value.end());
    });
}

ErrorCode OptionsFile::write_ldap_dirs(const std::vector<uint8_t>& bytes) const
{
    return write(ldap_dirs, QByteArray(reinterpret_cast<const char*>(bytes.data()), int(bytes.size())));
}
