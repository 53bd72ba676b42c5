/* Stand-in for the filter manager's library. */
#include "FilterPortStandIn.h"

#include <stdlib.h>
#include <string.h>
#include <wchar.h>

static struct FilterPortStandIn state;

__declspec(dllexport) struct FilterPortStandIn* filter_port_stand_in(void)
{
    return &state;
}

__declspec(dllexport) HRESULT WINAPI FilterConnectCommunicationPort(const WCHAR* name, DWORD options, const void* context,
                                                                    WORD context_size, SECURITY_ATTRIBUTES* security,
                                                                    HANDLE* port)
{
    WCHAR path[MAX_PATH] = L"\\\\.\\pipe";
    DWORD mode = PIPE_READMODE_MESSAGE;
    (void)options, (void)context, (void)context_size;
    wcsncat(path, name, ARRAYSIZE(path) - wcslen(path) - 1);
    do /* the driver may still be busy with the end of the last connection */
        *port = CreateFileW(path, GENERIC_READ | GENERIC_WRITE, 0, security, OPEN_EXISTING, FILE_FLAG_OVERLAPPED, NULL);
    while (*port == INVALID_HANDLE_VALUE && GetLastError() == ERROR_PIPE_BUSY && WaitNamedPipeW(path, 10000));
    if (*port == INVALID_HANDLE_VALUE)
        return HRESULT_FROM_WIN32(GetLastError());
    SetNamedPipeHandleState(*port, &mode, NULL, NULL);
    return S_OK;
}

__declspec(dllexport) HRESULT WINAPI FilterGetMessage(HANDLE port, void* buffer, DWORD size, OVERLAPPED* operation)
{
    const BOOL done = ReadFile(port, buffer, size, NULL, operation);
    return HRESULT_FROM_WIN32(done ? ERROR_IO_PENDING : GetLastError());
}

static HRESULT write_tagged(HANDLE port, DWORD tag, const void* data, DWORD size)
{
    const HANDLE event = CreateEventW(NULL, TRUE, FALSE, NULL);
    char* message = malloc(sizeof tag + size);
    OVERLAPPED operation = {0};
    DWORD written = 0;
    BOOL done;

    memcpy(message, &tag, sizeof tag);
    memcpy(message + sizeof tag, data, size);
    operation.hEvent = (HANDLE)((ULONG_PTR)event | 1); /* its end is not told to the port's reader */
    done = WriteFile(port, message, sizeof tag + size, NULL, &operation) || GetLastError() == ERROR_IO_PENDING;
    done = done && GetOverlappedResult(port, &operation, &written, TRUE);
    free(message);
    CloseHandle(event);
    return done ? S_OK : E_FAIL;
}

__declspec(dllexport) HRESULT WINAPI FilterReplyMessage(HANDLE port, void* reply, DWORD size)
{
    return state.keeps_replies ? S_OK : write_tagged(port, FilterReplyTag, reply, size);
}

__declspec(dllexport) HRESULT WINAPI FilterSendMessage(HANDLE port, void* command, DWORD size, void* answer, DWORD room,
                                                       DWORD* answered)
{
    (void)answer, (void)room;
    *answered = 0;
    return state.send_result == S_OK ? write_tagged(port, FilterCommandTag, command, size) : state.send_result;
}
