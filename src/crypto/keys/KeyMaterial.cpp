#include "crypto/keys/KeyMaterial.h"

#include "common/memory/SecretBytes.h"
#include "common/results/ErrorCodeException.h"
#include "crypto/random/Random.h"

#include <algorithm>
#include <cstring>

void KeyMaterial::set(const void* key, size_t size)
{
    m_length = std::min(size, MaxLength);
    if (m_length > 0)
        std::memmove(m_data.data(), key, m_length);
}

int64_t KeyMaterial::get(void* buffer, size_t size) const
{
    if (size < m_length)
        return -1;
    std::copy_n(m_data.begin(), m_length, static_cast<uint8_t*>(buffer));
    return static_cast<int64_t>(m_length);
}

void KeyMaterial::fill(uint8_t byte)
{
    m_data.fill(byte);
    m_length = MaxLength;
}

void KeyMaterial::generate()
{
    m_length = 0; // also when there is no generator, which raises
    if (Random::get_block(m_data.data(), MaxLength) != 0) {
        wipe();
        throw ErrorCodeException(Error::Failure, "KeyMaterial::generate: the random generator failed");
    }
    m_length = MaxLength;
}

void KeyMaterial::wipe()
{
    wipe_memory(m_data.data(), MaxLength); // a longer key may have been here before
}
