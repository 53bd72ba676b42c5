#include "common/system/Registry.h"

#include <cwchar>

namespace {

constexpr DWORD LongestKeyName = 255;

HKEY root_key(Registry::Root root)
{
    switch (root) {
    case Registry::CurrentUser: return HKEY_CURRENT_USER;
    case Registry::LocalMachine: return HKEY_LOCAL_MACHINE;
    case Registry::Users: return HKEY_USERS;
    }
    return nullptr;
}

}

ErrorCode Registry::open(Root root, const std::wstring& subkey, Mode mode)
{
    close();
    HKEY opened = nullptr;
    const REGSAM access = mode == ForWriting ? KEY_WRITE : KEY_READ;
    if (!root_key(root) || RegOpenKeyExW(root_key(root), subkey.c_str(), 0, access, &opened) != ERROR_SUCCESS)
        return Error::NotFound;
    m_key = opened;
    return Error::Success;
}

ErrorCode Registry::close()
{
    if (!m_key)
        return Error::NotConnected;
    RegCloseKey(m_key);
    m_key = nullptr;
    return Error::Success;
}

ErrorCode Registry::delete_value(const std::wstring& name)
{
    if (!m_key)
        return Error::NotConnected;
    const LSTATUS error = RegDeleteValueW(m_key, name.c_str());
    const bool is_gone = error == ERROR_SUCCESS || error == ERROR_FILE_NOT_FOUND || error == ERROR_PATH_NOT_FOUND;
    return is_gone ? Error::Success : Error::NotFound;
}

ErrorCode Registry::set_string(const std::wstring& name, const std::wstring& text)
{
    if (!m_key)
        return Error::NotConnected;
    const DWORD size = static_cast<DWORD>((text.size() + 1) * sizeof(wchar_t));
    const auto bytes = reinterpret_cast<const BYTE*>(text.c_str());
    return RegSetValueExW(m_key, name.c_str(), 0, REG_SZ, bytes, size) == ERROR_SUCCESS ? Error::Success : Error::Failure;
}

ErrorCode Registry::query_string(const std::wstring& name, std::wstring& text)
{
    std::vector<uint8_t> bytes;
    const ErrorCode result = query_bytes(name, bytes);
    if (result != Error::Success)
        return result;
    // A stored text need not end with a NUL, nor with a whole character.
    bytes.resize(bytes.size() + sizeof(wchar_t) + 1);
    text = reinterpret_cast<const wchar_t*>(bytes.data());
    return Error::Success;
}

ErrorCode Registry::query_bytes(const std::wstring& name, std::vector<uint8_t>& bytes)
{
    if (!m_key)
        return Error::NotConnected;
    DWORD size = 0;
    if (RegQueryValueExW(m_key, name.c_str(), nullptr, nullptr, nullptr, &size) != ERROR_SUCCESS)
        return Error::Failure;
    bytes.resize(size);
    if (RegQueryValueExW(m_key, name.c_str(), nullptr, nullptr, bytes.data(), &size) != ERROR_SUCCESS)
        return Error::Failure;
    bytes.resize(size);
    return Error::Success;
}

ErrorCode Registry::enum_subkey(uint32_t index, std::wstring& name)
{
    if (!m_key)
        return Error::NotConnected;
    wchar_t text[LongestKeyName + 1];
    DWORD length = LongestKeyName + 1;
    const LSTATUS error = RegEnumKeyExW(m_key, index, text, &length, nullptr, nullptr, nullptr, nullptr);
    if (error == ERROR_NO_MORE_ITEMS)
        return Error::NotFound;
    if (error != ERROR_SUCCESS)
        return Error::Failure;
    name.assign(text, length);
    return Error::Success;
}

ErrorCode set_registry_dword(const std::wstring& subkey, const std::wstring& name, uint32_t value)
{
    HKEY key = nullptr;
    LSTATUS error = RegCreateKeyExW(HKEY_LOCAL_MACHINE, subkey.c_str(), 0, nullptr, REG_OPTION_NON_VOLATILE, KEY_WRITE,
                                    nullptr, &key, nullptr);
    if (error == ERROR_SUCCESS) {
        error = RegSetValueExW(key, name.c_str(), 0, REG_DWORD, reinterpret_cast<const BYTE*>(&value), sizeof value);
        RegCloseKey(key);
    }
    if (error == ERROR_SUCCESS)
        return Error::Success;
    SetLastError(error);
    return Error::Failure;
}
