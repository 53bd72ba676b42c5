#include "crypto/keys/KeyContainerPassword.h"

#include "common/memory/SecretBytes.h"
#include "common/streams/FormatStream.h"
#include "crypto/ciphers/Gost28147.h"
#include "crypto/ciphers/GostHmac.h"
#include "crypto/random/Random.h"

#include <algorithm>

namespace {

constexpr size_t SaltSize = 256;

// The blob before encipherment: this tells a right password from a wrong one; the key follows.
constexpr size_t CheckSize = Gost3411Size;

void compute_check(const std::vector<uint8_t>& salt, const uint8_t* key, size_t key_length, uint8_t check[CheckSize])
{
    gost_hmac(salt.data(), salt.size(), key, key_length, check, CheckSize);
}

}

KeyContainerPassword::DerivedKey::~DerivedKey()
{
    wipe_memory(this, sizeof *this);
}

ErrorCode KeyContainerPassword::derive_key(const std::wstring& password, const std::vector<uint8_t>& salt,
                                           DerivedKey& derived)
{
    static_assert(sizeof derived == 40);
    SecretBytes seed = secret_utf8(password.c_str()); // up to a NUL
    if (seed.empty())
        return Error::OutOfMemory;
    seed.push_back(0); // the key is derived from the text with its end
    gost_hmac_expand(salt.data(), salt.size(), seed.data(), seed.size(), &derived, sizeof derived);
    return Error::Success;
}

ErrorCode KeyContainerPassword::encrypt(const std::wstring& password, const KeyMaterial& key)
{
    if (password.empty())
        return Error::EmptyPassword;
    clear();
    std::vector<uint8_t> salt(SaltSize);
    if (Random::get_block_fast(salt.data(), salt.size()) != 0)
        return Error::Failure;
    DerivedKey derived;
    const ErrorCode result = derive_key(password, salt, derived);
    if (result != Error::Success)
        return result;

    SecretBytes plain(CheckSize + key.length());
    std::copy_n(key.data(), key.length(), plain.begin() + CheckSize);
    compute_check(salt, key.data(), key.length(), plain.data());

    m_blob.resize(plain.size());
    gost28147_cfb_encrypt(derived.initialisation_vector, plain.data(), m_blob.data(), plain.size(), derived.cipher_key);
    m_salt = std::move(salt);
    return Error::Success;
}

ErrorCode KeyContainerPassword::decrypt(const std::wstring& password, KeyMaterial& key) const
{
    if (m_blob.empty())
        return Error::NotConnected;
    DerivedKey derived;
    const ErrorCode result = derive_key(password, m_salt, derived);
    if (result != Error::Success)
        return result;
    if (m_blob.size() <= CheckSize)
        return Error::MalformedData;

    SecretBytes plain(m_blob.size());
    gost28147_cfb_decrypt(derived.initialisation_vector, m_blob.data(), plain.data(), plain.size(), derived.cipher_key);
    const uint8_t* const opened = plain.data() + CheckSize;
    const size_t opened_length = plain.size() - CheckSize;
    SecretBytes check(CheckSize);
    compute_check(m_salt, opened, opened_length, check.data());
    if (!std::equal(check.begin(), check.end(), plain.begin()))
        return Error::WrongKey;
    key.set(opened, opened_length);
    return Error::Success;
}

void KeyContainerPassword::clear()
{
    m_salt.clear();
    m_blob.clear();
}

void KeyContainerPassword::write(IOStream& stream) const
{
    FormatStream out(&stream);
    for (const auto* part : {&m_salt, &m_blob}) {
        out.write_count16(part->size());
        out.write(part->data(), part->size());
    }
}

void KeyContainerPassword::read(IOStream& stream)
{
    FormatStream in(&stream);
    for (auto* part : {&m_salt, &m_blob})
        *part = in.read_announced(in.read_u16());
}
