#include "plugins/container/plugin/ErrorBoxes.h"

#include "gui/messages/MessageBox.h"
#include "gui/messages/RequestError.h"
#include "plugins/container/requests/ContainerPluginManager.h"

#include <QCoreApplication>

bool isServiceLost()
{
    const ConnectionInterface* connection = ContainerPluginManager::instance()->connection();
    return connection && !connection->isConnected();
}

QString errorTitle()
{
    return QCoreApplication::translate("ContPlugin", "Error");
}

void showError(QWidget* window, const QString& text)
{
    if (!isServiceLost())
        showCriticalBox(window, errorTitle(), text, QMessageBox::Ok);
}

void showProductError(QWidget* window, const QString& text)
{
    showRequestError(window, ContainerPluginManager::instance()->connection(), text);
}
