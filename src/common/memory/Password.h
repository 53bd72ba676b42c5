// Password.h
// A password in a record. Its characters are overwritten before their memory is released; copies do
// the same. There is no moving: it would leave short passwords behind.
#pragma once

#include <string>

class FormatStream;

class Password {
public:
    Password() = default;
    Password(const std::wstring& text) : m_text(text) {}
    Password(const wchar_t* text) : m_text(text) {}
    Password(const Password&) = default;
    Password& operator=(const Password& other);
    ~Password() { wipe(); }

    operator const std::wstring&() const { return m_text; }
    bool empty() const { return m_text.empty(); }
    void wipe(); // the length stays

    void write(FormatStream& stream) const;
    void read(FormatStream& stream);

    bool operator==(const Password&) const = default;

private:
    std::wstring m_text;
};
