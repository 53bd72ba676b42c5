/* device_fill.h
   What the system here lacks for the devices of volumes: the name of their device object and their restart. */
#pragma once

#include <windows.h>
#include <setupapi.h>

BOOL WINAPI read_device_property(HDEVINFO set, SP_DEVINFO_DATA* device, DWORD property, DWORD* type, BYTE* buffer, DWORD room,
                                 DWORD* size);
BOOL WINAPI set_install_parameters(HDEVINFO set, SP_DEVINFO_DATA* device, SP_CLASSINSTALL_HEADER* parameters, DWORD size);
BOOL WINAPI call_class_installer(DI_FUNCTION function, HDEVINFO set, SP_DEVINFO_DATA* device);
