// KeyDigest.h
// By which an object's key is known again. It tells nothing about the key, which is random and longer, nor about a
// password that protects it.
#pragma once

#include "common/values/Guid.h"
#include "crypto/keys/KeyMaterial.h"

#include <vector>

using KeyDigest = std::vector<uint8_t>; // empty: nobody knows the key

KeyDigest digest_of_key(const Guid& object, const KeyMaterial& key);
