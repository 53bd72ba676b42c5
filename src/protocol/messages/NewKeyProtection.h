// NewKeyProtection.h
// What every request that creates an encrypted object says about the object's key.
#pragma once

#include "crypto/certificates/Cert.h"
#include "protocol/records/KeyBytes.h"

struct NewKeyProtection {
    std::wstring password; // empty for none
    CertList certificates;
    KeyMaterial key_bytes; // empty lets the service draw a random key
};
