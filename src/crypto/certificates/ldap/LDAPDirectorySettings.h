// LDAPDirectorySettings.h
// The directories for certificate searches as they are stored and sent: one masked blob.
// Without any directory the blob is empty, whatever else is set.
#pragma once

#include "crypto/certificates/ldap/LDAPDirectoryList.h"

struct LDAPDirectorySettings {
    LDAPDirectoryList directories;
    uint16_t priority = 0; // 1: the service's own directories go before the centrally managed ones
    LDAPAccount account;   // for directories without their own

    static ErrorCode encode(const LDAPDirectorySettings& settings, std::vector<uint8_t>& blob);

    // After a failure the list holds the directories before the fault.
    static ErrorCode decode(LDAPDirectorySettings& settings, const std::vector<uint8_t>& blob);
};
