// CipherNames.h
// The names of block ciphers as people read them.
#pragma once

#include <cstdint>
#include <string>

// Empty when the translations know none. They are read once: lists of objects ask for the same few names.
std::wstring cipher_name(uint16_t language, uint32_t cipher_id);
