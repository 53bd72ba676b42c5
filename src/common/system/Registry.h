// Registry.h
// One key of the registry. Every operation but `open` gives NotConnected while no key is open.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>
#include <windows.h>

class Registry {
public:
    enum Root { CurrentUser = 0, LocalMachine = 1, Users = 2 };
    enum Mode { ForReading = 0, ForWriting = 1 };

    Registry() = default;
    ~Registry() { close(); }
    Registry(const Registry&) = delete;
    Registry& operator=(const Registry&) = delete;

    // Closes the key that was open. NotFound when the new one cannot be opened.
    ErrorCode open(Root root, const std::wstring& subkey, Mode mode);
    ErrorCode close();
    ErrorCode delete_value(const std::wstring& name); // Success when there is none
    ErrorCode set_string(const std::wstring& name, const std::wstring& text);
    ErrorCode query_string(const std::wstring& name, std::wstring& text); // any type, up to its first NUL
    ErrorCode query_bytes(const std::wstring& name, std::vector<uint8_t>& bytes);
    ErrorCode enum_subkey(uint32_t index, std::wstring& name); // NotFound behind the last one

private:
    HKEY m_key = nullptr;
};

// Creates the key below HKEY_LOCAL_MACHINE when it is missing.
// After a Failure the thread's last error is that of the system.
ErrorCode set_registry_dword(const std::wstring& subkey, const std::wstring& name, uint32_t value);
