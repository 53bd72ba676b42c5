// UserCertificates.h
// Protects a key with certificates of a user, which are named by their serial numbers.
#pragma once

#include "common/users/UserToken.h"
#include "crypto/keys/KeyContainerCertList.h"

#include <string>
#include <vector>

// Looks in the store of the token's user, or of the service when it is empty. `missing` gets the numbers that
// are not there.
ErrorCode add_certs_by_serial(const UserToken& user, const std::vector<std::string>& serials, const KeyMaterial& key,
                              KeyContainerCertList& certificates, std::vector<std::string>& missing);
