// OwnModule.h
// The DLL that this code lies in, whatever program has loaded it.
#pragma once

#include <string>
#include <windows.h>

HINSTANCE own_module();
std::wstring own_path(); // empty when the system does not tell it
