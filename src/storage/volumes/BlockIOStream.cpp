#include "storage/volumes/BlockIOStream.h"

#include "common/results/ErrorCodeException.h"

#include <algorithm>
#include <cstring>
#include <windows.h>

namespace {

constexpr uint64_t BufferedSectors = 64;

}

void BlockIOStream::FreePages::operator()(uint8_t* pages) const
{
    VirtualFree(pages, 0, MEM_RELEASE);
}

BlockIOStream::BlockIOStream(BlockIODevice& device, Mode mode)
    : m_device(device), m_mode(mode), m_capacity(BufferedSectors * device.sector_size()), m_position(mode == Read ? m_capacity : 0)
{
    const ErrorCode result = device.length(m_device_length);
    if (result != Error::Success)
        throw ErrorCodeException(result, "Error: can`t get volume size.");
    m_buffer.reset(static_cast<uint8_t*>(VirtualAlloc(nullptr, m_capacity, MEM_COMMIT | MEM_RESERVE, PAGE_READWRITE)));
    if (!m_buffer)
        throw ErrorCodeException(Error::OutOfMemory, "Error: can`t allocate virtual memory.");
}

ErrorCode BlockIOStream::write(const void* data, uint64_t size)
{
    if (m_mode != Write)
        return Error::AccessDenied;
    auto next = static_cast<const uint8_t*>(data);
    while (size > 0) {
        const uint64_t piece = std::min(size, m_capacity - m_position);
        std::memcpy(m_buffer.get() + m_position, next, piece);
        m_position += piece;
        next += piece;
        size -= piece;
        if (m_position < m_capacity)
            break;
        const ErrorCode result = m_device.write(m_buffer.get(), m_capacity);
        if (result != Error::Success)
            return result;
        m_position = 0;
    }
    return Error::Success;
}

ErrorCode BlockIOStream::flush()
{
    if (m_mode != Write)
        return Error::AccessDenied;
    if (m_position == 0)
        return Error::Success;
    const uint64_t sector = m_device.sector_size();
    const ErrorCode result = m_device.write(m_buffer.get(), (m_position + sector - 1) / sector * sector);
    if (result == Error::Success)
        m_position = 0;
    return result;
}

ErrorCode BlockIOStream::read(void* buffer, uint64_t size, uint64_t& count)
{
    if (m_mode != Read)
        return Error::AccessDenied;
    auto next = static_cast<uint8_t*>(buffer);
    for (uint64_t left = size; left > 0;) {
        if (m_position == m_capacity) {
            const ErrorCode result = fill(std::min(left, m_capacity));
            if (result != Error::Success)
                return result;
        }
        const uint64_t piece = std::min(left, m_capacity - m_position);
        std::memcpy(next, m_buffer.get() + m_position, piece);
        m_position += piece;
        next += piece;
        left -= piece;
    }
    count = size;
    return Error::Success;
}

// The last bytes of the device go to the end of the buffer, so that both end together.
ErrorCode BlockIOStream::fill(uint64_t wanted)
{
    if (!m_left) {
        uint64_t reached = 0;
        const ErrorCode result = m_device.tell(reached);
        if (result != Error::Success)
            return result;
        m_left = m_device_length - std::min(reached, m_device_length);
    }
    if (wanted > *m_left)
        return Error::InvalidArgument;
    const uint64_t piece = std::min(*m_left, m_capacity);
    const ErrorCode result = m_device.read(m_buffer.get() + m_capacity - piece, piece);
    if (result != Error::Success) {
        m_left.reset();
        return result;
    }
    m_position = m_capacity - piece;
    *m_left -= piece;
    return Error::Success;
}

void BlockIOStream::invalidate()
{
    if (m_mode != Read)
        return;
    m_position = m_capacity;
    m_left.reset();
}
