// CryptProvider.h
// Owns a handle to a CryptoAPI provider and answers what the provider can do.
// Operations answer Success, or Failure when the provider cannot list its algorithms.
#pragma once

#include "common/results/ErrorCode.h"

#include <windows.h>

#include <wincrypt.h>

#include <string>
#include <utility>
#include <vector>

class Cert;

struct ProviderAlgInfo {
    ALG_ID alg_id = 0;
    uint32_t min_length = 0; // of keys, in bits
    uint32_t max_length = 0;
    uint32_t default_length = 0;
    std::string name;

    bool accepts_length(uint32_t bits) const { return min_length <= bits && bits <= max_length; }
};

class CryptProvider {
public:
    CryptProvider() = default;
    // Not every handle that CryptoAPI hands out may be given back.
    CryptProvider(HCRYPTPROV handle, bool must_release) : m_handle(handle), m_must_release(must_release) {}
    CryptProvider(CryptProvider&& other) noexcept { *this = std::move(other); }
    CryptProvider& operator=(CryptProvider&& other) noexcept;
    ~CryptProvider() { release(); }

    // From now on providers of this process answer with a failure where they would show a window, for a card or its PIN.
    static void never_ask_anybody();
    static DWORD silent(DWORD flag); // the flag since then, else 0

    // The provider that holds the certificate's private key. Failures raise ErrorCodeException.
    void acquire_for_cert(const Cert& cert);

    // Without any keys of the user. Failures raise ErrorCodeException.
    void open(const std::string& name, DWORD type);

    void release();
    HCRYPTPROV handle() const { return m_handle; }

    ErrorCode list_algorithms(std::vector<ProviderAlgInfo>& list) const;
    ErrorCode list_ciphers(std::vector<ProviderAlgInfo>& list) const; // those with an object identifier
    ErrorCode list_hashes(std::vector<ProviderAlgInfo>& list) const;

    ErrorCode find_alg_id(const std::string& name, ALG_ID& alg_id) const; // or NotFound
    ErrorCode find_alg_name(ALG_ID alg_id, std::string& name) const;      // or NotFound

    // A length other than 0 must be the algorithm's default length.
    bool supports_alg(ALG_ID alg_id, uint32_t key_length) const;
    bool has_alg_name(const std::string& name) const;
    bool supports_alg_length(const std::string& name, uint32_t key_length) const;

private:
    template <typename Condition>
    ErrorCode find(ProviderAlgInfo& found, Condition condition) const;
    template <typename Condition>
    ErrorCode list_if(std::vector<ProviderAlgInfo>& list, Condition condition) const;

    HCRYPTPROV m_handle = 0;
    bool m_must_release = false;
};
