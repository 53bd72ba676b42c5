#include "gui/messages/RequestError.h"

#include "gui/messages/MessageBox.h"

void showRequestError(QWidget* window, const ConnectionInterface* connection, const QString& text)
{
    if (!isServiceLost(connection))
        showCriticalBox(window, messageBoxTitle(QObject::tr("Error")), text, QMessageBox::Ok);
}

void showPlainRequestError(QWidget* window, const ConnectionInterface* connection, const QString& text)
{
    if (!isServiceLost(connection))
        showCriticalBox(window, QObject::tr("Error"), text, QMessageBox::Ok);
}
