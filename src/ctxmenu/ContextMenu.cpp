#include "ctxmenu/ContextMenu.h"

#include "common/settings/ProductInfo.h"
#include "common/text/TextConversion.h"
#include "common/text/TextFormat.h"
#include "ctxmenu/MenuMark.h"

#include <algorithm>
#include <cstring>
#include <cwchar>

namespace {

bool insert_separator(HMENU menu, UINT index)
{
    return InsertMenuW(menu, index, MF_BYPOSITION | MF_SEPARATOR, 0, nullptr);
}

// Null when the menu has no room.
HMENU insert_sub_menu(HMENU menu, UINT index)
{
    const std::wstring title = get_product_info().maker_name + L' ' + get_product_info().display_name;
    const HMENU sub_menu = CreatePopupMenu();
    if (InsertMenuW(menu, index, MF_BYPOSITION | MF_POPUP, reinterpret_cast<UINT_PTR>(sub_menu), title.c_str()))
        return sub_menu;
    DestroyMenu(sub_menu);
    return nullptr;
}

// Success when all of the text has room.
HRESULT copy_text(const wchar_t* text, wchar_t* buffer, UINT size)
{
    if (size == 0)
        return E_FAIL;
    const size_t length = std::wcslen(text);
    const size_t copied = std::min<size_t>(length, size - 1);
    *std::copy_n(text, copied, buffer) = L'\0';
    return copied == length ? S_OK : E_FAIL;
}

HRESULT copy_text(const std::string& text, char* buffer, UINT size)
{
    return copy_cstring(buffer, text.c_str(), size) < size ? S_OK : E_FAIL;
}

std::string narrow(const wchar_t* text)
{
    std::string result;
    wide_to_ansi(text, result);
    return result;
}

}

HRESULT ContextMenu::QueryInterface(REFIID interface_id, void** out)
{
    if (IsEqualIID(interface_id, IID_IUnknown) || IsEqualIID(interface_id, IID_IContextMenu))
        *out = static_cast<IContextMenu*>(this);
    else if (IsEqualIID(interface_id, IID_IShellExtInit))
        *out = static_cast<IShellExtInit*>(this);
    else
        *out = nullptr;
    if (!*out)
        return E_NOINTERFACE;
    AddRef();
    return S_OK;
}

ULONG ContextMenu::Release()
{
    const ULONG left = m_held.release();
    if (left == 0)
        delete this;
    return left;
}

HRESULT ContextMenu::Initialize(PCIDLIST_ABSOLUTE, IDataObject* data, HKEY)
{
    if (!data)
        return E_FAIL;
    return without_exceptions([&] { return m_selection.read(*data); });
}

HRESULT ContextMenu::QueryContextMenu(HMENU menu, UINT index, UINT first_id, UINT last_id, UINT flags)
{
    const bool is_restricted = flags & (CMF_DEFAULTONLY | CMF_NOVERBS);
    if (is_restricted && !(flags & (CMF_VERBSONLY | CMF_EXPLORE)))
        return S_OK;
    return without_exceptions([&] { return add_items(menu, index, first_id, last_id); });
}

// Answers how many ids are used up; the first one never is.
HRESULT ContextMenu::add_items(HMENU menu, UINT index, UINT first_id, UINT last_id)
{
    m_items.clear();
    const std::vector<const MenuItem*> items = menu_items(m_selection, m_programs);
    const HBITMAP mark = menu_mark();
    if (items.empty() || !mark || first_id > last_id || items.size() > last_id - first_id)
        return S_OK;

    insert_separator(menu, index);
    const HMENU sub_menu = insert_sub_menu(menu, index + 1);
    if (sub_menu && SetMenuItemBitmaps(menu, index + 1, MF_BYPOSITION, mark, mark)) {
        for (const MenuItem* item : items) {
            const auto position = UINT(m_items.size());
            InsertMenuW(sub_menu, position, MF_BYPOSITION, first_id + position + 1, item->caption.text());
            m_items.push_back(item);
        }
    }
    insert_separator(menu, index + 2);
    return MAKE_HRESULT(SEVERITY_SUCCESS, 0, m_items.size() + 1);
}

const MenuItem* ContextMenu::item_at(UINT_PTR offset) const
{
    return offset >= 1 && offset <= m_items.size() ? m_items[offset - 1] : nullptr;
}

const MenuItem* ContextMenu::item_of_verb(const char* verb) const
{
    const auto found = std::ranges::find_if(m_items, [&](const MenuItem* item) { return std::strcmp(item->verb, verb) == 0; });
    return found == m_items.end() ? nullptr : *found;
}

HRESULT ContextMenu::InvokeCommand(CMINVOKECOMMANDINFO* command)
{
    const char* verb = command->lpVerb; // a text, or the offset in place of its address
    const MenuItem* item = IS_INTRESOURCE(verb) ? item_at(reinterpret_cast<UINT_PTR>(verb)) : item_of_verb(verb);
    if (!item)
        return E_FAIL;
    return without_exceptions([&] {
        item->run(m_selection, m_programs);
        return S_OK;
    });
}

HRESULT ContextMenu::GetCommandString(UINT_PTR offset, UINT type, UINT*, char* buffer, UINT size)
{
    const MenuItem* item = item_at(offset);
    if (!item)
        return E_FAIL;
    const auto wide_buffer = reinterpret_cast<wchar_t*>(buffer);
    return without_exceptions([&] {
        switch (type) {
        case GCS_VERBA: return copy_text(item->verb, buffer, size);
        case GCS_HELPTEXTA: return copy_text(narrow(item->help.text()), buffer, size);
        case GCS_VERBW: return copy_text(std::wstring(item->verb, item->verb + std::strlen(item->verb)).c_str(), wide_buffer, size);
        case GCS_HELPTEXTW: return copy_text(item->help.text(), wide_buffer, size);
        default: return S_OK; // the offset is valid, and nobody asks for more
        }
    });
}
