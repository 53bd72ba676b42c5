// Keys.h
// Keys of encrypted objects that a test knows.
#pragma once

#include "crypto/keys/KeyMaterial.h"

#include <cstring>

inline KeyMaterial key_of(const char* text)
{
    KeyMaterial key;
    key.set(text, std::strlen(text));
    return key;
}

inline KeyMaterial some_key()
{
    KeyMaterial key;
    key.set_full_length();
    for (size_t i = 0; i < key.length(); ++i)
        key.data()[i] = uint8_t(i * 7);
    return key;
}
