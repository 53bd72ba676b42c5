#include "crypto/certificates/CryptProvider.h"

#include "common/results/ErrorCodeException.h"
#include "crypto/certificates/Cert.h"

#include <algorithm>
#include <atomic>

namespace {

std::atomic<bool> questions_forbidden = false;

}

CryptProvider& CryptProvider::operator=(CryptProvider&& other) noexcept
{
    if (this != &other) {
        release();
        m_handle = std::exchange(other.m_handle, 0);
        m_must_release = std::exchange(other.m_must_release, false);
    }
    return *this;
}

void CryptProvider::release()
{
    if (m_must_release)
        CryptReleaseContext(m_handle, 0);
    m_handle = 0;
    m_must_release = false;
}

void CryptProvider::never_ask_anybody()
{
    questions_forbidden = true;
}

DWORD CryptProvider::silent(DWORD flag)
{
    return questions_forbidden ? flag : 0;
}

void CryptProvider::acquire_for_cert(const Cert& cert)
{
    release();
    if (cert.is_empty())
        throw ErrorCodeException(Error::InvalidArgument, "Certificate not defined.");

    HCRYPTPROV_OR_NCRYPT_KEY_HANDLE handle = 0;
    DWORD key_spec = 0;
    BOOL must_release = FALSE;
    if (!CryptAcquireCertificatePrivateKey(cert.context(), silent(CRYPT_ACQUIRE_SILENT_FLAG), nullptr, &handle, &key_spec, &must_release)) {
        const DWORD error = GetLastError();
        if (error == DWORD(CRYPT_E_NO_KEY_PROPERTY))
            throw ErrorCodeException(Error::NoPrivateKey, "Cert does not have private key");
        throw ErrorCodeException(Error::Failure, "CryptAcquireCertificatePrivateKey() failed, sys_err_code: 0x%8.8lX", error);
    }
    *this = CryptProvider(handle, must_release);
}

void CryptProvider::open(const std::string& name, DWORD type)
{
    release();
    HCRYPTPROV handle = 0;
    if (!CryptAcquireContextA(&handle, nullptr, name.c_str(), type, CRYPT_VERIFYCONTEXT | silent(CRYPT_SILENT)))
        throw ErrorCodeException(Error::Failure, "CryptAcquireContext() failed, sys_err_code: 0x%8.8lX", GetLastError());
    *this = CryptProvider(handle, true);
}

ErrorCode CryptProvider::list_algorithms(std::vector<ProviderAlgInfo>& list) const
{
    list.clear();
    PROV_ENUMALGS_EX record;
    DWORD size = sizeof record;
    for (DWORD flag = CRYPT_FIRST; CryptGetProvParam(m_handle, PP_ENUMALGS_EX, reinterpret_cast<BYTE*>(&record), &size, flag);
         flag = CRYPT_NEXT) {
        const std::string name(record.szName, strnlen(record.szName, std::size(record.szName)));
        list.push_back({record.aiAlgid, record.dwMinLen, record.dwMaxLen, record.dwDefaultLen, name});
        size = sizeof record;
    }
    // Some providers end their list with the second code.
    const DWORD error = GetLastError();
    return error == ERROR_NO_MORE_ITEMS || error == DWORD(NTE_BAD_FLAGS) ? Error::Success : Error::Failure;
}

template <typename Condition>
ErrorCode CryptProvider::find(ProviderAlgInfo& found, Condition condition) const
{
    std::vector<ProviderAlgInfo> list;
    if (const ErrorCode result = list_algorithms(list); result != Error::Success)
        return result;
    const auto match = std::find_if(list.begin(), list.end(), condition);
    if (match == list.end())
        return Error::NotFound;
    found = *match;
    return Error::Success;
}

template <typename Condition>
ErrorCode CryptProvider::list_if(std::vector<ProviderAlgInfo>& list, Condition condition) const
{
    const ErrorCode result = list_algorithms(list);
    if (result != Error::Success)
        list.clear();
    std::erase_if(list, [&](const ProviderAlgInfo& algorithm) { return !condition(algorithm); });
    return result;
}

ErrorCode CryptProvider::list_ciphers(std::vector<ProviderAlgInfo>& list) const
{
    return list_if(list, [](const ProviderAlgInfo& algorithm) {
        return GET_ALG_CLASS(algorithm.alg_id) == ALG_CLASS_DATA_ENCRYPT && CertAlgIdToOID(algorithm.alg_id);
    });
}

ErrorCode CryptProvider::list_hashes(std::vector<ProviderAlgInfo>& list) const
{
    return list_if(list, [](const ProviderAlgInfo& algorithm) { return GET_ALG_CLASS(algorithm.alg_id) == ALG_CLASS_HASH; });
}

ErrorCode CryptProvider::find_alg_id(const std::string& name, ALG_ID& alg_id) const
{
    ProviderAlgInfo found;
    const ErrorCode result = find(found, [&](const ProviderAlgInfo& algorithm) { return algorithm.name == name; });
    if (result == Error::Success)
        alg_id = found.alg_id;
    return result;
}

ErrorCode CryptProvider::find_alg_name(ALG_ID alg_id, std::string& name) const
{
    ProviderAlgInfo found;
    const ErrorCode result = find(found, [&](const ProviderAlgInfo& algorithm) { return algorithm.alg_id == alg_id; });
    if (result == Error::Success)
        name = found.name;
    return result;
}

bool CryptProvider::supports_alg(ALG_ID alg_id, uint32_t key_length) const
{
    ProviderAlgInfo found;
    return find(found, [&](const ProviderAlgInfo& algorithm) {
        return algorithm.alg_id == alg_id && (key_length == 0 || algorithm.default_length == key_length);
    }) == Error::Success;
}

bool CryptProvider::has_alg_name(const std::string& name) const
{
    ALG_ID alg_id = 0;
    return find_alg_id(name, alg_id) == Error::Success;
}

bool CryptProvider::supports_alg_length(const std::string& name, uint32_t key_length) const
{
    ProviderAlgInfo found;
    return find(found, [&](const ProviderAlgInfo& algorithm) {
        return algorithm.name == name && algorithm.accepts_length(key_length);
    }) == Error::Success;
}
