#include "crypto/header/HashFilter.h"

#include <stdexcept>

ErrorCode HashFilter::write(const void* data, uint64_t size)
{
    const ErrorCode result = m_backend ? m_backend->write(data, size) : Error::Success;
    if (result == Error::Success)
        gost3411_update(m_digest, data, size);
    return result;
}

ErrorCode HashFilter::read(void* buffer, uint64_t size, uint64_t& count)
{
    if (!m_backend)
        return Error::NotConnected;
    const ErrorCode result = m_backend->read(buffer, size, count);
    if (result == Error::Success)
        gost3411_update(m_digest, buffer, count);
    return result;
}

void HashFilter::get_digest(uint8_t* digest, size_t size)
{
    if (size < Gost3411Size)
        throw std::logic_error("Buffer too small");
    gost3411_final(m_digest, digest);
}
