// NewKeyProtection.h
// What every request that creates an encrypted object says about the object's key.
#pragma once

#include "common/memory/Password.h"
#include "crypto/certificates/Cert.h"
#include "protocol/records/KeyBytes.h"

struct NewKeyProtection {
    Password password; // empty for none
    CertList certificates;
    KeyMaterial key_bytes; // empty lets the service draw a random key
};
