// Base64.h
#pragma once

#include <string>

std::string base64_encode(const void* bytes, size_t count);
// Reads up to the first "=" or the first character that is not Base64.
std::string base64_decode(const std::string& text);
