// CertName.h
// Encoded certificate names as texts for people.
#pragma once

#include <windows.h>

#include <wincrypt.h>

#include <string>

// `form` is one of CryptoAPI's CERT_..._NAME_STR values. Empty for an empty name.
std::wstring cert_name_text(const CERT_NAME_BLOB& name, DWORD form);

// The last common name of an encoded name, and of a name's X.500 text.
std::wstring cert_common_name(const CERT_NAME_BLOB& name);
std::wstring common_name_of_text(const std::wstring& x500_text);
