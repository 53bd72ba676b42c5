#include "mainwindow/window/service/UserPermissions.h"

#include "client/service/ServiceRequests.h"
#include "gui/plugins/VSKPluginInterface.h"
#include "mainwindow/pages/SkiffLauncher.h"

UserPermissions::UserPermissions(ConnectionInterface& connection, const QList<VSKPluginInterface*>& plugins,
                                 SkiffLauncher& archives)
    : m_connection(connection), m_plugins(plugins), m_archives(archives)
{
}

void UserPermissions::load(QString& error)
{
    Permissions permissions;
    ServiceRequests(&m_connection).getPermissions(permissions, error);
    set(permissions);
}

void UserPermissions::clear()
{
    set(Permissions());
}

void UserPermissions::set(const Permissions& permissions)
{
    for (VSKPluginInterface* plugin : m_plugins)
        plugin->setPermissions(permissions, {});
    m_archives.setPermissions(permissions);
}
