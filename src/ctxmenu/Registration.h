// Registration.h
// The entries of the registry that make Explorer load the DLL.
#pragma once

#include <windows.h>

// The server's only class.
inline constexpr wchar_t ClassIdText[] = L"{F6939733-95E1-48CA-9C58-60247F3C2EB1}";
bool is_own_class(REFCLSID id);

HRESULT register_server();
HRESULT unregister_server(); // S_OK whatever was there
