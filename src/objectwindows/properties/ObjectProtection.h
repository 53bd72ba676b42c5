// ObjectProtection.h
// Gives an object another password or other certificates.
#pragma once

#include "crypto/certificates/Cert.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"
#include "gui/passwords/WipeString.h"

class ObjectManager;

class ObjectProtection {
public:
    bool changePassword = false;
    WipedString newPassword; // empty takes the password protection away
    WipedString oldPassword; // may be empty: the user is asked where it is needed
    bool changeCertificates = false;
    CertList added;
    std::list<CertID> kept; // of the present certificates

    // The service does it, or this program with the key that the user's certificate or password opens.
    // After a failure `error` is for the user; it is empty when he has read it already or has cancelled.
    ErrorCode applyTo(ObjectManager& requests, uint32_t id, QString& error) const;

private:
    ErrorCode protectAnew(ObjectManager& requests, uint32_t id, QString& error) const;
    ErrorCode wrapForCertificates(const KeyMaterial& key, KeyContainerCertList& certificates) const;
    ErrorCode wrapWithPassword(const KeyMaterial& key, KeyContainerPassword& password) const;
};
