#include "mainwindow/window/ObjectPlugins.h"

#include "gui/plugins/PluginFiles.h"
#include "gui/plugins/VSKPluginInterface.h"

#include <QCoreApplication>
#include <QProgressDialog>

QList<VSKPluginInterface*> loadObjectPlugins(QObject* main_window, int language, ConnectionInterface* connection)
{
    const auto plugins = loadPluginsOf<VSKPluginInterface>();
    for (VSKPluginInterface* plugin : plugins)
        plugin->init(main_window, language, connection);
    return plugins;
}

void addObjectsFromFiles(const QList<VSKPluginInterface*>& plugins, const QStringList& paths, QWidget* window)
{
    const auto offer = [&](const QString& path) {
        for (VSKPluginInterface* plugin : plugins)
            if (plugin->addObjectFromFile(path))
                return;
    };
    if (paths.size() == 1)
        return offer(paths.front());

    QProgressDialog progress(QCoreApplication::translate("Navigator", "Add cryptoobjects..."), {}, 0, paths.size(), window,
                             Qt::Tool | Qt::CustomizeWindowHint);
    progress.setFixedSize(400, 60);
    progress.show();
    for (int i = 0; i < paths.size(); ++i) {
        offer(paths[i]);
        progress.setValue(i);
        QCoreApplication::processEvents();
    }
    progress.setValue(paths.size());
}
