#include "gui/plugins/PluginFiles.h"

#include <QCoreApplication>
#include <QDir>
#include <QPluginLoader>

QObjectList loadPluginFiles(const char* interface_id)
{
    QObjectList plugins;
    const QDir folder(QCoreApplication::applicationDirPath() + QStringLiteral("/plugins"));
    for (const QFileInfo& file : folder.entryInfoList(QDir::Files, QDir::Name | QDir::IgnoreCase)) {
        QPluginLoader loader(file.absoluteFilePath());
        if (loader.metaData().value(QStringLiteral("IID")) != QLatin1String(interface_id))
            continue;
        if (QObject* plugin = loader.instance())
            plugins += plugin;
    }
    return plugins;
}
