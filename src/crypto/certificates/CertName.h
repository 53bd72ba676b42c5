// CertName.h
// Encoded certificate names as texts for people.
#pragma once

#include <windows.h>

#include <wincrypt.h>

#include <string>

// `form` is one of CryptoAPI's CERT_..._NAME_STR values. Empty for an empty name.
std::wstring cert_name_text(const CERT_NAME_BLOB& name, DWORD form);

std::wstring cert_common_name(const CERT_NAME_BLOB& name); // the last one
