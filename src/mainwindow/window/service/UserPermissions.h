// UserPermissions.h
// What the service lets the user do. Everything that offers commands for it hears of each change.
#pragma once

#include <QList>

class ConnectionInterface;
class Permissions;
class QString;
class SkiffLauncher;
class VSKPluginInterface;

class UserPermissions {
public:
    UserPermissions(ConnectionInterface& connection, const QList<VSKPluginInterface*>& plugins, SkiffLauncher& archives);

    void load(QString& error); // none after a failure
    void clear();

private:
    void set(const Permissions& permissions);

    ConnectionInterface& m_connection;
    const QList<VSKPluginInterface*>& m_plugins;
    SkiffLauncher& m_archives;
};
