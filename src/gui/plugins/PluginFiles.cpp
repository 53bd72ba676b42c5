#include "gui/plugins/PluginFiles.h"

#include <QCoreApplication>
#include <QDir>
#include <QPluginLoader>

#include <algorithm>
#include <vector>
#include <windows.h>

namespace {

QFileInfoList files_of(const char* interface_id)
{
    const QDir folder(QCoreApplication::applicationDirPath() + QStringLiteral("/plugins"));
    QFileInfoList files = folder.entryInfoList(QDir::Files, QDir::Name | QDir::IgnoreCase);
    const auto is_other = [interface_id](const QFileInfo& file) {
        return QPluginLoader(file.absoluteFilePath()).metaData().value(QStringLiteral("IID")) != QLatin1String(interface_id);
    };
    files.erase(std::remove_if(files.begin(), files.end(), is_other), files.end());
    return files;
}

// As Windows shows it among a file's properties. Empty for a file that has none.
QString version_of(const QString& file)
{
    const std::wstring path = QDir::toNativeSeparators(file).toStdWString();
    std::vector<uint8_t> record(GetFileVersionInfoSizeW(path.c_str(), nullptr));
    VS_FIXEDFILEINFO* version = nullptr;
    UINT size = 0;
    if (record.empty() || !GetFileVersionInfoW(path.c_str(), 0, DWORD(record.size()), record.data())
        || !VerQueryValueW(record.data(), L"\\", reinterpret_cast<void**>(&version), &size))
        return {};
    return QStringLiteral("%1.%2.%3.%4")
        .arg(HIWORD(version->dwFileVersionMS)).arg(LOWORD(version->dwFileVersionMS))
        .arg(HIWORD(version->dwFileVersionLS)).arg(LOWORD(version->dwFileVersionLS));
}

bool is_of_other_version(const QFileInfo& file)
{
    static const QString own_version = version_of(QCoreApplication::applicationFilePath());
    return version_of(file.absoluteFilePath()) != own_version;
}

}

QObjectList loadPluginFiles(const char* interface_id)
{
    QObjectList plugins;
    for (const QFileInfo& file : files_of(interface_id))
        if (!is_of_other_version(file))
            if (QObject* plugin = QPluginLoader(file.absoluteFilePath()).instance())
                plugins += plugin;
    return plugins;
}

QStringList pluginFilesOfOtherVersions(const char* interface_id)
{
    QStringList names;
    for (const QFileInfo& file : files_of(interface_id))
        if (is_of_other_version(file))
            names += (file.fileName() + QLatin1Char(' ') + version_of(file.absoluteFilePath())).trimmed();
    return names;
}
