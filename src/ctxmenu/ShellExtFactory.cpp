#include "ctxmenu/ShellExtFactory.h"

#include "ctxmenu/ContextMenu.h"

HRESULT ShellExtFactory::QueryInterface(REFIID interface_id, void** out)
{
    *out = nullptr;
    if (!IsEqualIID(interface_id, IID_IUnknown) && !IsEqualIID(interface_id, IID_IClassFactory))
        return E_NOINTERFACE;
    *out = static_cast<IClassFactory*>(this);
    AddRef();
    return S_OK;
}

ULONG ShellExtFactory::Release()
{
    const ULONG left = m_held.release();
    if (left == 0)
        delete this;
    return left;
}

HRESULT ShellExtFactory::CreateInstance(IUnknown* outer, REFIID interface_id, void** out)
{
    *out = nullptr;
    if (outer)
        return CLASS_E_NOAGGREGATION;
    return without_exceptions([&] { return hand_out<ContextMenu>(interface_id, out); });
}

HRESULT ShellExtFactory::LockServer(BOOL lock)
{
    server_lock_count += lock ? 1 : -1;
    return S_OK;
}
