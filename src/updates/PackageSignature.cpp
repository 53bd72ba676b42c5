#include "updates/PackageSignature.h"

#include "crypto/certificates/Cert.h"

#include <softpub.h>
#include <wintrust.h>

namespace {

GUID verification = WINTRUST_ACTION_GENERIC_VERIFY_V2;

// Keeps what Windows found out about the signer while it lives.
class Verification {
public:
    Verification(const std::wstring& path, DWORD revocation_checks)
    {
        m_file.cbStruct = sizeof m_file;
        m_file.pcwszFilePath = path.c_str();
        m_data.cbStruct = sizeof m_data;
        m_data.dwUIChoice = WTD_UI_NONE;
        m_data.fdwRevocationChecks = revocation_checks;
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
    bool is_revoked() const { return m_result == CERT_E_REVOKED || m_result == CRYPT_E_REVOKED; }

    Cert signer() const // may be empty
    {
        Cert cert;
        CRYPT_PROVIDER_DATA* const provider = WTHelperProvDataFromStateData(m_data.hWVTStateData);
        const CRYPT_PROVIDER_SGNR* const signer = provider ? WTHelperGetProvSignerFromChain(provider, 0, FALSE, 0) : nullptr;
        if (signer && signer->csCertChain > 0)
            cert.attach(signer->pasCertChain[0].pCert);
        return cert;
    }

private:
    WINTRUST_FILE_INFO m_file{};
    WINTRUST_DATA m_data{};
    LONG m_result;
};

}

bool isSignedBy(const std::wstring& path, const std::wstring& publisher)
{
    const Verification checked(path, WTD_REVOKE_NONE);
    if (publisher.empty() || !checked.is_valid())
        return false;
    const Cert signer = checked.signer();
    // A second time, since lists that cannot be reached are no reason against a package.
    return !signer.is_empty() && signer.get_subject_name() == publisher && !Verification(path, WTD_REVOKE_WHOLECHAIN).is_revoked();
}
