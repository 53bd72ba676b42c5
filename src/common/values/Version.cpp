#include "common/values/Version.h"

#include "common/streams/FormatStream.h"

#include <cwchar>

ErrorCode Version::parse(const std::wstring& text)
{
    wchar_t* end = nullptr;
    const unsigned long parsed_major = std::wcstoul(text.c_str(), &end, 10);
    if (*end != L'.')
        return Error::MalformedData;
    const unsigned long parsed_minor = std::wcstoul(end + 1, &end, 10);
    if (*end != L'\0')
        return Error::MalformedData;
    major = static_cast<uint8_t>(parsed_major);
    minor = static_cast<uint8_t>(parsed_minor);
    return Error::Success;
}

std::string Version::to_string() const
{
    return std::to_string(major) + '.' + std::to_string(minor);
}

void Version::write(FormatStream& stream) const
{
    stream.write_u8(major);
    stream.write_u8(minor);
}

void Version::read(FormatStream& stream)
{
    major = stream.read_u8();
    minor = stream.read_u8();
}
