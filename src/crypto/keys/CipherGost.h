// CipherGost.h
// GOST R 34.10-2001: the data is encrypted with a new session key, which travels behind it,
// encrypted for an ephemeral key and the certificate's key. The provider is a separate product.
#pragma once

#include "crypto/keys/Cipher.h"

class CipherGost final : public Cipher {
public:
    explicit CipherGost(const Cert& cert, const CryptoCalls& calls = {}) : Cipher(cert, calls) {}

    ErrorCode wrap(SecretBytes& data) const override;
    ErrorCode unwrap(SecretBytes& data) const override;

private:
    ErrorCode agree_on_key(const CryptProvider& provider, const std::vector<uint8_t>& public_blob, HCRYPTKEY own_key,
                           CryptKey& agreement) const;
    ErrorCode read_vector(HCRYPTKEY session, std::vector<uint8_t>& vector) const;
    ErrorCode export_key(HCRYPTKEY key, HCRYPTKEY protector, DWORD blob_type, std::vector<uint8_t>& blob) const;
};
