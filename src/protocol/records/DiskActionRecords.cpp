#include "protocol/records/DiskActionRecords.h"

#include <cwctype>
#include <string.h>

bool is_drive_spec(const std::wstring& text)
{
    return text.size() == 2 && std::iswalpha(text[0]) && text[1] == L':';
}

ErrorCode DiskCreateCtx::set_drive(const std::wstring& text)
{
    if (!is_drive_spec(text))
        return Error::MalformedData;
    drive = text;
    return Error::Success;
}

ErrorCode DiskCreateCtx::set_cipher(const std::string& name)
{
    static constexpr struct { const char* name; uint8_t id; } ciphers[] = {{"AES_256", 2}, {"Blowfish", 3}, {"Gost", 1}};
    for (const auto& known : ciphers)
        if (_stricmp(known.name, name.c_str()) == 0) {
            cipher = known.id;
            return Error::Success;
        }
    return Error::NotFound;
}
