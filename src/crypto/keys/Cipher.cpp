#include "crypto/keys/Cipher.h"

#include "crypto/keys/CipherGost.h"
#include "crypto/keys/CipherRSA.h"

std::unique_ptr<Cipher> Cipher::create(const Cert& cert)
{
    switch (cert.key_algorithm()) {
    case CertKeyAlgorithm::Rsa: return std::make_unique<CipherRSA>(cert);
    case CertKeyAlgorithm::GostR3410: return std::make_unique<CipherGost>(cert);
    case CertKeyAlgorithm::Other: break;
    }
    return nullptr;
}

ErrorCode Cipher::open_public_key(CryptProvider& provider, DWORD& type, CryptKey& key) const
{
    auto found = m_calls.find_provider(m_cert.get_public_key_alg_id(), m_cert.get_public_key_length(), type);
    if (!found)
        return Error::NotFound;
    provider = std::move(*found);
    CERT_PUBLIC_KEY_INFO& info = m_cert.context()->pCertInfo->SubjectPublicKeyInfo;
    const DWORD encoding = X509_ASN_ENCODING | PKCS_7_ASN_ENCODING;
    return m_calls.import_public_key(provider.handle(), encoding, &info, key.receive()) ? Error::Success : Error::Failure;
}

ErrorCode Cipher::open_private_key(CryptProvider& provider, CryptKey& key) const
{
    const DWORD flags = CRYPT_ACQUIRE_COMPARE_KEY_FLAG | CRYPT_ACQUIRE_USE_PROV_INFO_FLAG
        | CryptProvider::silent(CRYPT_ACQUIRE_SILENT_FLAG);
    HCRYPTPROV_OR_NCRYPT_KEY_HANDLE handle = 0;
    DWORD key_spec = 0;
    BOOL must_release = FALSE;
    if (!m_calls.acquire_private_key(m_cert.context(), flags, nullptr, &handle, &key_spec, &must_release))
        return Error::NothingAvailable;
    provider = CryptProvider(handle, must_release);
    if (!covers_key_spec(key_spec, AT_KEYEXCHANGE))
        return Error::NothingAvailable;
    return m_calls.get_user_key(provider.handle(), AT_KEYEXCHANGE, key.receive()) ? Error::Success : Error::Failure;
}
