#include "common/text/TextConversion.h"

#include <cctype>
#include <climits>
#include <windows.h>

namespace {

// A text that gives nothing has failed, unless it was empty.
bool to_wide(UINT code_page, DWORD flags, const char* text, size_t size, std::wstring& out)
{
    out.clear();
    if (size == 0)
        return true;
    if (size > INT_MAX)
        return false;
    const int length = MultiByteToWideChar(code_page, flags, text, static_cast<int>(size), nullptr, 0);
    out.resize(length);
    return length > 0 && MultiByteToWideChar(code_page, flags, text, static_cast<int>(size), out.data(), length) == length;
}

bool to_narrow(UINT code_page, const std::wstring& text, std::string& out)
{
    out.clear();
    if (text.empty())
        return true;
    if (text.size() > INT_MAX)
        return false;
    const int size = static_cast<int>(text.size());
    const int length = WideCharToMultiByte(code_page, 0, text.data(), size, nullptr, 0, nullptr, nullptr);
    out.resize(length);
    return length > 0
        && WideCharToMultiByte(code_page, 0, text.data(), size, out.data(), length, nullptr, nullptr) == length;
}

}

int ansi_to_wide(const std::string& text, std::wstring& out)
{
    return multibyte_to_wide(text, CP_ACP, out);
}

int wide_to_ansi(const std::wstring& text, std::string& out)
{
    return wide_to_multibyte(text, CP_ACP, out);
}

int multibyte_to_wide(const std::string& text, uint16_t code_page, std::wstring& out)
{
    return to_wide(code_page, 0, text.data(), text.size(), out) ? 0 : -1;
}

int wide_to_multibyte(const std::wstring& text, uint16_t code_page, std::string& out)
{
    return to_narrow(code_page, text, out) ? 0 : -1;
}

int wide_to_utf8(const std::wstring& text, std::string& out)
{
    return to_narrow(CP_UTF8, text, out) && !out.empty() ? 0 : -1;
}

int utf8_to_wchar(const void* bytes, size_t size, std::wstring& out)
{
    const bool converted = to_wide(CP_UTF8, MB_ERR_INVALID_CHARS, static_cast<const char*>(bytes), size, out);
    return converted && !out.empty() ? 0 : -1;
}

int ansi_to_utf8(const std::string& text, std::string& out)
{
    std::wstring wide;
    return ansi_to_wide(text, wide) == 0 ? wide_to_utf8(wide, out) : -1;
}

ErrorCode wide_to_encoding(TextEncoding encoding, const std::wstring& text, std::string& out)
{
    uint32_t code_page = 0;
    if (code_page_of(encoding, code_page) != Error::Success)
        return Error::UnsupportedFormat;
    return to_narrow(code_page, text, out) ? Error::Success : Error::Failure;
}

ErrorCode encoding_to_wide(TextEncoding encoding, const std::string& text, std::wstring& out)
{
    uint32_t code_page = 0;
    if (code_page_of(encoding, code_page) != Error::Success)
        return Error::UnsupportedFormat;
    return to_wide(code_page, MB_ERR_INVALID_CHARS, text.data(), text.size(), out) ? Error::Success : Error::Failure;
}

ErrorCode code_page_of(TextEncoding encoding, uint32_t& code_page)
{
    switch (encoding) {
    case TextEncoding::Utf8: code_page = CP_UTF8; return Error::Success;
    case TextEncoding::Ansi: code_page = CP_ACP; return Error::Success;
    }
    return Error::Failure;
}

int to_lower_w(std::wstring& text)
{
    std::string ansi;
    if (wide_to_encoding(TextEncoding::Ansi, text, ansi) != Error::Success)
        return -1;
    for (char& character : ansi)
        character = static_cast<char>(std::tolower(static_cast<unsigned char>(character)));
    return encoding_to_wide(TextEncoding::Ansi, ansi, text) == Error::Success ? 0 : -1;
}
