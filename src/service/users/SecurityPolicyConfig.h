// SecurityPolicyConfig.h
// The file that keeps a user's security policy: AA BB CC, 16-bit version, the policy in section 0
// and a GOST R 34.11-94 digest of everything before it in section 1.
#pragma once

#include "common/results/ErrorCode.h"

class File;
class SecurityPolicy;

class SecurityPolicyConfig {
public:
    static ErrorCode write_security_policy(File& file, const SecurityPolicy& policy);

    // UnsupportedFormat, UnsupportedVersion, NotEnoughData when the file ends before its digest,
    // DigestMismatch when it was changed. A failure may leave the policy partly filled.
    static ErrorCode read_security_policy(File& file, SecurityPolicy& policy);
};
