// ContextMenu.h
// The product's part of Explorer's context menu, for one selection. Explorer runs all of it on the thread of its
// window.
#pragma once

#include "ctxmenu/Companions.h"
#include "ctxmenu/MenuItems.h"
#include "ctxmenu/Selection.h"
#include "ctxmenu/ServerObjects.h"

#include <shlobj.h>

class ContextMenu final : public IContextMenu, public IShellExtInit {
public:
    HRESULT STDMETHODCALLTYPE QueryInterface(REFIID interface_id, void** out) override;
    ULONG STDMETHODCALLTYPE AddRef() override { return m_held.add(); }
    ULONG STDMETHODCALLTYPE Release() override;

    HRESULT STDMETHODCALLTYPE Initialize(PCIDLIST_ABSOLUTE folder, IDataObject* data, HKEY key) override;
    HRESULT STDMETHODCALLTYPE QueryContextMenu(HMENU menu, UINT index, UINT first_id, UINT last_id, UINT flags) override;
    HRESULT STDMETHODCALLTYPE InvokeCommand(CMINVOKECOMMANDINFO* command) override;
    HRESULT STDMETHODCALLTYPE GetCommandString(UINT_PTR offset, UINT type, UINT* reserved, char* buffer, UINT size) override;

private:
    HRESULT add_items(HMENU menu, UINT index, UINT first_id, UINT last_id);
    const MenuItem* item_at(UINT_PTR offset) const; // null when there is none
    const MenuItem* item_of_verb(const char* verb) const;

    const Companions m_programs;
    Selection m_selection;
    std::vector<const MenuItem*> m_items; // of the last menu; the first one has the offset 1
    HoldCount m_held;
};
