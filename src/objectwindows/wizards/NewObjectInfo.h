// NewObjectInfo.h
// What users decide about every new encrypted object. Each kind of objects adds what else it needs.
#pragma once

#include "crypto/certificates/Cert.h"
#include "crypto/keys/KeyMaterial.h"
#include "gui/passwords/WipeString.h"

struct NewObjectInfo {
    QString label;
    QString description;
    int algorithm = 0; // as the service lists them
    QString algorithmName;
    QString password; // empty for none
    char letter = 0;  // of the new drive, 0 for none
    CertList certificates;
    KeyMaterial random; // becomes the key; without any the service draws one

    ~NewObjectInfo() { wipeString(password); }
};
