#include "crypto/header/SectionStream.h"

#include "common/results/ErrorCodeException.h"
#include "common/streams/FormatStream.h"

#include <algorithm>

ErrorCode SectionStream::write(const void* data, uint64_t size)
{
    if (capacity() - m_position < size) {
        try {
            m_buffer.resize(capacity() * ((m_position + size) / capacity() + 1));
        } catch (const std::exception&) {
            return Error::OutOfMemory;
        }
    }
    std::copy_n(static_cast<const uint8_t*>(data), size, m_buffer.begin() + m_position);
    m_position += size;
    m_length += size;
    return Error::Success;
}

ErrorCode SectionStream::read(void* buffer, uint64_t size, uint64_t& count)
{
    count = std::min(size, m_length - m_position);
    std::copy_n(m_buffer.begin() + m_position, count, static_cast<uint8_t*>(buffer));
    m_position += count;
    return Error::Success;
}

ErrorCode SectionStream::write_section()
{
    try {
        FormatStream out(m_backend);
        out.write_u16(m_id);
        out.write_u64(m_length);
        out.write(m_buffer.data(), m_length);
    } catch (const ErrorCodeException&) {
        return Error::Failure;
    }
    m_position = m_length = 0;
    return Error::Success;
}

ErrorCode SectionStream::read_id()
{
    uint8_t bytes[2];
    uint64_t count = 0;
    const ErrorCode result = m_backend->read(bytes, sizeof bytes, count);
    if (result != Error::Success)
        return result;
    if (count < sizeof bytes)
        return count == 0 ? Error::NotEnoughData : Error::MalformedData;
    m_id = static_cast<uint16_t>(bytes[0] << 8 | bytes[1]);
    return Error::Success;
}

ErrorCode SectionStream::read_body()
{
    try {
        FormatStream in(m_backend);
        std::vector<uint8_t> payload = in.read_announced(in.read_u64());
        m_length = payload.size();
        m_position = 0;
        if (m_length > capacity())
            m_buffer = std::move(payload);
        else
            std::copy(payload.begin(), payload.end(), m_buffer.begin());
        return Error::Success;
    } catch (const ErrorCodeException& error) {
        return error.code();
    } catch (const std::exception&) {
        return Error::OutOfMemory;
    }
}

ErrorCode SectionStream::read_section()
{
    const ErrorCode result = read_id();
    return result == Error::Success ? read_body() : result;
}
