#include "plugins/container/wizards/ContainerFileDialogs.h"

#include "common/paths/ContainerExtension.h"
#include "gui/files/ChooseFile.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QObject>

QString containerExtension()
{
    return QString::fromWCharArray(ContainerExtension);
}

QString chooseContainerFile(QWidget* parent, const QString& start)
{
    return chooseFile(parent, ContainerPluginManager::instance()->connection(),
                      {QObject::tr("Choose of cryptocontainer"), start,
                       QObject::tr("Cryptocontainer file (%1)").arg(QStringLiteral("*.") + containerExtension())});
}

QString chooseNewContainerFile(QWidget* parent)
{
    return chooseNewFile(parent, ContainerPluginManager::instance()->connection(),
                         {QObject::tr("Cryptoconainer name"), documentsFolder(),
                          QObject::tr("Cryptocontainers (%1)").arg(QStringLiteral("*.") + containerExtension())});
}
