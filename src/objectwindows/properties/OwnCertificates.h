// OwnCertificates.h
// Whether users can still open what only certificates protect.
#pragma once

#include "crypto/certificates/CertID.h"

#include <QString>
#include <list>

struct NamedCertificate {
    CertID id;
    QString name;
};

// For the user, when a certificate of his own is among them and none of his private keys opens anything. Else empty:
// nobody can tell what other people's keys are good for.
QString uselessCertificateText(const std::list<NamedCertificate>& certificates);
