// ServiceRequests.h
// What a GUI program asks about the service and its own user. Each request answers Success, or the code
// of the failure with a text for the user; what it was to fill is empty then.
#pragma once

#include "client/requests/ConnectionInterface.h"
#include "crypto/certificates/Cert.h"
#include "protocol/records/Permissions.h"

#include <QString>

class ServiceRequests {
public:
    explicit ServiceRequests(ConnectionInterface* connection = nullptr) : m_connection(connection) {}
    void setConnection(ConnectionInterface* connection) { m_connection = connection; }

    ErrorCode getPermissions(Permissions& permissions, QString& text) const;
    ErrorCode getControlModeInfo(int& mode, int& connected, QString& server_name, QString& text) const;

    // Appends; after a failure the certificates before it are there.
    ErrorCode getUserMasterCerts(CertList& certs, QString& text) const;

    ErrorCode activateRedButton(QString& text) const;

    // The service keeps the object descriptions fresh for as long as this connection lasts.
    ErrorCode setObjectsDataUpdating(QString& text) const;

    // NotConnected when there is no such password, or it is switched off. No text: the caller goes on without the digest.
    ErrorCode getRBWrongPassHash(std::vector<uint8_t>& digest) const;

private:
    ErrorCode ask(const CPMessage& request, CPMessage& reply, const QString& prefix, QString& text) const;
    bool wrongPasswordIsOff() const;

    ConnectionInterface* m_connection; // the program's
};
