#include "boot/preboot/BootHeader.h"

#include "crypto/ciphers/Gost28147.h"
#include "crypto/ciphers/GostHmac.h"

#include <initializer_list>
#include <string.h>

namespace {

enum SectionId : uint32_t { BlockCipher = 1, Password = 3, Digest = 6, BlockCipherMode = 14, DataArea = 15 };

constexpr uint32_t CheckSize = Gost3411Size; // in front of the protected key

// Numbers in the header are big-endian.
uint32_t number16(const uint8_t* bytes) { return bytes[0] << 8 | bytes[1]; }
uint64_t number64(const uint8_t* bytes)
{
    uint64_t number = 0;
    for (int i = 0; i < 8; ++i)
        number = number << 8 | bytes[i];
    return number;
}

bool digest_fits(const uint8_t* data, size_t size, const uint8_t* stored)
{
    uint8_t digest[Gost3411Size];
    Gost3411Context context;
    gost3411_init(context);
    gost3411_update(context, data, size);
    gost3411_final(context, digest);
    return memcmp(digest, stored, sizeof digest) == 0;
}

}

bool BootHeader::read(const uint8_t* area, uint32_t area_size)
{
    static constexpr uint8_t magic[] = {'O', 'V', 'K', 0, 4};
    constexpr uint32_t SectionHead = 10; // 16 bits id, 64 bits size
    if (memcmp(area, magic, sizeof magic) != 0)
        return false;
    for (uint32_t at = sizeof magic; at + SectionHead + Gost3411Size <= area_size;) {
        const uint32_t id = number16(area + at);
        const uint64_t size = number64(area + at + 2);
        at += SectionHead;
        if (id == Digest)
            return digest_fits(area, at, area + at) && m_blob.size > CheckSize && m_blob.size <= CheckSize + ObjectKeySize;
        if (size > area_size - at)
            return false;
        read_section(id, {area + at, uint32_t(size)});
        at += size;
    }
    return false;
}

void BootHeader::read_section(uint32_t id, Bytes section)
{
    if (id == BlockCipher && section.size >= 2)
        m_cipher_id = number16(section.data);
    if (id == BlockCipherMode && section.size >= 2)
        m_cipher_mode = number16(section.data);
    if (id == DataArea && section.size >= 18) {
        m_data_type = number16(section.data);
        m_data_size = number64(section.data + 10);
    }
    if (id == Password) {
        for (Bytes* part : {&m_salt, &m_blob}) {
            if (section.size < 2 || number16(section.data) > section.size - 2)
                return;
            *part = {section.data + 2, number16(section.data)};
            section = {part->data + part->size, section.size - 2 - part->size};
        }
    }
}

bool BootHeader::open_key(const char* password, size_t size, uint8_t key[ObjectKeySize]) const
{
    struct {
        uint8_t vector[8];
        uint32_t key[8];
    } derived;
    uint8_t opened[CheckSize + ObjectKeySize], check[CheckSize];
    gost_hmac_expand(m_salt.data, m_salt.size, password, size, &derived, sizeof derived);
    gost28147_cfb_decrypt(derived.vector, m_blob.data, opened, m_blob.size, derived.key);
    const uint32_t key_size = m_blob.size - CheckSize;
    gost_hmac(m_salt.data, m_salt.size, opened + CheckSize, key_size, check, sizeof check);
    if (memcmp(check, opened, sizeof check) != 0)
        return false;
    memset(key, 0, ObjectKeySize);
    memcpy(key, opened + CheckSize, key_size);
    return true;
}
