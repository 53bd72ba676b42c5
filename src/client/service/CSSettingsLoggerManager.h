// CSSettingsLoggerManager.h
// Reads and stores what the service logs and where. Made for one use.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "protocol/records/LoggerSettings.h"

#include <QString>

class CSSettingsLoggerManager {
public:
    explicit CSSettingsLoggerManager(ConnectionInterface* connection) : m_connection(connection) {}

    // Both answer Success, or the code of the failure with a text for the user. A failure leaves the settings alone.
    ErrorCode getLoggerParams(LoggerSettings& settings, QString& errorText) const;
    ErrorCode setLoggerParams(const LoggerSettings& settings, QString& errorText) const;

private:
    ConnectionInterface* m_connection;
};
