// TextFormat.h
// printf-style formatting into strings of any length, and small operations on texts.
#pragma once

#include <cstdarg>
#include <cstdint>
#include <string>

// A null format gives the empty string. Wide formats take %ls and %hs, never a bare %s.
[[gnu::format(gnu_printf, 1, 2)]] std::string format_string(const char* format, ...);
std::string format_string_v(const char* format, va_list arguments);
std::wstring format_wstring(const wchar_t* format, ...);
std::wstring format_wstring_v(const wchar_t* format, va_list arguments);

// Without leading and trailing spaces, tabs and line feeds.
std::string trim_copy(const std::string& text);
void to_backslashes(std::wstring& text);

struct CodeName {
    uint16_t code;
    const char* name;
};
// The table ends with a null name. "UNKNOWN" for a code that it lacks.
const char* code_name_lookup(uint16_t code, const CodeName* table);

// Copy and append within `size` characters, the terminator included. They return the length that the
// whole text needs: a result not below `size` means that it was cut.
size_t copy_cstring(char* destination, const char* source, size_t size);
size_t append_cstring(char* text, const char* source, size_t size);
