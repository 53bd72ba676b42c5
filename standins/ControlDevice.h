/* ControlDevice.h
 * What the drivers' stand-ins have alike: a device to which programs send their requests. After <ntifs.h>. */
#pragma once

static inline NTSTATUS complete(IRP* request, NTSTATUS status, ULONG_PTR answered)
{
    request->IoStatus.Status = status;
    request->IoStatus.Information = answered;
    IoCompleteRequest(request, IO_NO_INCREMENT);
    return status;
}

static inline NTSTATUS WINAPI on_open_or_close(DEVICE_OBJECT* device, IRP* request)
{
    UNREFERENCED_PARAMETER(device);
    return complete(request, STATUS_SUCCESS, 0);
}

static inline NTSTATUS make_control_device(DRIVER_OBJECT* driver, UNICODE_STRING* name, UNICODE_STRING* link,
                                           DRIVER_DISPATCH* on_request, DEVICE_OBJECT** device)
{
    NTSTATUS result = IoCreateDevice(driver, 0, name, FILE_DEVICE_UNKNOWN, 0, FALSE, device);
    if (!NT_SUCCESS(result))
        return result;
    result = IoCreateSymbolicLink(link, name);
    if (!NT_SUCCESS(result)) {
        IoDeleteDevice(*device);
        return result;
    }
    driver->MajorFunction[IRP_MJ_CREATE] = on_open_or_close;
    driver->MajorFunction[IRP_MJ_CLOSE] = on_open_or_close;
    driver->MajorFunction[IRP_MJ_DEVICE_CONTROL] = on_request;
    return STATUS_SUCCESS;
}
