// CipherRSA.h
// RSA with PKCS#1 v1.5 blocks. Data of any length becomes as many blocks of the key's length as
// it needs, each with its least significant byte first, as CryptoAPI has it.
#pragma once

#include "crypto/keys/Cipher.h"

#include <functional>

class CipherRSA final : public Cipher {
public:
    explicit CipherRSA(const Cert& cert, const CryptoCalls& calls = {}) : Cipher(cert, calls) {}

    ErrorCode wrap(SecretBytes& data) const override;
    ErrorCode unwrap(SecretBytes& data) const override;

private:
    // Replaces `length` bytes of the block by the shorter text.
    using DecryptBlock = std::function<bool(SecretBytes& block, DWORD& length)>;
    ErrorCode unwrap_blocks(SecretBytes& data, const DecryptBlock& decrypt) const;
    ErrorCode unwrap_by_cng(SecretBytes& data) const;

    size_t block_length() const { return m_cert.get_public_key_length() / 8; }
};
