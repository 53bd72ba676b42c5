#include "disk_fill.h"

#include <windows.h>
#include <winioctl.h>
#include <winternl.h>
#include <wchar.h>

#include "ImageDisksControl.h"
#include "device_fill.h"

NTSTATUS NTAPI NtCreateSymbolicLinkObject(HANDLE*, ACCESS_MASK, OBJECT_ATTRIBUTES*, UNICODE_STRING*);
NTSTATUS NTAPI NtOpenSymbolicLinkObject(HANDLE*, ACCESS_MASK, OBJECT_ATTRIBUTES*);
NTSTATUS NTAPI NtMakeTemporaryObject(HANDLE);

enum { GUID_PATH_LENGTH = 49, LONGEST_PATH = 1024 }; /* \\?\Volume{GUID}\ */

static BOOL ask(HANDLE device, DWORD code, void* record, DWORD size)
{
    DWORD answered;
    return DeviceIoControl(device, code, record, size, record, size, &answered, NULL);
}

static BOOL is_guid_path(const WCHAR* path)
{
    return path && wcsncmp(path, L"\\\\?\\Volume{", 11) == 0 && wcslen(path) >= GUID_PATH_LENGTH;
}

/* Opens the device behind a GUID path or a drive's root. Never by the letter: a letter that shows a folder of
   the host would lead to the host's own disk. */
static HANDLE open_volume(const WCHAR* path)
{
    WCHAR guid_path[GUID_PATH_LENGTH + 1];
    if (is_guid_path(path))
        lstrcpynW(guid_path, path, GUID_PATH_LENGTH + 1);
    else if (!path || wcslen(path) != 3 || !GetVolumeNameForVolumeMountPointW(path, guid_path, ARRAYSIZE(guid_path)))
        return INVALID_HANDLE_VALUE;
    guid_path[GUID_PATH_LENGTH - 1] = L'\0';
    return CreateFileW(guid_path, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, NULL, OPEN_EXISTING, 0, NULL);
}

/* Only a volume that the driver shows answers. */
static BOOL read_state(const WCHAR* path, struct ImageVolumeState* state)
{
    const HANDLE volume = open_volume(path);
    if (volume == INVALID_HANDLE_VALUE)
        return FALSE;
    DWORD answered = 0;
    const BOOL known = DeviceIoControl(volume, IMAGE_DISK_STATE, NULL, 0, state, sizeof *state, &answered, NULL)
        && answered == sizeof *state;
    CloseHandle(volume);
    return known;
}

/* Files below a GUID path lie in the folder that the volume's letter shows. */
static const WCHAR* path_of_file(const WCHAR* path, WCHAR* found)
{
    struct ImageVolumeState state;
    DWORD answered;
    if (!is_guid_path(path))
        return path;
    if (read_state(path, &state)) {
        WCHAR folder[IMAGE_PATH_SIZE];
        MultiByteToWideChar(CP_UTF8, 0, state.volume.folder, -1, folder, IMAGE_PATH_SIZE);
        const int length = swprintf(found, LONGEST_PATH, L"Z:%ls\\%ls", folder, path + GUID_PATH_LENGTH);
        for (int i = 0; i < length; ++i)
            if (found[i] == L'/')
                found[i] = L'\\';
        return found;
    }
    WCHAR guid_path[GUID_PATH_LENGTH + 1], letters[64];
    lstrcpynW(guid_path, path, GUID_PATH_LENGTH + 1);
    if (!GetVolumePathNamesForVolumeNameW(guid_path, letters, ARRAYSIZE(letters), &answered) || !letters[0])
        return path;
    swprintf(found, LONGEST_PATH, L"%ls%ls", letters, path + GUID_PATH_LENGTH);
    return found;
}

/* --- The calls */

static HANDLE WINAPI create_file(const WCHAR* path, DWORD access, DWORD sharing, SECURITY_ATTRIBUTES* security, DWORD disposition,
                                 DWORD flags, HANDLE template)
{
    HANDLE file = CreateFileW(path, access, sharing, security, disposition, flags, template);
    const BOOL is_device = path && path[0] == L'\\' && path[1] == L'\\' && path[2] && path[3] == L'\\' && !wcschr(path + 4, L'\\');
    if (file == INVALID_HANDLE_VALUE || !is_device)
        return file;
    const DWORD error = GetLastError();
    if (!ask(file, IMAGE_DISK_WAS_OPENED, NULL, 0) && GetLastError() == ERROR_ACCESS_DENIED) {
        CloseHandle(file);
        SetLastError(ERROR_ACCESS_DENIED);
        return INVALID_HANDLE_VALUE;
    }
    SetLastError(error);
    return file;
}

