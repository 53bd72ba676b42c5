// TextConversion.h
// Text between UTF-16, UTF-8 and the ANSI code page. The output is replaced.
// 0 is success, -1 failure, unless a comment says otherwise.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <string>

int ansi_to_wide(const std::string& text, std::wstring& out);
int wide_to_ansi(const std::wstring& text, std::string& out);
int multibyte_to_wide(const std::string& text, uint16_t code_page, std::wstring& out);
int wide_to_multibyte(const std::wstring& text, uint16_t code_page, std::string& out);

// An empty text fails in both. Invalid UTF-8 is rejected.
int wide_to_utf8(const std::wstring& text, std::string& out);
int utf8_to_wchar(const void* bytes, size_t size, std::wstring& out);
int ansi_to_utf8(const std::string& text, std::string& out);

enum class TextEncoding : uint32_t { Utf8 = 0, Ansi = 3 };

// Failure for a text that cannot be converted, UnsupportedFormat for another encoding.
ErrorCode wide_to_encoding(TextEncoding encoding, const std::wstring& text, std::string& out);
ErrorCode encoding_to_wide(TextEncoding encoding, const std::string& text, std::wstring& out);

// The code page of an encoding for the system's own calls; Failure for another encoding.
ErrorCode code_page_of(TextEncoding encoding, uint32_t& code_page);

// Through the ANSI code page: characters that it lacks do not survive.
int to_lower_w(std::wstring& text);
