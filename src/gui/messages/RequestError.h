// RequestError.h
// Tells the user that the service has not done what a window asked. Silent when the service has left: the main window
// has told that already, and may have closed the window that asked.
#pragma once

#include "client/requests/ConnectionInterface.h"

class QString;
class QWidget;

inline bool isServiceLost(const ConnectionInterface* connection)
{
    return connection && !connection->isConnected();
}

void showRequestError(QWidget* window, const ConnectionInterface* connection, const QString& text);
void showPlainRequestError(QWidget* window, const ConnectionInterface* connection, const QString& text); // titled "Error"
