// FormatStream.h
// The one encoding of everything that is stored or sent: fields without tags or padding,
// integers big-endian. A record makes a FormatStream over the stream that it was handed.
// Without a stream it only counts, which is how a record measures its encoded size.
#pragma once

#include "common/streams/IOStream.h"

#include <cstdint>
#include <string>
#include <vector>

class FormatStream {
public:
    explicit FormatStream(IOStream* backend) : m_backend(backend) {}
    virtual ~FormatStream() = default;

    // Failures of all operations are raised as ErrorCodeException.
    void write(const void* data, uint64_t size);
    void read(void* buffer, uint64_t size);

    void write_u8(uint8_t value) { write(&value, 1); }
    void write_u16(uint16_t value);
    void write_u32(uint32_t value);
    void write_u64(uint64_t value);
    void write_bool(bool value) { write_u8(value ? 1 : 0); }
    void write_string(const std::string& text);   // 16-bit length, bytes
    void write_wstring(const std::wstring& text); // 32-bit length in bytes, UTF-8
    void write_bytes(const std::vector<uint8_t>& bytes); // 32-bit length, bytes

    uint8_t read_u8();
    uint16_t read_u16();
    uint32_t read_u32();
    uint64_t read_u64();
    bool read_bool() { return read_u8() != 0; }
    std::string read_string();
    std::wstring read_wstring();
    std::vector<uint8_t> read_bytes();

    // Bytes whose number came from the data itself: memory is taken only as they arrive.
    std::vector<uint8_t> read_announced(uint64_t size);

    // A 16-bit number of items or bytes; raises InvalidArgument when it does not fit.
    void write_count16(size_t count);

    uint64_t count() const { return m_count; } // bytes written or read so far
    IOStream* backend() const { return m_backend; }

private:
    IOStream* m_backend;
    uint64_t m_count = 0;
};
