// CSSettingsRedButtonManager.h
// Reads and stores what the red button does and what sets it off. Made for one use.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "protocol/records/RedButtonSettings.h"

#include <QString>

class CSSettingsRedButtonManager {
public:
    explicit CSSettingsRedButtonManager(ConnectionInterface* connection) : m_connection(connection) {}

    // Both answer Success, or the code of the failure with a text for the user. Settings that cannot be read are empty.
    ErrorCode getRBSettings(RedButtonSettings& settings, bool& fromCentralManagement, QString& errorText) const;
    ErrorCode setRBSettings(const RedButtonSettings& settings, QString& errorText) const;

private:
    ConnectionInterface* m_connection;
};
