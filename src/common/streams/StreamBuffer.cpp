#include "common/streams/StreamBuffer.h"

#include <algorithm>

ErrorCode StreamBuffer::write(const void* data, uint64_t size)
{
    auto first = static_cast<const uint8_t*>(data);
    m_bytes.insert(m_bytes.end(), first, first + size);
    return Error::Success;
}

ErrorCode StreamBuffer::read(void* buffer, uint64_t size, uint64_t& count)
{
    count = std::min<uint64_t>(size, m_bytes.size() - m_read_position);
    std::copy_n(m_bytes.begin() + m_read_position, count, static_cast<uint8_t*>(buffer));
    m_read_position += count;
    return Error::Success;
}
