// CryptoCalls.h
// The CryptoAPI functions that wrap and unwrap keys, as a table: providers for GOST keys are
// separate products, and a table of one's own can stand in for them.
#pragma once

#include "crypto/certificates/ProviderSearch.h"

#include <ncrypt.h>

struct CryptoCalls {
    decltype(&crypt_find_provider_for_key) find_provider = crypt_find_provider_for_key;
    decltype(&CryptAcquireCertificatePrivateKey) acquire_private_key = CryptAcquireCertificatePrivateKey;
    decltype(&CryptImportPublicKeyInfo) import_public_key = CryptImportPublicKeyInfo;
    decltype(&CryptGetUserKey) get_user_key = CryptGetUserKey;
    decltype(&CryptGenKey) generate_key = CryptGenKey;
    decltype(&CryptImportKey) import_key = CryptImportKey;
    decltype(&CryptExportKey) export_key = CryptExportKey;
    decltype(&CryptDestroyKey) destroy_key = CryptDestroyKey;
    decltype(&CryptGetKeyParam) get_key_param = CryptGetKeyParam;
    decltype(&CryptSetKeyParam) set_key_param = CryptSetKeyParam;
    decltype(&CryptEncrypt) encrypt = CryptEncrypt;
    decltype(&CryptDecrypt) decrypt = CryptDecrypt;
    decltype(&NCryptDecrypt) cng_decrypt = NCryptDecrypt;
    decltype(&NCryptFreeObject) cng_free = NCryptFreeObject;
};

// Owns a key of a provider; it must end before the provider does.
class CryptKey {
public:
    explicit CryptKey(const CryptoCalls& calls) : m_destroy(calls.destroy_key) {}
    CryptKey(const CryptKey&) = delete;
    CryptKey& operator=(const CryptKey&) = delete;
    ~CryptKey()
    {
        if (m_key)
            m_destroy(m_key);
    }

    operator HCRYPTKEY() const { return m_key; }
    HCRYPTKEY* receive() { return &m_key; } // for the one call that makes the key

private:
    decltype(&CryptDestroyKey) m_destroy;
    HCRYPTKEY m_key = 0;
};

// Owns a private key of Windows' newer storage.
class CngKey {
public:
    explicit CngKey(const CryptoCalls& calls) : m_calls(calls) {}
    CngKey(const CngKey&) = delete;
    CngKey& operator=(const CngKey&) = delete;
    ~CngKey()
    {
        if (m_must_free)
            m_calls.cng_free(m_key);
    }

    bool acquire(PCCERT_CONTEXT cert, DWORD flags)
    {
        DWORD key_spec = 0;
        return m_calls.acquire_private_key(cert, flags | CRYPT_ACQUIRE_ONLY_NCRYPT_KEY_FLAG, nullptr, &m_key, &key_spec, &m_must_free);
    }
    operator NCRYPT_KEY_HANDLE() const { return m_key; }

private:
    const CryptoCalls& m_calls;
    HCRYPTPROV_OR_NCRYPT_KEY_HANDLE m_key = 0;
    BOOL m_must_free = FALSE;
};
