// StreamBuffer.h
// Growable buffer in memory: writing appends, reading consumes from the front.
// Nothing is ever dropped, so the owner can still take the whole content after reading.
#pragma once

#include "common/streams/IOStream.h"

#include <vector>

class StreamBuffer final : public IOStream {
public:
    explicit StreamBuffer(size_t reserve = 0) { m_bytes.reserve(reserve); }
    explicit StreamBuffer(std::vector<uint8_t> bytes) : m_bytes(std::move(bytes)) {}

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

    std::vector<uint8_t>& bytes() { return m_bytes; }
    const std::vector<uint8_t>& bytes() const { return m_bytes; }

private:
    std::vector<uint8_t> m_bytes;
    size_t m_read_position = 0;
};
