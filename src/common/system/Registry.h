// Registry.h
// One key of the registry. Every operation but `open` gives NotConnected while no key is open.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>
#include <vector>
#include <windows.h>

class RegistryInterface {
public:
    enum Root { CurrentUser = 0, LocalMachine = 1, Users = 2 };
    enum Mode { ForReading = 0, ForWriting = 1 };

    // Closes the key that was open. NotFound when the new one cannot be opened.
    virtual ErrorCode open(Root root, const std::wstring& subkey, Mode mode) = 0;
    virtual ErrorCode close() = 0;
    virtual ErrorCode delete_value(const std::wstring& name) = 0; // Success when there is none
    virtual ErrorCode set_string(const std::wstring& name, const std::wstring& text) = 0;
    virtual ErrorCode query_string(const std::wstring& name, std::wstring& text) = 0; // any type, up to its first NUL
    virtual ErrorCode query_bytes(const std::wstring& name, std::vector<uint8_t>& bytes) = 0;
    virtual ErrorCode enum_subkey(uint32_t index, std::wstring& name) = 0; // NotFound behind the last one

protected:
    ~RegistryInterface() = default;
};

class Registry final : public RegistryInterface {
public:
    Registry() = default;
    ~Registry() { close(); }
    Registry(const Registry&) = delete;
    Registry& operator=(const Registry&) = delete;

    ErrorCode open(Root root, const std::wstring& subkey, Mode mode) override;
    ErrorCode close() override;
    ErrorCode delete_value(const std::wstring& name) override;
    ErrorCode set_string(const std::wstring& name, const std::wstring& text) override;
    ErrorCode query_string(const std::wstring& name, std::wstring& text) override;
    ErrorCode query_bytes(const std::wstring& name, std::vector<uint8_t>& bytes) override;
    ErrorCode enum_subkey(uint32_t index, std::wstring& name) override;

private:
    HKEY m_key = nullptr;
};

// Creates the key below HKEY_LOCAL_MACHINE when it is missing.
// After a Failure the thread's last error is that of the system.
ErrorCode set_registry_dword(const std::wstring& subkey, const std::wstring& name, uint32_t value);
