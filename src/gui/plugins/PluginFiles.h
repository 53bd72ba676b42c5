// PluginFiles.h
// What the folder "plugins" beside the program holds. Several windows look for their own kind among it.
#pragma once

#include <QObjectList>
#include <QStringList>
#include <QtPlugin>

// One object for each plug-in of this kind, in the order of the files' names. Files of other kinds are not even loaded,
// nor are those of another version of the program, which would end this one.
// The objects stay for as long as the program runs.
QObjectList loadPluginFiles(const char* interface_id);

// The plug-ins of this kind that another version of the program has brought: "name.dll 21.10.0.0".
QStringList pluginFilesOfOtherVersions(const char* interface_id);

template <typename Interface>
QList<Interface*> loadPluginsOf()
{
    QList<Interface*> plugins;
    for (QObject* object : loadPluginFiles(qobject_interface_iid<Interface*>()))
        if (auto* plugin = qobject_cast<Interface*>(object))
            plugins += plugin;
    return plugins;
}
