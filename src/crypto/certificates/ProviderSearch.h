// ProviderSearch.h
// Finds a CryptoAPI provider among those installed on the computer, the first one that fits.
#pragma once

#include "crypto/certificates/CryptProvider.h"

#include <optional>

// NotFound past the last provider. A provider that cannot be opened raises ErrorCodeException,
// here and in the two searches below.
ErrorCode crypt_provider_by_index(DWORD index, CryptProvider& provider);

std::optional<CryptProvider> crypt_find_provider_for_alg(ALG_ID alg_id, uint32_t key_length);

// The length counts for the algorithm that is named second.
std::optional<CryptProvider> crypt_find_provider_for_pair(const std::string& any_length_name,
                                                          const std::string& name, uint32_t key_length);

// For a public key: its length must lie in the algorithm's range. Providers that cannot be opened
// are passed over.
std::optional<CryptProvider> crypt_find_provider_for_key(ALG_ID alg_id, uint32_t key_length, DWORD& type);
