// Cipher.h
// Wraps bytes with a certificate's public key and unwraps them with its private key.
// Both replace `data`, which stays as it was after a failure. Keys and providers are taken for
// each call alone.
#pragma once

#include "common/memory/SecretBytes.h"
#include "crypto/certificates/Cert.h"
#include "crypto/keys/CryptoCalls.h"

#include <memory>

class Cipher {
public:
    virtual ~Cipher() = default;

    // None when the certificate's key cannot protect another one.
    static std::unique_ptr<Cipher> create(const Cert& cert);

    virtual ErrorCode wrap(SecretBytes& data) const = 0;
    virtual ErrorCode unwrap(SecretBytes& data) const = 0;

protected:
    Cipher(const Cert& cert, const CryptoCalls& calls) : m_cert(cert), m_calls(calls) {}

    ErrorCode open_public_key(CryptProvider& provider, DWORD& type, CryptKey& key) const;
    // NothingAvailable without a private key that is made for key exchange.
    ErrorCode open_private_key(CryptProvider& provider, CryptKey& key) const;

    const Cert m_cert;
    const CryptoCalls m_calls;
};
