#include "updates/WebUpdater.h"

#include "common/files/SystemOwnership.h"
#include "common/settings/ConfigIni.h"
#include "common/settings/ProductInfo.h"
#include "common/settings/SettingsFile.h"
#include "gui/network/Http.h"

#include <QLocale>
#include <QXmlStreamReader>
#include <memory>

namespace {

constexpr const char* Group = "update"; // of config.ini
// What Qt reads as Qt::TextDate in every language.
const QString date_format = QStringLiteral("ddd MMM d HH:mm:ss yyyy");

struct Answer {
    QString version;
    QString update_version;
    UpdatePackage installer;
};

UpdatePackage read_package(const QXmlStreamAttributes& attributes)
{
    const auto text = [&](const char* name) { return attributes.value(QLatin1String(name)).toString(); };
    return {QUrl(text("src") + QStringLiteral("&platform=64")), text("name"), text("size").toLongLong()};
}

// Of a broken answer nothing counts.
Answer read_answer(const QString& text)
{
    Answer answer;
    QXmlStreamReader xml(text);
    xml.readNextStartElement();
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("version")) {
            answer.version = xml.readElementText(QXmlStreamReader::SkipChildElements);
        } else if (xml.name() == QLatin1String("version_kb")) {
            answer.update_version = xml.readElementText(QXmlStreamReader::SkipChildElements);
        } else {
            if (xml.name() == QLatin1String("download_msi"))
                answer.installer = read_package(xml.attributes());
            xml.skipCurrentElement();
        }
    }
    return xml.hasError() ? Answer() : answer;
}

}

QString currentProductVersion()
{
    return QString::fromStdWString(get_product_info().version);
}

bool isOlderVersion(const QString& version, const QString& than)
{
    const QStringList left = version.split(QLatin1Char('.')), right = than.split(QLatin1Char('.'));
    for (int i = 0; i < qMin(left.size(), right.size()); ++i) {
        bool left_is_number = false, right_is_number = false;
        const qulonglong left_number = left[i].toULongLong(&left_is_number);
        const qulonglong right_number = right[i].toULongLong(&right_is_number);
        if (left_is_number && right_is_number) {
            if (left_number != right_number)
                return left_number < right_number;
        } else if (left[i] != right[i]) {
            return left[i] < right[i];
        }
    }
    return left.size() < right.size();
}

WebUpdater::WebUpdater()
    : m_server(QString::fromStdWString(get_product_info().online_page)),
      m_last_check(QDateTime::currentDateTime()),
      m_available_version(currentProductVersion())
{
    loadSettings();
}

void WebUpdater::loadSettings()
{
    const auto own = open_config_group(FolderKind::UserAppData, Group);
    const auto common = open_config_group(FolderKind::CommonAppData, Group);
    const auto stored = [&](const char* name, const QVariant& when_missing) {
        const QString key = QLatin1String(name);
        const QVariant everybodys = common ? common->value(key, when_missing) : when_missing;
        return own ? own->value(key, everybodys) : everybodys;
    };
    m_check_mode = stored("check", AskFirst).toInt();
    m_last_check = QDateTime::fromString(stored("date", {}).toString(), Qt::TextDate);
    m_available_version = stored("version", currentProductVersion()).toString();
    m_available_update_version = stored("version_kb", {}).toString();
}

ErrorCode WebUpdater::saveSettings() const
{
    const auto settings = open_config_group(FolderKind::UserAppData, Group);
    if (!settings)
        return Error::PathNotFound;
    return settings->store({{QStringLiteral("check"), m_check_mode},
                            {QStringLiteral("date"), QLocale::c().toString(m_last_check, date_format)},
                            {QStringLiteral("version"), m_available_version},
                            {QStringLiteral("version_kb"), m_available_update_version}});
}

QString WebUpdater::expectedPublisher()
{
    const auto settings = open_config_group(FolderKind::CommonAppData, Group); // ordinary users cannot write there
    if (!settings || !belongs_to_system(settings->fileName().toStdWString()))
        return {};
    return settings->value(QStringLiteral("publisher")).toString();
}

bool WebUpdater::isNewVersionAvailable() const
{
    return isOlderVersion(currentProductVersion(), m_available_version);
}

bool WebUpdater::checkForUpdate()
{
    Http http;
    const QString query = QStringLiteral("do=check_update&prod_id=%1&version=%2")
                              .arg(get_product_info().edition)
                              .arg(currentProductVersion());
    if (http.get(nullptr, m_server, query) != 200)
        return false;
    const Answer answer = read_answer(http.result());
    if (answer.version.isEmpty())
        return false;
    m_installer = answer.installer;
    m_available_version = answer.version;
    m_available_update_version = answer.update_version;
    m_last_check = QDateTime::currentDateTime();
    (void)saveSettings(); // else the next start asks again
    return true;
}
