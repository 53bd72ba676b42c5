#include "gui/plugins/PluginFiles.h"

#include <QCoreApplication>
#include <QDir>
#include <QPluginLoader>

QObjectList loadPluginFiles()
{
    QObjectList plugins;
    const QDir folder(QCoreApplication::applicationDirPath() + QStringLiteral("/plugins"));
    for (const QFileInfo& file : folder.entryInfoList(QDir::Files, QDir::Name | QDir::IgnoreCase))
        if (QObject* plugin = QPluginLoader(file.absoluteFilePath()).instance())
            plugins += plugin;
    return plugins;
}
