#include "updates/PackageSignature.h"

#include "crypto/certificates/Cert.h"

#include <softpub.h>
#include <wintrust.h>

namespace {

GUID verification = WINTRUST_ACTION_GENERIC_VERIFY_V2;

// Keeps what Windows found out about the signer while it lives.
class Verification {
public:
    explicit Verification(const std::wstring& path)
    {
        m_file.cbStruct = sizeof m_file;
        m_file.pcwszFilePath = path.c_str();
        m_data.cbStruct = sizeof m_data;
        m_data.dwUIChoice = WTD_UI_NONE;
        m_data.fdwRevocationChecks = WTD_REVOKE_NONE;
        m_data.dwUnionChoice = WTD_CHOICE_FILE;
        m_data.pFile = &m_file;
        m_data.dwStateAction = WTD_STATEACTION_VERIFY;
        m_result = WinVerifyTrust(nullptr, &verification, &m_data);
    }
    ~Verification()
    {
        m_data.dwStateAction = WTD_STATEACTION_CLOSE;
        WinVerifyTrust(nullptr, &verification, &m_data);
    }
    Verification(const Verification&) = delete;
    Verification& operator=(const Verification&) = delete;

    bool is_valid() const { return m_result == ERROR_SUCCESS; }

    Cert signer() const // may be empty
    {
        Cert cert;
        CRYPT_PROVIDER_SGNR* const signer = provider() ? WTHelperGetProvSignerFromChain(provider(), 0, FALSE, 0) : nullptr;
        if (signer && signer->csCertChain > 0)
            cert.attach(signer->pasCertChain[0].pCert);
        return cert;
    }
    HCERTSTORE sent_certificates() const { return provider() && provider()->chStores > 0 ? provider()->pahStores[0] : nullptr; }

private:
    CRYPT_PROVIDER_DATA* provider() const { return WTHelperProvDataFromStateData(m_data.hWVTStateData); }

    WINTRUST_FILE_INFO m_file{};
    WINTRUST_DATA m_data{};
    LONG m_result;
};

// Not left to the verification above: it names a single fault, which may be that another list could not be reached. That
// alone is no reason against a package.
bool is_revoked(const Cert& signer, HCERTSTORE issuers)
{
    CERT_CHAIN_PARA any_usage{};
    any_usage.cbSize = sizeof any_usage;
    PCCERT_CHAIN_CONTEXT chain = nullptr;
    if (!CertGetCertificateChain(nullptr, signer.context(), nullptr, issuers, &any_usage,
                                 CERT_CHAIN_REVOCATION_CHECK_CHAIN_EXCLUDE_ROOT, nullptr, &chain))
        return true;
    const bool revoked = chain->TrustStatus.dwErrorStatus & CERT_TRUST_IS_REVOKED;
    CertFreeCertificateChain(chain);
    return revoked;
}

}

bool isSignedBy(const std::wstring& path, const std::wstring& publisher)
{
    const Verification checked(path);
    if (publisher.empty() || !checked.is_valid())
        return false;
    const Cert signer = checked.signer();
    return !signer.is_empty() && signer.get_subject_name() == publisher && !is_revoked(signer, checked.sent_certificates());
}
