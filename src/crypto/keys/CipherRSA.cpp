#include "crypto/keys/CipherRSA.h"

#include <algorithm>

namespace {
constexpr size_t PaddingLength = 11; // the least that PKCS#1 v1.5 adds to a block
}

ErrorCode CipherRSA::wrap(SecretBytes& data) const
{
    if (data.empty())
        return Error::Success;
    CryptProvider provider;
    DWORD type = 0;
    CryptKey key(m_calls);
    if (const ErrorCode result = open_public_key(provider, type, key); result != Error::Success)
        return result;
    const size_t block = block_length();
    if (block <= PaddingLength)
        return Error::WrongKeyLength;

    const size_t room = block - PaddingLength;
    SecretBytes wrapped((data.size() + room - 1) / room * block);
    for (size_t taken = 0, at = 0; taken < data.size(); taken += room, at += block) {
        DWORD length = DWORD(std::min(room, data.size() - taken));
        std::copy_n(&data[taken], length, &wrapped[at]);
        if (!m_calls.encrypt(key, 0, TRUE, 0, &wrapped[at], &length, DWORD(block)))
            return GetLastError() == DWORD(NTE_BAD_LEN) ? Error::BadLength : Error::Failure;
        if (length != block)
            return Error::Failure;
    }
    data = std::move(wrapped);
    return Error::Success;
}

ErrorCode CipherRSA::unwrap(SecretBytes& data) const
{
    if (m_cert.has_cng_key())
        return unwrap_by_cng(data);
    CryptProvider provider;
    CryptKey key(m_calls);
    if (const ErrorCode result = open_private_key(provider, key); result != Error::Success)
        return result;
    return unwrap_blocks(data, [&](SecretBytes& block, DWORD& length) {
        return m_calls.decrypt(key, 0, TRUE, 0, block.data(), &length);
    });
}

ErrorCode CipherRSA::unwrap_by_cng(SecretBytes& data) const
{
    CngKey key(m_calls);
    if (!key.acquire(m_cert.context(), CRYPT_ACQUIRE_COMPARE_KEY_FLAG | CryptProvider::silent(CRYPT_ACQUIRE_SILENT_FLAG)))
        return Error::NothingAvailable;
    return unwrap_blocks(data, [&](SecretBytes& block, DWORD& length) {
        std::reverse(block.begin(), block.end()); // here the most significant byte comes first
        SecretBytes text(block.size());
        if (m_calls.cng_decrypt(key, block.data(), DWORD(block.size()), nullptr, text.data(), DWORD(text.size()), &length,
                                NCRYPT_PAD_PKCS1_FLAG | CryptProvider::silent(NCRYPT_SILENT_FLAG)) != ERROR_SUCCESS)
            return false;
        block = std::move(text);
        return true;
    });
}

ErrorCode CipherRSA::unwrap_blocks(SecretBytes& data, const DecryptBlock& decrypt) const
{
    const size_t block = block_length();
    if (block == 0)
        return Error::WrongKeyLength;
    if (data.size() % block != 0)
        return Error::InvalidArgument;

    SecretBytes plain;
    plain.reserve(data.size());
    SecretBytes work(block);
    for (size_t at = 0; at < data.size(); at += block) {
        std::copy_n(&data[at], block, work.begin());
        DWORD length = DWORD(block);
        if (!decrypt(work, length) || length > block)
            return Error::Failure;
        plain.insert(plain.end(), work.begin(), work.begin() + length);
    }
    data = std::move(plain);
    return Error::Success;
}
