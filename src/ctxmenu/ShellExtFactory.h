// ShellExtFactory.h
// Makes the object that Explorer asks for its context menus.
#pragma once

#include "ctxmenu/ServerObjects.h"

#include <unknwn.h>

class ShellExtFactory final : public IClassFactory {
public:
    HRESULT STDMETHODCALLTYPE QueryInterface(REFIID interface_id, void** out) override;
    ULONG STDMETHODCALLTYPE AddRef() override { return m_held.add(); }
    ULONG STDMETHODCALLTYPE Release() override;

    HRESULT STDMETHODCALLTYPE CreateInstance(IUnknown* outer, REFIID interface_id, void** out) override;
    HRESULT STDMETHODCALLTYPE LockServer(BOOL lock) override;

private:
    HoldCount m_held;
};
