// CipherRSA.h
// RSA with PKCS#1 v1.5 blocks. Data of any length becomes as many blocks of the key's length as
// it needs, each with its least significant byte first, as CryptoAPI has it.
#pragma once

#include "crypto/keys/Cipher.h"

class CipherRSA final : public Cipher {
public:
    explicit CipherRSA(const Cert& cert, const CryptoCalls& calls = {}) : Cipher(cert, calls) {}

    ErrorCode wrap(SecretBytes& data) const override;
    ErrorCode unwrap(SecretBytes& data) const override;

private:
    size_t block_length() const { return m_cert.get_public_key_length() / 8; }
};
