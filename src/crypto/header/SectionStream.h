// SectionStream.h
// One section at a time of a sectioned file: 16-bit identifier, 64-bit length, payload.
// To write, put the payload into the stream and then call write_section(); to read, fetch a
// section and take its payload from the stream.
#pragma once

#include "common/streams/IOStream.h"

#include <vector>

class SectionStream final : public IOStream {
public:
    SectionStream(IOStream* backend, size_t capacity) : m_backend(backend), m_buffer(capacity) {}

    void set_id(uint16_t id) { m_id = id; }
    uint16_t id() const { return m_id; }

    ErrorCode write(const void* data, uint64_t size) override;
    ErrorCode read(void* buffer, uint64_t size, uint64_t& count) override;

    ErrorCode write_section(); // Failure when the stream behind refuses it

    ErrorCode read_id();   // NotEnoughData when no section is left
    ErrorCode read_body(); // takes memory only for bytes that are there
    ErrorCode read_section();

    uint64_t capacity() const { return m_buffer.size(); }
    uint64_t position() const { return m_position; }
    uint64_t length() const { return m_length; }

private:
    IOStream* m_backend;
    std::vector<uint8_t> m_buffer;
    uint64_t m_position = 0;
    uint64_t m_length = 0;
    uint16_t m_id = 0;
};
