#include "ctxmenu/Registration.h"

#include "common/settings/ProductInfo.h"
#include "ctxmenu/OwnModule.h"

#include <olectl.h>
#include <ranges>
#include <string>
#include <vector>

namespace {

struct RegistrationEntry {
    HKEY root;
    std::wstring key;
    std::wstring value_name; // empty for the key's own value
    std::wstring data;
};

// A key stands before those below it.
std::vector<RegistrationEntry> registration_list()
{
    const std::wstring product = get_product_info().display_name;
    const std::wstring title = product + L" Shell Extension";
    const std::wstring class_key = std::wstring(L"CLSID\\") + ClassIdText;
    const std::wstring server_key = class_key + L"\\InprocServer32";
    const std::wstring handlers = L"\\shellex\\ContextMenuHandlers\\" + product;
    return {
        {HKEY_CLASSES_ROOT, class_key, L"", title},
        {HKEY_CLASSES_ROOT, server_key, L"", own_path()},
        {HKEY_CLASSES_ROOT, server_key, L"ThreadingModel", L"Apartment"},
        {HKEY_CLASSES_ROOT, L"*" + handlers, L"", ClassIdText},
        {HKEY_CLASSES_ROOT, L"Directory" + handlers, L"", ClassIdText},
        {HKEY_CLASSES_ROOT, L"Drive" + handlers, L"", ClassIdText},
        {HKEY_LOCAL_MACHINE, LR"(SOFTWARE\Microsoft\Windows\CurrentVersion\Shell Extensions\Approved)", ClassIdText, title},
    };
}

class OpenKey {
public:
    explicit OpenKey(const RegistrationEntry& entry)
    {
        if (RegCreateKeyExW(entry.root, entry.key.c_str(), 0, nullptr, REG_OPTION_NON_VOLATILE, KEY_ALL_ACCESS, nullptr,
                            &m_key, nullptr) != ERROR_SUCCESS)
            m_key = nullptr;
    }
    ~OpenKey()
    {
        if (m_key)
            RegCloseKey(m_key);
    }
    OpenKey(const OpenKey&) = delete;
    OpenKey& operator=(const OpenKey&) = delete;

    explicit operator bool() const { return m_key; }
    HKEY get() const { return m_key; }

    bool is_empty() const
    {
        DWORD keys = 0, values = 0;
        return RegQueryInfoKeyW(m_key, nullptr, nullptr, nullptr, &keys, nullptr, nullptr, &values, nullptr, nullptr,
                                nullptr, nullptr) == ERROR_SUCCESS
            && keys == 0 && values == 0;
    }

private:
    HKEY m_key = nullptr;
};

bool write(const RegistrationEntry& entry)
{
    const OpenKey key(entry);
    const auto size = DWORD((entry.data.size() + 1) * sizeof(wchar_t));
    return key
        && RegSetValueExW(key.get(), entry.value_name.c_str(), 0, REG_SZ, reinterpret_cast<const BYTE*>(entry.data.c_str()),
                          size) == ERROR_SUCCESS;
}

// The key goes too when nothing else is in it.
void remove(const RegistrationEntry& entry)
{
    bool is_empty = false;
    if (const OpenKey key(entry); key) {
        RegDeleteValueW(key.get(), entry.value_name.c_str());
        is_empty = key.is_empty();
    }
    if (is_empty)
        RegDeleteKeyW(entry.root, entry.key.c_str());
}

}

bool is_own_class(REFCLSID id)
{
    CLSID own;
    return SUCCEEDED(CLSIDFromString(ClassIdText, &own)) && IsEqualCLSID(id, own);
}

HRESULT register_server()
{
    for (const RegistrationEntry& entry : registration_list())
        if (entry.data.empty() || !write(entry))
            return SELFREG_E_CLASS;
    return S_OK;
}

HRESULT unregister_server()
{
    for (const RegistrationEntry& entry : registration_list() | std::views::reverse)
        remove(entry);
    return S_OK;
}
