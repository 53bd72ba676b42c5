#include "common/memory/Password.h"

#include "common/memory/SecretBytes.h"
#include "common/streams/FormatStream.h"

Password& Password::operator=(const Password& other)
{
    if (this != &other) {
        wipe();
        m_text = other.m_text;
    }
    return *this;
}

void Password::wipe()
{
    wipe_memory(m_text.data(), m_text.size() * sizeof(wchar_t));
}

void Password::write(FormatStream& stream) const
{
    stream.write_wstring(m_text);
}

void Password::read(FormatStream& stream)
{
    std::wstring text = stream.read_wstring();
    *this = text;
    wipe_memory(text.data(), text.size() * sizeof(wchar_t));
}
