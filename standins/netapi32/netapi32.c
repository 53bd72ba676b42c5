/* Stand-in for the system's network shares: a table in memory that lists one share at a time, so that
   whoever lists them must ask again. */
#include <windows.h>
#include <lm.h>
#include <wchar.h>

#include "../disks/disk_fill.h"

static SHARE_INFO_502 shares[16];
static DWORD share_count;

static WCHAR* copy_text(const WCHAR* text)
{
    if (!text)
        return NULL;
    const size_t size = (wcslen(text) + 1) * sizeof(WCHAR);
    return memcpy(HeapAlloc(GetProcessHeap(), 0, size), text, size);
}

static DWORD find_share(const WCHAR* name)
{
    DWORD i = 0;
    while (i < share_count && _wcsicmp(shares[i].shi502_netname, name) != 0)
        ++i;
    return i;
}

__declspec(dllexport) NET_API_STATUS WINAPI NetShareAdd(WCHAR* server, DWORD level, BYTE* buffer, DWORD* bad_parameter)
{
    const SHARE_INFO_502* wanted = (const SHARE_INFO_502*)buffer;
    (void)bad_parameter;
    if (server || level != 502)
        return ERROR_INVALID_LEVEL;
    if (find_share(wanted->shi502_netname) < share_count)
        return NERR_DuplicateShare;
    if (share_count == ARRAYSIZE(shares))
        return ERROR_NOT_ENOUGH_MEMORY;
    SHARE_INFO_502* share = &shares[share_count++];
    *share = *wanted;
    share->shi502_netname = copy_text(wanted->shi502_netname);
    share->shi502_remark = copy_text(wanted->shi502_remark);
    share->shi502_path = copy_text(wanted->shi502_path);
    share->shi502_passwd = copy_text(wanted->shi502_passwd);
    if (wanted->shi502_security_descriptor) {
        const DWORD size = GetSecurityDescriptorLength(wanted->shi502_security_descriptor);
        share->shi502_security_descriptor = memcpy(HeapAlloc(GetProcessHeap(), 0, size), wanted->shi502_security_descriptor, size);
    }
    return NERR_Success;
}

__declspec(dllexport) NET_API_STATUS WINAPI NetShareDel(WCHAR* server, WCHAR* name, DWORD reserved)
{
    const DWORD place = find_share(name);
    (void)server;
    (void)reserved;
    if (place == share_count)
        return NERR_NetNameNotFound;
    memmove(&shares[place], &shares[place + 1], (--share_count - place) * sizeof *shares);
    return NERR_Success;
}

__declspec(dllexport) NET_API_STATUS WINAPI NetShareEnum(WCHAR* server, DWORD level, BYTE** buffer, DWORD wanted, DWORD* count,
                                                         DWORD* total, DWORD* resume)
{
    const DWORD next = resume ? *resume : 0;
    (void)server;
    (void)wanted;
    *buffer = NULL;
    *count = 0;
    *total = share_count;
    if (level != 502)
        return ERROR_INVALID_LEVEL;
    if (next >= share_count)
        return NERR_Success;
    *buffer = HeapAlloc(GetProcessHeap(), 0, sizeof *shares);
    memcpy(*buffer, &shares[next], sizeof *shares);
    *count = 1;
    if (resume)
        *resume = next + 1;
    return next + 1 < share_count ? ERROR_MORE_DATA : NERR_Success;
}

__declspec(dllexport) NET_API_STATUS WINAPI NetApiBufferFree(void* buffer)
{
    if (buffer)
        HeapFree(GetProcessHeap(), 0, buffer);
    return NERR_Success;
}

BOOL WINAPI DllMain(HINSTANCE library, DWORD reason, void* reserved)
{
    (void)reserved;
    if (reason != DLL_PROCESS_ATTACH)
        return TRUE;
    /* The program's calls lead here from now on, whoever lets go of this library. */
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_PIN | GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS, (const WCHAR*)library, &library);
    fill_disk_calls();
    return TRUE;
}
