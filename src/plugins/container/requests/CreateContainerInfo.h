// CreateContainerInfo.h
// What the user decided about a new container.
#pragma once

#include "crypto/certificates/Cert.h"
#include "crypto/keys/KeyMaterial.h"
#include "gui/passwords/WipeString.h"

struct CreateContainerInfo {
    QString path; // with its suffix
    QString label;
    QString description;
    uint64_t size = 0; // bytes
    int algorithm = 0; // as the service lists them
    QString password; // empty for none
    bool autoMount = false; // open it again after every start of Windows
    char letter = 0; // of the new drive, 0 for none
    CertList certificates;
    KeyMaterial random; // becomes the key; without any the service draws one

    ~CreateContainerInfo() { wipeString(password); }
};
