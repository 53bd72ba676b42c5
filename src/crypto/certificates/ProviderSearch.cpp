#include "crypto/certificates/ProviderSearch.h"

#include "common/results/ErrorCodeException.h"

#include <algorithm>

namespace {
ErrorCode provider_name(DWORD index, std::string& name, DWORD& type)
{
    DWORD size = 0;
    if (!CryptEnumProvidersA(index, nullptr, 0, &type, nullptr, &size))
        return GetLastError() == ERROR_NO_MORE_ITEMS ? Error::NotFound : Error::InvalidArgument;
    name.assign(size, '\0');
    SetLastError(ERROR_SUCCESS); // Wine takes an older error for one of this call
    if (!CryptEnumProvidersA(index, nullptr, 0, &type, name.data(), &size))
        return Error::InvalidArgument;
    name.resize(strlen(name.c_str()));
    return Error::Success;
}

template <typename Condition>
std::optional<CryptProvider> find_provider(Condition condition)
{
    CryptProvider provider;
    for (DWORD index = 0; crypt_provider_by_index(index, provider) == Error::Success; ++index) {
        if (condition(provider))
            return provider;
    }
    return std::nullopt;
}

bool has_key_algorithm(const CryptProvider& provider, ALG_ID alg_id, uint32_t key_length)
{
    std::vector<ProviderAlgInfo> algorithms;
    provider.list_algorithms(algorithms); // what was listed before a failure counts
    return std::any_of(algorithms.begin(), algorithms.end(), [&](const ProviderAlgInfo& algorithm) {
        return algorithm.alg_id == alg_id && algorithm.accepts_length(key_length);
    });
}
}

ErrorCode crypt_provider_by_index(DWORD index, CryptProvider& provider)
{
    std::string name;
    DWORD type = 0;
    const ErrorCode result = provider_name(index, name, type);
    if (result == Error::Success)
        provider.open(name, type);
    return result;
}

std::optional<CryptProvider> crypt_find_provider_for_alg(ALG_ID alg_id, uint32_t key_length)
{
    return find_provider([&](const CryptProvider& provider) { return provider.supports_alg(alg_id, key_length); });
}

std::optional<CryptProvider> crypt_find_provider_for_pair(const std::string& any_length_name,
                                                          const std::string& name, uint32_t key_length)
{
    return find_provider([&](const CryptProvider& provider) {
        return provider.has_alg_name(any_length_name) && provider.supports_alg_length(name, key_length);
    });
}

std::optional<CryptProvider> crypt_find_provider_for_key(ALG_ID alg_id, uint32_t key_length, DWORD& type)
{
    const auto open_if_it_fits = [&](const char* name) -> std::optional<CryptProvider> {
        HCRYPTPROV handle = 0;
        if (!CryptAcquireContextA(&handle, nullptr, name, type, CRYPT_VERIFYCONTEXT | CryptProvider::silent(CRYPT_SILENT)))
            return std::nullopt;
        CryptProvider provider(handle, true);
        if (!has_key_algorithm(provider, alg_id, key_length))
            return std::nullopt;
        return provider;
    };
    type = PROV_RSA_AES; // Windows' own first: those of smart cards ask for a card
    if (auto provider = open_if_it_fits(nullptr))
        return provider;
    std::string name;
    for (DWORD index = 0; provider_name(index, name, type) == Error::Success; ++index)
        if (auto provider = open_if_it_fits(name.c_str()))
            return provider;
    return std::nullopt;
}