static BOOL WINAPI seek(HANDLE file, LARGE_INTEGER distance, LARGE_INTEGER* now, DWORD method)
{
    if (SetFilePointerEx(file, distance, now, method))
        return TRUE;
    const DWORD error = GetLastError();
    LARGE_INTEGER position = {.QuadPart = -1};
    if (method == FILE_END || (method == FILE_CURRENT && !ask(file, IMAGE_DISK_POSITION, &position, sizeof position))) {
        SetLastError(error);
        return FALSE;
    }
    position.QuadPart = distance.QuadPart + (method == FILE_CURRENT ? position.QuadPart : 0);
    if (position.QuadPart < 0) {
        SetLastError(ERROR_NEGATIVE_SEEK);
        return FALSE;
    }
    if (now)
        *now = position;
    if (ask(file, IMAGE_DISK_POSITION, &position, sizeof position))
        return TRUE;
    SetLastError(error);
    return FALSE;
}

static BOOL WINAPI control(HANDLE file, DWORD code, void* in, DWORD in_size, void* out, DWORD out_size, DWORD* answered,
                           OVERLAPPED* overlapped)
{
    if (code == FSCTL_LOCK_VOLUME)
        code = IMAGE_DISK_LOCK;
    else if (code == FSCTL_UNLOCK_VOLUME)
        code = IMAGE_DISK_UNLOCK;
    return DeviceIoControl(file, code, in, in_size, out, out_size, answered, overlapped);
}

/* The system's own has room for two characters. */
static BOOL define_name(DWORD flags, const WCHAR* device, const WCHAR* target)
{
    WCHAR path[300] = L"\\??\\";
    UNICODE_STRING name, to;
    OBJECT_ATTRIBUTES attributes;
    HANDLE link;
    NTSTATUS status;
    if (!(flags & DDD_RAW_TARGET_PATH) || wcslen(device) > 290)
        return DefineDosDeviceW(flags, device, target);
    wcscat(path, device);
    RtlInitUnicodeString(&name, path);
    RtlInitUnicodeString(&to, target);
    InitializeObjectAttributes(&attributes, &name, OBJ_CASE_INSENSITIVE | 0x10 /* OBJ_PERMANENT */, NULL, NULL);
    if (!(flags & DDD_REMOVE_DEFINITION))
        status = NtCreateSymbolicLinkObject(&link, 0xF0001 /* SYMBOLIC_LINK_ALL_ACCESS */, &attributes, &to);
    else if (NT_SUCCESS(status = NtOpenSymbolicLinkObject(&link, 0, &attributes)))
        status = NtMakeTemporaryObject(link);
    if (!NT_SUCCESS(status)) {
        SetLastError(RtlNtStatusToDosError(status));
        return FALSE;
    }
    NtClose(link);
    return TRUE;
}

static BOOL WINAPI free_space(const WCHAR* path, ULARGE_INTEGER* available, ULARGE_INTEGER* total, ULARGE_INTEGER* unused)
{
    struct ImageVolumeState state;
    WCHAR found[LONGEST_PATH];
    if (!read_state(path, &state))
        return GetDiskFreeSpaceExW(path_of_file(path, found), available, total, unused);
    uint64_t size = 0;
    for (uint32_t i = 0; i < state.volume.extent_count; ++i)
        size += state.volume.extents[i].length;
    if (available)
        available->QuadPart = size - state.behaviour.used_space;
    if (total)
        total->QuadPart = size;
    if (unused)
        unused->QuadPart = size - state.behaviour.used_space;
    return TRUE;
}

static DWORD WINAPI attributes_of(const WCHAR* path)
{
    WCHAR found[LONGEST_PATH];
    return GetFileAttributesW(path_of_file(path, found));
}

static BOOL WINAPI set_label(const WCHAR* root, const WCHAR* label)
{
    WCHAR found[LONGEST_PATH], text[IMAGE_LABEL_SIZE];
    struct ImageVolumeState state;
    if (!read_state(root, &state))
        return SetVolumeLabelW(path_of_file(root, found), label);
    lstrcpynW(text, label ? label : L"", IMAGE_LABEL_SIZE);
    const HANDLE volume = open_volume(root);
    const BOOL done = ask(volume, IMAGE_DISK_LABEL, text, sizeof text);
    CloseHandle(volume);
    return done;
}

static BOOL mount(DWORD code, const WCHAR* letter, const WCHAR* guid_path)
{
    struct ImageMount wanted = {.letter = letter[0] & ~0x20};
    if (wcslen(letter) != 3 || letter[1] != L':') { /* folders are not shown as volumes */
        SetLastError(ERROR_NOT_SUPPORTED);
        return FALSE;
    }
    if (guid_path)
        lstrcpynW(wanted.guid, guid_path + 10, GUID_TEXT_SIZE);
    const HANDLE driver = CreateFileW(L"\\\\.\\ImageDisks", GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, NULL,
                                      OPEN_EXISTING, 0, NULL);
    if (driver == INVALID_HANDLE_VALUE)
        return FALSE;
    const BOOL done = ask(driver, code, &wanted, sizeof wanted);
    const DWORD error = GetLastError();
    CloseHandle(driver);
    SetLastError(error);
    return done;
}

static BOOL WINAPI add_mount_point(const WCHAR* letter, const WCHAR* guid_path)
{
    return mount(IMAGE_DISKS_MOUNT, letter, guid_path);
}

