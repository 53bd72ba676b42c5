#include "boot/ciphers/CbcSector.h"
#include "boot/ciphers/SectorCiphers.h"
#include "crypto/ciphers/Gost28147.h"

void GostSectorCipher::set_key(const uint8_t key[ObjectKeySize])
{
    memcpy(m_key, key, sizeof m_key);
}

void GostSectorCipher::encipher(uint8_t* sector, uint64_t number) const
{
    cbc_encipher(sector, number, [this](CipherBlock& block) { gost28147_encrypt_block(block.words, block.words, m_key); });
}

void GostSectorCipher::decipher(uint8_t* sector, uint64_t number) const
{
    cbc_decipher(sector, number,
                 [this](CipherBlock& block) { gost28147_encrypt_block(block.words, block.words, m_key); },
                 [this](CipherBlock& block) { gost28147_decrypt_block(block.words, block.words, m_key); });
}
