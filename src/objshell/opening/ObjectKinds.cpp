#include "objshell/opening/ObjectKinds.h"

#include "plugins/container/requests/ContainerMountTexts.h"
#include "plugins/container/requests/ContainerPluginManager.h"
#include "plugins/disk/requests/DiskMountTexts.h"
#include "plugins/disk/requests/DiskPluginManager.h"

#include <QCoreApplication>
#include <QFile>

bool ObjectKind::isInstalled() const
{
    return QFile::exists(QCoreApplication::applicationDirPath() + QStringLiteral("/plugins/") + QLatin1String(plugin));
}

const std::vector<ObjectKind>& objectKinds()
{
    static const std::vector<ObjectKind> kinds{
        {AutoMountDialog::Disk, "vsk_disk_plugin.dll", *DiskPluginManager::instance(), disk_mount_texts},
        {AutoMountDialog::Container, "vsk_container_plugin.dll", *ContainerPluginManager::instance(), container_mount_texts},
    };
    return kinds;
}
