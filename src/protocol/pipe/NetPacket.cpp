#include "protocol/pipe/NetPacket.h"

#include <algorithm>
#include <windows.h>

NetPacket::NetPacket(uint64_t capacity)
    : m_owned(new uint8_t[capacity]), m_data(m_owned.get()), m_capacity(capacity)
{
}

NetPacket::~NetPacket()
{
    if (m_owned)
        SecureZeroMemory(m_data, m_capacity);
}

void NetPacket::wipe()
{
    SecureZeroMemory(m_data, m_length);
    clear();
}

ErrorCode NetPacket::assign(const void* data, uint64_t size)
{
    if (size > m_capacity)
        return Error::InvalidArgument;
    std::copy_n(static_cast<const uint8_t*>(data), size, m_data);
    m_length = size;
    return Error::Success;
}

ErrorCode NetPacket::set_length(uint64_t length)
{
    if (length > m_capacity)
        return Error::InvalidArgument;
    m_length = length;
    return Error::Success;
}

ErrorCode NetPacket::IBuffer::read(void* buffer, uint64_t size, uint64_t& count)
{
    if (m_packet.length() < m_position)
        return Error::PastEnd;
    count = std::min(size, m_packet.length() - m_position);
    std::copy_n(m_packet.data() + m_position, count, static_cast<uint8_t*>(buffer));
    m_position += count;
    return Error::Success;
}

ErrorCode NetPacket::IBuffer::write(const void*, uint64_t)
{
    return Error::AccessDenied;
}

ErrorCode NetPacket::OBuffer::write(const void* data, uint64_t size)
{
    if (m_packet.capacity() - m_packet.length() < size)
        return Error::NoSpace;
    std::copy_n(static_cast<const uint8_t*>(data), size, m_packet.data() + m_packet.length());
    return m_packet.set_length(m_packet.length() + size);
}

ErrorCode NetPacket::OBuffer::read(void*, uint64_t, uint64_t&)
{
    return Error::AccessDenied;
}
