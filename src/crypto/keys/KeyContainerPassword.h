// KeyContainerPassword.h
// The protection of an object's key by a password: a random salt and the enciphered key.
// A wrong password is recognised, but cannot be told from a damaged container.
// Stored as 16-bit length, salt, 16-bit length, blob.
#pragma once

#include "common/streams/IOStream.h"
#include "crypto/keys/KeyMaterial.h"

#include <string>
#include <vector>

class KeyContainerPassword final : public IOStreamable {
public:
    // What a password and a salt yield; overwritten when it goes out of scope.
    struct DerivedKey {
        uint8_t initialisation_vector[8];
        uint32_t cipher_key[8];
        ~DerivedKey();
    };

    // Replaces the protection, with a new salt each time.
    ErrorCode encrypt(const std::wstring& password, const KeyMaterial& key);

    // WrongKey leaves `key` as it was.
    ErrorCode decrypt(const std::wstring& password, KeyMaterial& key) const;

    // The password counts up to its first NUL character.
    static ErrorCode derive_key(const std::wstring& password, const std::vector<uint8_t>& salt, DerivedKey& derived);

    bool empty() const { return m_blob.empty(); }
    void clear();

    void write(IOStream& stream) const override;
    void read(IOStream& stream) override;

private:
    std::vector<uint8_t> m_salt;
    std::vector<uint8_t> m_blob;
};
