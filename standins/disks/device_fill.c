#include "device_fill.h"

#include <stdio.h>
#include <windows.h>

/* A made-up device has no object of the kernel behind it: the driver's is named after its number. */
static BOOL read_object_name(HDEVINFO set, SP_DEVINFO_DATA* device, DWORD* type, BYTE* buffer, DWORD room, DWORD* size)
{
    char id[100], name[50];
    unsigned number;
    if (!SetupDiGetDeviceInstanceIdA(set, device, id, sizeof id, NULL)
        || sscanf(id, "ROOT\\IMAGEVOLUME\\%u", &number) != 1) {
        SetLastError(ERROR_INVALID_DATA);
        return FALSE;
    }
    const DWORD needed = sprintf(name, "\\Device\\HarddiskVolume%u", number) + 1;
    if (size)
        *size = needed;
    if (type)
        *type = REG_SZ;
    if (room < needed) {
        SetLastError(ERROR_INSUFFICIENT_BUFFER);
        return FALSE;
    }
    memcpy(buffer, name, needed);
    return TRUE;
}

BOOL WINAPI read_device_property(HDEVINFO set, SP_DEVINFO_DATA* device, DWORD property, DWORD* type, BYTE* buffer, DWORD room,
                                 DWORD* size)
{
    DWORD needed = 0;
    if (property == SPDRP_PHYSICAL_DEVICE_OBJECT_NAME)
        return read_object_name(set, device, type, buffer, room, size);
    /* The system here keeps an empty value in place of one that was deleted. */
    if (!SetupDiGetDeviceRegistryPropertyA(set, device, property, NULL, NULL, 0, &needed) && needed == 0) {
        SetLastError(ERROR_INVALID_DATA);
        return FALSE;
    }
    return SetupDiGetDeviceRegistryPropertyA(set, device, property, type, buffer, room, size);
}

BOOL WINAPI set_install_parameters(HDEVINFO set, SP_DEVINFO_DATA* device, SP_CLASSINSTALL_HEADER* parameters, DWORD size)
{
    (void)set, (void)device;
    return parameters && parameters->InstallFunction == DIF_PROPERTYCHANGE && size == sizeof(SP_PROPCHANGE_PARAMS);
}

BOOL WINAPI call_class_installer(DI_FUNCTION function, HDEVINFO set, SP_DEVINFO_DATA* device)
{
    /* Nothing is to be restarted: no driver sits on the device. */
    return function == DIF_PROPERTYCHANGE || SetupDiCallClassInstaller(function, set, device);
}
