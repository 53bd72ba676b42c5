// What COM and the registration tools call.
#include "ctxmenu/Registration.h"
#include "ctxmenu/ServerObjects.h"
#include "ctxmenu/ShellExtFactory.h"

STDAPI DllRegisterServer()
{
    return without_exceptions(register_server);
}

STDAPI DllUnregisterServer()
{
    return without_exceptions(unregister_server);
}

STDAPI DllGetClassObject(REFCLSID class_id, REFIID interface_id, void** out)
{
    *out = nullptr;
    return is_own_class(class_id) ? hand_out<ShellExtFactory>(interface_id, out) : CLASS_E_CLASSNOTAVAILABLE;
}

STDAPI DllCanUnloadNow()
{
    return live_object_count == 0 && server_lock_count == 0 ? S_OK : S_FALSE;
}
