#include "gui/messages/RequestError.h"

#include "gui/messages/MessageBox.h"

void showRequestError(QWidget* window, const ConnectionInterface* connection, const QString& text)
{
    if (!connection || connection->isConnected())
        showCriticalBox(window, messageBoxTitle(QObject::tr("Error")), text, QMessageBox::Ok);
}
