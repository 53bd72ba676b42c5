#include "plugins/container/wizards/ContainerFileDialogs.h"

#include "gui/files/ChooseFile.h"
#include "gui/text/PathText.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QObject>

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
