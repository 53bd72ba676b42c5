// CryptoHeaderInfo.h
// What the header of a crypto object says: which object it is, how its data is encrypted, and
// every protection of its key. The cipher, data and transform values belong to the crypto objects
// and the disk-encryption driver; the header keeps them as they are.
#pragma once

#include "common/values/DateTime.h"
#include "common/values/Guid.h"
#include "common/values/Version.h"
#include "crypto/keys/KeyContainerCert.h"
#include "crypto/keys/KeyContainerCertList.h"
#include "crypto/keys/KeyContainerPassword.h"

#include <string>

// The cipher mode of all that the disk-encryption driver opens. The system partition has others.
inline constexpr uint32_t DriverCipherMode = 4;

struct CryptoHeaderInfo {
    Guid guid;
    Version version; // of the header's format; an object keeps the one that it was made with
    DateTime created; // the header keeps its seconds, not its zone
    std::wstring description;
    uint32_t cipher_id = 0;    // the header keeps 16 bits
    uint64_t cipher_param = 0; // the header keeps 32 bits
    uint32_t cipher_mode = 0;  // 0 to 5
    uint32_t data_type = 0;    // 0 to 3, see is_transforming()
    uint64_t data_offset = 0;
    uint64_t data_size = 0; // bytes
    uint64_t transform_first = 0;
    uint64_t transform_second = 0;
    KeyContainerPassword password;
    KeyContainerCertList certs; // any one group opens the object
    KeyContainerCert master;    // the administrators' certificates, needed all together

    // Everything but the GUID.
    void clear();

    // A conversion in progress: only then do the transform values mean anything.
    bool is_transforming() const { return data_type == 1 || data_type == 3; }
};
