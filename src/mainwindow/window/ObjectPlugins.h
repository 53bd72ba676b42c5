// ObjectPlugins.h
// The plug-ins that bring the encrypted objects. They are in the folder "plugins" beside the program, among the
// pages of the settings, and stay loaded for as long as the program runs.
#pragma once

#include <QList>

class ConnectionInterface;
class QObject;
class QWidget;
class VSKPluginInterface;

// In the order of their file names, which is the order in which they are asked. Files that are none are passed over.
QList<VSKPluginInterface*> loadObjectPlugins(QObject* main_window, int language, ConnectionInterface* connection);

// Each file goes to the first plug-in that wants it.
void addObjectsFromFiles(const QList<VSKPluginInterface*>& plugins, const QStringList& paths, QWidget* window);
