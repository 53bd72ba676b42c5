#include "plugins/container/wizards/ContainerFileDialogs.h"

#include "gui/files/ChooseFile.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QObject>

namespace {

QString filter_for(const QString& extension)
{
    return QObject::tr("Cryptocontainer file (%1)").arg(QStringLiteral("*.") + extension);
}

}

QString chooseContainerFile(QWidget* parent, const QString& start, const QString& extension)
{
    return chooseFile(parent, ContainerPluginManager::instance()->connection(),
                      {QObject::tr("Choose of cryptocontainer"), start, filter_for(extension)});
}

QString chooseNewContainerFile(QWidget* parent)
{
    return chooseNewFile(parent, ContainerPluginManager::instance()->connection(),
                         {QObject::tr("Cryptoconainer name"), documentsFolder(), QObject::tr("Cryptocontainers (*.ovk)")});
}
