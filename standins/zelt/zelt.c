/* Stand-in for the filter driver: its control device. What it does there is in FilterDriver.cpp. */
#include <ntifs.h>

#include "../ControlDevice.h"
#include "zelt.h"

#define SECTOR 512u

void* open_image(const wchar_t* path)
{
    HANDLE file;
    UNICODE_STRING name;
    OBJECT_ATTRIBUTES attributes;
    IO_STATUS_BLOCK status;
    RtlInitUnicodeString(&name, path);
    InitializeObjectAttributes(&attributes, &name, OBJ_CASE_INSENSITIVE | OBJ_KERNEL_HANDLE, NULL, NULL);
    return NT_SUCCESS(ZwCreateFile(&file, GENERIC_READ | GENERIC_WRITE | SYNCHRONIZE, &attributes, &status, NULL,
                                   FILE_ATTRIBUTE_NORMAL, FILE_SHARE_READ | FILE_SHARE_WRITE, FILE_OPEN,
                                   FILE_SYNCHRONOUS_IO_NONALERT, NULL, 0)) ? file : NULL;
}

void close_image(void* image) { ZwClose(image); }

int transfer_image(void* image, int writes, uint64_t sector, void* data, uint32_t count)
{
    IO_STATUS_BLOCK status;
    LARGE_INTEGER offset = {.QuadPart = sector * SECTOR};
    const NTSTATUS result = writes ? ZwWriteFile(image, NULL, NULL, NULL, &status, data, count * SECTOR, &offset, NULL)
                                   : ZwReadFile(image, NULL, NULL, NULL, &status, data, count * SECTOR, &offset, NULL);
    return NT_SUCCESS(result) && status.Information == count * SECTOR;
}

static NTSTATUS WINAPI on_control(DEVICE_OBJECT* device, IRP* request)
{
    UNREFERENCED_PARAMETER(device);
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    uint32_t answered = 0;
    const uint32_t status = answer_request(place->Parameters.DeviceIoControl.IoControlCode, request->AssociatedIrp.SystemBuffer,
                                           place->Parameters.DeviceIoControl.InputBufferLength,
                                           place->Parameters.DeviceIoControl.OutputBufferLength, &answered);
    return complete(request, (NTSTATUS)status, answered);
}

static UNICODE_STRING device_name = RTL_CONSTANT_STRING(L"\\Device\\ZELT_Driver-ctl");
static UNICODE_STRING device_link = RTL_CONSTANT_STRING(L"\\DosDevices\\ZELT_Driver-ctl");

static void WINAPI on_unload(DRIVER_OBJECT* driver)
{
    end_conversion();
    IoDeleteSymbolicLink(&device_link);
    IoDeleteDevice(driver->DeviceObject);
}

NTSTATUS WINAPI DriverEntry(DRIVER_OBJECT* driver, UNICODE_STRING* registry_path)
{
    UNREFERENCED_PARAMETER(registry_path);
    DEVICE_OBJECT* device;
    driver->DriverUnload = on_unload;
    return make_control_device(driver, &device_name, &device_link, on_control, &device);
}
