#include "common/streams/FormatStream.h"

#include "common/memory/SecretBytes.h"
#include "common/results/ErrorCodeException.h"
#include "common/text/TextConversion.h"

#include <algorithm>

namespace {

constexpr uint64_t LargestPiece = 64 * 1024;

template <typename Integer> void write_big_endian(FormatStream& stream, Integer value)
{
    uint8_t bytes[sizeof value];
    for (size_t i = sizeof value; i-- > 0; value >>= 8)
        bytes[i] = static_cast<uint8_t>(value);
    stream.write(bytes, sizeof bytes);
}

template <typename Integer> Integer read_big_endian(FormatStream& stream)
{
    uint8_t bytes[sizeof(Integer)];
    stream.read(bytes, sizeof bytes);
    Integer value = 0;
    for (const uint8_t byte : bytes)
        value = static_cast<Integer>(value << 8 | byte);
    return value;
}

template <class Bytes> Bytes read_in_pieces(FormatStream& stream, uint64_t size)
{
    Bytes bytes;
    while (bytes.size() < size) {
        const uint64_t start = bytes.size();
        const uint64_t piece = std::min(size - start, LargestPiece);
        bytes.resize(start + piece);
        stream.read(bytes.data() + start, piece);
    }
    return bytes;
}

}

void FormatStream::write(const void* data, uint64_t size)
{
    if (m_backend) {
        const ErrorCode result = m_backend->write(data, size);
        if (result != Error::Success)
            throw ErrorCodeException(result, "FormatStream::write error.");
    }
    m_count += size;
}

void FormatStream::read(void* buffer, uint64_t size)
{
    if (!m_backend)
        throw ErrorCodeException(Error::NotConnected, "FormatStream::read: Not initialized");
    const ErrorCode result = read_full(*m_backend, buffer, size);
    if (result != Error::Success) {
        throw ErrorCodeException(result, "FormatStream::read: Backend read error: offset: %llu, read %llu bytes",
                                 static_cast<unsigned long long>(m_count), static_cast<unsigned long long>(size));
    }
    m_count += size;
}

void FormatStream::write_u16(uint16_t value) { write_big_endian(*this, value); }
void FormatStream::write_u32(uint32_t value) { write_big_endian(*this, value); }
void FormatStream::write_u64(uint64_t value) { write_big_endian(*this, value); }

uint8_t FormatStream::read_u8() { return read_big_endian<uint8_t>(*this); }
uint16_t FormatStream::read_u16() { return read_big_endian<uint16_t>(*this); }
uint32_t FormatStream::read_u32() { return read_big_endian<uint32_t>(*this); }
uint64_t FormatStream::read_u64() { return read_big_endian<uint64_t>(*this); }

void FormatStream::write_count16(size_t count)
{
    if (count > UINT16_MAX)
        throw ErrorCodeException(Error::InvalidArgument, "FormatStream: %zu do not fit a 16-bit length", count);
    write_u16(static_cast<uint16_t>(count));
}

void FormatStream::write_string(const std::string& text)
{
    write_count16(text.size());
    write(text.data(), text.size());
}

std::string FormatStream::read_string()
{
    std::string text(read_u16(), '\0');
    read(text.data(), text.size());
    return text;
}

void FormatStream::write_wstring(const std::wstring& text)
{
    if (text.empty()) {
        write_u32(0);
        return;
    }
    const SecretBytes utf8 = secret_utf8(text); // it may be a password
    if (utf8.empty())
        throw ErrorCodeException(Error::InvalidArgument, "WideCharToMultiByte() error");
    write_u32(static_cast<uint32_t>(utf8.size()));
    write(utf8.data(), utf8.size());
}

std::wstring FormatStream::read_wstring()
{
    const auto utf8 = read_in_pieces<SecretBytes>(*this, read_u32());
    std::wstring text;
    if (!utf8.empty() && utf8_to_wchar(utf8.data(), utf8.size(), text) != 0)
        throw ErrorCodeException(Error::MalformedData, "utf8_to_wchar() failed");
    return text;
}

void FormatStream::write_bytes(const std::vector<uint8_t>& bytes)
{
    if (bytes.size() > UINT32_MAX)
        throw ErrorCodeException(Error::InvalidArgument, "FormatStream: %zu do not fit a 32-bit length", bytes.size());
    write_u32(static_cast<uint32_t>(bytes.size()));
    write(bytes.data(), bytes.size());
}

std::vector<uint8_t> FormatStream::read_bytes()
{
    return read_announced(read_u32());
}

std::vector<uint8_t> FormatStream::read_announced(uint64_t size)
{
    return read_in_pieces<std::vector<uint8_t>>(*this, size);
}
