// LDAPDirectoriesManager.h
// Reads and writes the directory settings that the service keeps. Each request answers Success, or the
// code of the failure with a text for the user.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "crypto/certificates/ldap/LDAPDirectorySettings.h"

#include <QString>

class LDAPDirectoriesManager {
public:
    // `local`: the service's own settings, which clients may change. Otherwise the ones in force: central
    // management may have set them, and nobody can change them here.
    LDAPDirectoriesManager(ConnectionInterface* connection, bool local)
        : m_connection(connection), m_parameter(local ? L"local_ldap_directories" : L"ldap_directories")
    {
    }

    // Without any directory on the service's side the other settings stay as they were.
    ErrorCode requestSettings(LDAPDirectorySettings& settings, QString& text) const;
    ErrorCode sendSettings(const LDAPDirectorySettings& settings, QString& text) const;

    // Whether the own settings go before the central ones.
    ErrorCode requestLdapDirsPriority(bool& priority, QString& text) const;

private:
    ConnectionInterface* m_connection; // the program's
    std::wstring m_parameter;
};