static BOOL WINAPI delete_mount_point(const WCHAR* letter)
{
    return mount(IMAGE_DISKS_UNMOUNT, letter, NULL);
}

/* A name that is a drive letter shows the volume's files too. */
static BOOL WINAPI define_device(DWORD flags, const WCHAR* device, const WCHAR* target)
{
    struct ImageVolumeState state;
    WCHAR root[] = L"?:\\", path[] = L"\\\\.\\?:", guid_path[GUID_PATH_LENGTH + 1];
    DWORD answered = 0;
    if (!(flags & DDD_RAW_TARGET_PATH) || wcslen(device) != 2 || device[1] != L':')
        return define_name(flags, device, target);
    root[0] = path[4] = device[0];
    if (flags & DDD_REMOVE_DEFINITION)
        return mount(IMAGE_DISKS_UNMOUNT, root, NULL);

    if (!define_name(flags, device, target))
        return FALSE;
    const HANDLE volume = CreateFileW(path, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, NULL, OPEN_EXISTING, 0, NULL);
    const BOOL known = DeviceIoControl(volume, IMAGE_DISK_STATE, NULL, 0, &state, sizeof state, &answered, NULL);
    CloseHandle(volume);
    define_name(flags | DDD_REMOVE_DEFINITION, device, target);
    swprintf(guid_path, ARRAYSIZE(guid_path), L"\\\\?\\Volume%ls\\", state.volume.guid);
    return known && mount(IMAGE_DISKS_MOUNT, root, guid_path);
}

/* Windows lies on the volume with a letter that has such a folder, if there is one. */
static UINT WINAPI folder_of_windows(WCHAR* folder, UINT room)
{
    struct ImageVolumeState state;
    WCHAR path[] = L"?:\\Windows";
    for (path[0] = L'D'; path[0] < L'Z'; ++path[0]) {
        const WCHAR root[] = {path[0], L':', L'\\', 0};
        if (GetFileAttributesW(path) != INVALID_FILE_ATTRIBUTES && read_state(root, &state) && room >= ARRAYSIZE(path)) {
            lstrcpyW(folder, path);
            return ARRAYSIZE(path) - 1;
        }
    }
    return GetSystemWindowsDirectoryW(folder, room);
}

static const struct {
    const char* name;
    void* own;
} calls[] = {
    {"CreateFileW", create_file},
    {"SetFilePointerEx", seek},
    {"DeviceIoControl", control},
    {"DefineDosDeviceW", define_device},
    {"GetDiskFreeSpaceExW", free_space},
    {"GetFileAttributesW", attributes_of},
    {"GetSystemWindowsDirectoryW", folder_of_windows},
    {"SetVolumeLabelW", set_label},
    {"SetVolumeMountPointW", add_mount_point},
    {"DeleteVolumeMountPointW", delete_mount_point},
    {"SetupDiGetDeviceRegistryPropertyA", read_device_property},
    {"SetupDiSetClassInstallParamsA", set_install_parameters},
    {"SetupDiCallClassInstaller", call_class_installer},
};

static void replace(IMAGE_THUNK_DATA* slot, void* own)
{
    DWORD protection;
    VirtualProtect(slot, sizeof *slot, PAGE_READWRITE, &protection);
    slot->u1.Function = (ULONG_PTR)own;
    VirtualProtect(slot, sizeof *slot, protection, &protection);
}

void fill_disk_calls(void)
{
    HMODULE own; /* the program calls into it until its end, whoever lets go of it */
    GetModuleHandleExW(GET_MODULE_HANDLE_EX_FLAG_PIN | GET_MODULE_HANDLE_EX_FLAG_FROM_ADDRESS, (const WCHAR*)fill_disk_calls, &own);
    char* program = (char*)GetModuleHandleW(NULL);
    const IMAGE_NT_HEADERS* headers = (IMAGE_NT_HEADERS*)(program + ((IMAGE_DOS_HEADER*)program)->e_lfanew);
    const IMAGE_IMPORT_DESCRIPTOR* library = (IMAGE_IMPORT_DESCRIPTOR*)(program
        + headers->OptionalHeader.DataDirectory[IMAGE_DIRECTORY_ENTRY_IMPORT].VirtualAddress);
    for (; library->Name; ++library) {
        const IMAGE_THUNK_DATA* name = (IMAGE_THUNK_DATA*)(program + library->OriginalFirstThunk);
        IMAGE_THUNK_DATA* slot = (IMAGE_THUNK_DATA*)(program + library->FirstThunk);
        for (; name->u1.AddressOfData; ++name, ++slot)
            for (unsigned i = 0; i < ARRAYSIZE(calls) && !IMAGE_SNAP_BY_ORDINAL(name->u1.Ordinal); ++i)
                if (lstrcmpA(((IMAGE_IMPORT_BY_NAME*)(program + name->u1.AddressOfData))->Name, calls[i].name) == 0)
                    replace(slot, calls[i].own);
    }
}
