#include "crypto/keys/KeyDigest.h"

#include "crypto/ciphers/GostHmac.h"

KeyDigest digest_of_key(const Guid& object, const KeyMaterial& key)
{
    KeyDigest digest(Gost3411Size);
    gost_hmac(key.data(), key.length(), &object, sizeof object, digest.data(), digest.size());
    return digest;
}
