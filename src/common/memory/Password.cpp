#include "common/memory/Password.h"

#include "common/memory/PseudoRandomFill.h"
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
    // Volatile, or the compiler leaves out writes to a text that nobody reads again.
    volatile wchar_t* const text = m_text.data();
    for (const wchar_t filler : {L'\xAA', L'\x55', L'*'}) {
        for (size_t i = 0; i < m_text.size(); ++i)
            text[i] = filler;
    }
}

void Password::write(FormatStream& stream) const
{
    stream.write_wstring(m_text);
}

void Password::read(FormatStream& stream)
{
    std::wstring text = stream.read_wstring();
    *this = text;
    fill_pseudo_random_wstring(text);
}
