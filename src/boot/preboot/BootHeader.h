// BootHeader.h
// What the boot code needs of the crypto object's header: the ciphers' numbers and the key's protection by a password.
#pragma once

#include "boot/SystemPartition.h"

#include <stddef.h>

class BootHeader {
public:
    static constexpr uint32_t Enciphered = 2; // as a whole; for every other data type ConversionProgress tells

    // `area` stays the caller's. False when it holds no whole header with a password.
    bool read(const uint8_t* area, uint32_t area_size);

    uint32_t cipher_id() const { return m_cipher_id; }
    uint32_t cipher_mode() const { return m_cipher_mode; }
    uint32_t data_type() const { return m_data_type; }
    uint64_t data_size() const { return m_data_size; }

    // The password's closing zero byte belongs to it. False when it is wrong.
    bool open_key(const char* password, size_t size, uint8_t key[ObjectKeySize]) const;

private:
    struct Bytes {
        const uint8_t* data = nullptr;
        uint32_t size = 0;
    };

    void read_section(uint32_t id, Bytes section);

    uint32_t m_cipher_id = 0, m_cipher_mode = 0, m_data_type = 0;
    uint64_t m_data_size = 0;
    Bytes m_salt, m_blob;
};
