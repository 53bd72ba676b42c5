#include "common/values/Guid.h"

#include "common/streams/FormatStream.h"

#include <algorithm>
#include <charconv>
#include <cstdio>
#include <cstring>
#include <stdexcept>
#include <objbase.h>

namespace {

template <typename Integer> bool read_hex(const char* from, size_t digits, Integer& value)
{
    const auto [end, error] = std::from_chars(from, from + digits, value, 16);
    return error == std::errc() && end == from + digits;
}

}

ErrorCode Guid::generate()
{
    GUID created;
    if (FAILED(CoCreateGuid(&created)))
        return Error::Failure;
    assign_bytes(&created, sizeof created);
    return Error::Success;
}

void Guid::assign_bytes(const void* source, size_t size)
{
    std::memcpy(static_cast<void*>(this), source, std::min(size, sizeof *this));
}

void Guid::get(void* buffer, size_t size) const
{
    if (size < sizeof *this)
        throw std::logic_error("Guid::get: buffer too small");
    std::memcpy(buffer, this, sizeof *this);
}

std::string Guid::to_string() const
{
    char text[37];
    std::snprintf(text, sizeof text, "%8.8X-%4.4X-%4.4X-%2.2X%2.2X-%2.2X%2.2X%2.2X%2.2X%2.2X%2.2X", first, second, third,
                  rest[0], rest[1], rest[2], rest[3], rest[4], rest[5], rest[6], rest[7]);
    return text;
}

std::wstring Guid::to_wstring() const
{
    const std::string text = to_string();
    return {text.begin(), text.end()};
}

int Guid::parse(const std::string& text)
{
    if (text.size() != 36)
        return -1;
    for (const size_t hyphen : {8, 13, 18, 23}) {
        if (text[hyphen] != '-')
            return -1;
    }
    Guid parsed;
    const char* from = text.data();
    if (!read_hex(from, 8, parsed.first) || !read_hex(from + 9, 4, parsed.second) || !read_hex(from + 14, 4, parsed.third))
        return -1;
    for (size_t i = 0; i < parsed.rest.size(); ++i) {
        const size_t position = i < 2 ? 19 + 2 * i : 20 + 2 * i;
        if (!read_hex(from + position, 2, parsed.rest[i]))
            return -1;
    }
    *this = parsed;
    return 0;
}

void Guid::write(FormatStream& stream) const
{
    stream.write(this, sizeof *this);
}

void Guid::read(FormatStream& stream)
{
    stream.read(this, sizeof *this);
}
