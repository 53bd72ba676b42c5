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
        m_is_valid = WinVerifyTrust(nullptr, &verification, &m_data) == ERROR_SUCCESS;
    }
    ~Verification()
    {
        m_data.dwStateAction = WTD_STATEACTION_CLOSE;
        WinVerifyTrust(nullptr, &verification, &m_data);
    }
    Verification(const Verification&) = delete;
    Verification& operator=(const Verification&) = delete;

    bool is_valid() const { return m_is_valid; }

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
    bool m_is_valid;
};

}

bool isSignedBy(const std::wstring& path, const std::wstring& publisher)
{
    const Verification checked(path);
    if (publisher.empty() || !checked.is_valid())
        return false;
    const Cert signer = checked.signer();
    return !signer.is_empty() && signer.get_subject_name() == publisher;
}
