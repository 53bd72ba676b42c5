// MessageReader.h
// Takes a message of the filter driver apart. Numbers are little-endian and stand anywhere. Once a field would go
// past the end, the reader has failed for good: it answers zeros and empty texts from then on.
#pragma once

#include <cstdint>
#include <cstring>
#include <span>
#include <string>

class MessageReader {
public:
    explicit MessageReader(std::span<const uint8_t> message) : m_left(message) {}

    bool has_failed() const { return m_failed; }
    bool at_end() const { return m_left.empty(); }

    template <class Number> Number number()
    {
        Number value{};
        const std::span<const uint8_t> bytes = take(sizeof value);
        if (!bytes.empty())
            std::memcpy(&value, bytes.data(), sizeof value);
        return value;
    }

    // A 32-bit count and so many bytes, which stay the message's.
    std::span<const uint8_t> data() { return take(number<uint32_t>()); }

    std::wstring text(); // every unit that was sent, terminators too
    std::wstring path(); // a text up to its first terminator

private:
    std::span<const uint8_t> take(uint64_t size);

    std::span<const uint8_t> m_left;
    bool m_failed = false;
};
