/* Stand-in for the disk-encryption driver: answers at its control device and keeps its records, but
   encrypts nothing. An attached volume is a folder on drive C: that belongs to the object, its key and
   its cipher: the same key finds the same files again, another key an empty volume. */
#include <ntifs.h>
#include <mountmgr.h>

#include "../ControlDevice.h"
#include "../HostDrive.h"
#include "../disks/ImageDisksControl.h"
#include "StandInControl.h"

#define ATTACH 0x22E004u
#define DETACH 0x22E008u
#define QUERY 0x22E00Cu
#define LIST_CIPHERS 0x22E014u

/* The driver's own conditions, as callers find them in their last-error value. */
#define LETTER_IN_USE ((NTSTATUS)0xE0040002)
#define BAD_FORMAT ((NTSTATUS)0xE0040006)
#define CIPHER_NOT_SUPPORTED ((NTSTATUS)0xE004000A)

#define USER_MOUNT 4
#define LETTERS 26
#define LONGEST_PATH 1024
#define LARGEST_RECORD 0x21000u

/* Offsets in the attach record. */
enum { LETTER = 0, FLAGS = 1, PATH = 5, DATA_OFFSET = 11, DATA_SIZE = 19, CIPHER_MODE = 27, CIPHER = 29, KEY = 31, CONVERTING = 41,
       CONVERTED = 42, OBJECT_GUID = 50, FIXED_PART = 66 };

struct Volume {
    HANDLE storage; /* keeps the container from being deleted or renamed; none: the slot is free */
    uint64_t conversion_end;
    uint64_t conversion_position;
    uint32_t conversion_active;
};

/* A volume's number is its letter's place in the alphabet plus one. Requests arrive one at a time. */
static struct Volume volumes[LETTERS];
static struct StandInAnswer answers[4];
static uint8_t last_attach[LARGEST_RECORD];
static uint32_t last_attach_size;
static struct {
    uint64_t count;
    uint16_t ids[32];
} ciphers = {3, {1, 2, 3}};

static const WCHAR volume_folders[] = L"\\??\\C:\\brask";

static uint16_t u16_at(const uint8_t* record, uint32_t offset) { return *(const UNALIGNED uint16_t*)(record + offset); }
static uint32_t u32_at(const uint8_t* record, uint32_t offset) { return *(const UNALIGNED uint32_t*)(record + offset); }
static uint64_t u64_at(const uint8_t* record, uint32_t offset) { return *(const UNALIGNED uint64_t*)(record + offset); }

static NTSTATUS open_path(WCHAR* path, ACCESS_MASK access, ULONG sharing, ULONG disposition, ULONG options, HANDLE* handle)
{
    UNICODE_STRING name;
    OBJECT_ATTRIBUTES attributes;
    IO_STATUS_BLOCK status;
    RtlInitUnicodeString(&name, path);
    InitializeObjectAttributes(&attributes, &name, OBJ_CASE_INSENSITIVE | OBJ_KERNEL_HANDLE, NULL, NULL);
    return ZwCreateFile(handle, access | SYNCHRONIZE, &attributes, &status, NULL, FILE_ATTRIBUTE_NORMAL, sharing,
                        disposition, options | FILE_SYNCHRONOUS_IO_NONALERT, NULL, 0);
}

static NTSTATUS make_folder(WCHAR* path)
{
    HANDLE folder;
    const NTSTATUS result = open_path(path, FILE_LIST_DIRECTORY, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE,
                                      FILE_OPEN_IF, FILE_DIRECTORY_FILE, &folder);
    if (NT_SUCCESS(result))
        ZwClose(folder);
    return result;
}

/* --- Drive letters: the mount manager shows a folder of the host as a drive. */

static NTSTATUS ask_mount_manager(ULONG code, struct HostDrive* drive)
{
    HANDLE manager;
    IO_STATUS_BLOCK status;
    NTSTATUS result = open_path(L"\\Device\\MountPointManager", GENERIC_READ | GENERIC_WRITE,
                                FILE_SHARE_READ | FILE_SHARE_WRITE, FILE_OPEN, 0, &manager);
    if (!NT_SUCCESS(result))
        return result;
    drive->size = sizeof *drive;
    result = ZwDeviceIoControlFile(manager, NULL, NULL, NULL, &status, code, drive, sizeof *drive, drive, sizeof *drive);
    ZwClose(manager);
    return result;
}

static NTSTATUS find_drive(int place, struct HostDrive* drive)
{
    RtlZeroMemory(drive, sizeof *drive);
    drive->letter = (USHORT)('a' + place);
    return ask_mount_manager(IOCTL_MOUNTMGR_QUERY_UNIX_DRIVE, drive);
}

static void remove_drive(int place)
{
    struct HostDrive drive;
    RtlZeroMemory(&drive, sizeof drive);
    drive.letter = (USHORT)('a' + place);
    drive.type = NO_DRIVE;
    ask_mount_manager(IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE, &drive);
}

static const char below_root[] = "/brask/"; /* of drive C: */

/* `name` is the folder's name below the folder of all volumes. */
static NTSTATUS show_drive(int place, const char* name)
{
    struct HostDrive system, drive;
    NTSTATUS result = find_drive('c' - 'a', &system);
    if (!NT_SUCCESS(result))
        return result;
    const char* root = folder_of(&system);
    const size_t root_length = strlen(root);
    if (root_length + sizeof below_root + strlen(name) > sizeof drive.text)
        return STATUS_NAME_TOO_LONG;
    RtlZeroMemory(&drive, sizeof drive);
    drive.letter = (USHORT)('a' + place);
    drive.type = FIXED_DRIVE;
    drive.serial = 0x42524153;
    drive.folder_offset = FIELD_OFFSET(struct HostDrive, text);
    memcpy(drive.text, root, root_length);
    memcpy(drive.text + root_length, below_root, sizeof below_root);
    strcpy(drive.text + root_length + sizeof below_root - 1, name);
    return ask_mount_manager(IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE, &drive);
}

/* Letters outlive the driver when Windows ends without a detach. */
static void remove_forgotten_drives(void)
{
    struct HostDrive system, drive;
    if (!NT_SUCCESS(find_drive('c' - 'a', &system)))
        return;
    const size_t root_length = strlen(folder_of(&system));
    for (int place = 0; place < LETTERS; ++place)
        if (NT_SUCCESS(find_drive(place, &drive)) && strncmp(folder_of(&drive), folder_of(&system), root_length) == 0
            && strncmp(folder_of(&drive) + root_length, below_root, sizeof below_root - 1) == 0)
            remove_drive(place);
}

/* --- Attach */

static uint64_t digest(uint64_t hash, const uint8_t* bytes, uint32_t count)
{
    while (count--)
        hash = (hash ^ *bytes++) * 0x100000001B3u;
    return hash;
}

static void volume_name(const uint8_t* record, const uint8_t* key, uint32_t key_size, char name[33])
{
    static const char digits[] = "0123456789abcdef";
    for (int half = 0; half < 2; ++half) {
        uint64_t hash = digest(0xCBF29CE484222325u + half, record + OBJECT_GUID, 16);
        hash = digest(hash, record + CIPHER_MODE, 4); /* mode and cipher */
        hash = digest(hash, key, key_size);
        for (int i = 0; i < 16; ++i, hash >>= 4)
            name[half * 16 + i] = digits[hash & 15];
    }
    name[32] = '\0';
}

/* A descriptor is a 16-bit length and a 32-bit distance from the descriptor to the data. */
static const uint8_t* described(const uint8_t* record, uint32_t size, uint32_t descriptor, uint32_t* length)
{
    const uint64_t start = (uint64_t)descriptor + u32_at(record, descriptor + 2);
    *length = u16_at(record, descriptor);
    return start >= FIXED_PART && start + *length <= size ? record + start : NULL;
}

static NTSTATUS open_storage(const uint8_t* path, uint32_t size, HANDLE* storage)
{
    static WCHAR name[LONGEST_PATH + 8];
    uint32_t length = 0;
    const WCHAR* text = (const WCHAR*)path;
    const uint32_t count = size / sizeof(WCHAR);
    if (count == 0 || count > LONGEST_PATH)
        return STATUS_OBJECT_PATH_NOT_FOUND;
    if (text[0] != '\\') {
        memcpy(name, L"\\??\\", 4 * sizeof(WCHAR));
        length = 4;
    }
    for (uint32_t i = 0; i < count; ++i)
        name[length++] = text[i] == '/' ? '\\' : text[i];
    name[length] = 0;
    if (text[0] == '\\' && count > 2 && text[1] == '\\' && text[2] == '?')
        name[1] = '?';
    const NTSTATUS result = open_path(name, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, FILE_OPEN, 0, storage);
    return result == STATUS_OBJECT_NAME_NOT_FOUND ? STATUS_OBJECT_PATH_NOT_FOUND : result;
}

static int cipher_offered(uint16_t cipher)
{
    for (uint64_t i = 0; i < ciphers.count; ++i)
        if (ciphers.ids[i] == cipher)
            return 1;
    return 0;
}

/* Where Windows would see no file system any more. A container's file takes no notice. */
static void tell_enciphered(const struct Volume* volume)
{
    IO_STATUS_BLOCK status;
    ZwDeviceIoControlFile(volume->storage, NULL, NULL, NULL, &status, IMAGE_DISK_ENCIPHERED, NULL, 0, NULL, 0);
}

static NTSTATUS attach(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    static WCHAR folder[ARRAYSIZE(volume_folders) + 33];
    struct HostDrive present;
    char name[33];
    uint32_t path_size, key_size;
    HANDLE storage;

    if (size < FIXED_PART || size > LARGEST_RECORD || room < 2)
        return STATUS_INVALID_PARAMETER;
    memcpy(last_attach, record, size);
    last_attach_size = size;

    const uint8_t* path = described(record, size, PATH, &path_size);
    const uint8_t* key = described(record, size, KEY, &key_size);
    const int place = record[LETTER];
    if (!path || !key || key_size == 0 || place >= LETTERS)
        return BAD_FORMAT;
    if (!cipher_offered(u16_at(record, CIPHER)))
        return CIPHER_NOT_SUPPORTED;
    if (volumes[place].storage || (NT_SUCCESS(find_drive(place, &present)) && present.type > NO_DRIVE))
        return LETTER_IN_USE;

    volume_name(record, key, key_size, name);
    NTSTATUS result = open_storage(path, path_size, &storage);
    if (!NT_SUCCESS(result))
        return result;
    memcpy(folder, volume_folders, sizeof volume_folders);
    result = make_folder(folder);
    if (NT_SUCCESS(result)) {
        WCHAR* next = folder + ARRAYSIZE(volume_folders) - 1;
        *next++ = '\\';
        for (int i = 0; i < 33; ++i)
            next[i] = name[i];
        result = make_folder(folder);
    }
    if (NT_SUCCESS(result))
        result = show_drive(place, name);
    if (!NT_SUCCESS(result)) {
        ZwClose(storage);
        return result;
    }

    struct Volume* volume = &volumes[place];
    volume->storage = storage;
    volume->conversion_end = u64_at(record, DATA_SIZE);
    volume->conversion_position = record[CONVERTING] ? u64_at(record, CONVERTED) : volume->conversion_end;
    volume->conversion_active = record[CONVERTING];
    const int to_format = !(record[FLAGS] & USER_MOUNT);
    if (to_format && !record[CONVERTING] && u64_at(record, DATA_OFFSET) == 0)
        tell_enciphered(volume);
    *(UNALIGNED uint16_t*)record = (uint16_t)(place + 1);
    *answered = room < size ? room : size;
    return STATUS_SUCCESS;
}

static struct Volume* volume_with(uint16_t number)
{
    return number >= 1 && number <= LETTERS && volumes[number - 1].storage ? &volumes[number - 1] : NULL;
}

/* --- The other requests */

static NTSTATUS detach(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    if (size != 4)
        return STATUS_INVALID_PARAMETER;
    struct Volume* volume = volume_with(u16_at(record, 2));
    if (!volume)
        return STATUS_OBJECT_PATH_NOT_FOUND;
    remove_drive((int)(volume - volumes));
    ZwClose(volume->storage);
    volume->storage = NULL;
    return STATUS_SUCCESS;
}

static NTSTATUS query(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    if (size != 2 || room < 20)
        return STATUS_INVALID_PARAMETER;
    const struct Volume* volume = volume_with(u16_at(record, 0));
    if (!volume)
        return STATUS_OBJECT_PATH_NOT_FOUND;
    memcpy(record, &volume->conversion_end, 8);
    memcpy(record + 8, &volume->conversion_position, 8);
    memcpy(record + 16, &volume->conversion_active, 4);
    *answered = 20;
    return STATUS_SUCCESS;
}

static NTSTATUS list_ciphers(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    const uint32_t used = 8 + 2 * (uint32_t)ciphers.count;
    UNREFERENCED_PARAMETER(size);
    if (room < used)
        return STATUS_BUFFER_TOO_SMALL;
    memcpy(record, &ciphers, used);
    *answered = used;
    return STATUS_SUCCESS;
}

static NTSTATUS set_answer(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    if (size != sizeof(struct StandInAnswer))
        return STATUS_INVALID_PARAMETER;
    for (int pass = 0; pass < 2; ++pass)
        for (unsigned i = 0; i < ARRAYSIZE(answers); ++i)
            if (answers[i].code == u32_at(record, 0) || (pass == 1 && answers[i].times == 0)) {
                memcpy(&answers[i], record, sizeof answers[i]);
                return STATUS_SUCCESS;
            }
    return STATUS_INSUFFICIENT_RESOURCES;
}

static NTSTATUS give_last_attach(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(size);
    if (room < last_attach_size)
        return STATUS_BUFFER_TOO_SMALL;
    memcpy(record, last_attach, last_attach_size);
    *answered = last_attach_size;
    return STATUS_SUCCESS;
}

static NTSTATUS set_conversion(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    const struct StandInConversion* wanted = (const struct StandInConversion*)record;
    struct Volume* volume = size == sizeof *wanted ? volume_with(wanted->volume) : NULL;
    if (!volume)
        return STATUS_INVALID_PARAMETER;
    volume->conversion_end = wanted->end;
    volume->conversion_position = wanted->position;
    volume->conversion_active = wanted->active;
    if (wanted->position > 0)
        tell_enciphered(volume);
    return STATUS_SUCCESS;
}

static NTSTATUS set_ciphers(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    if (size < 8 || size > sizeof ciphers || u64_at(record, 0) != (size - 8) / 2)
        return STATUS_INVALID_PARAMETER;
    memcpy(&ciphers, record, size);
    return STATUS_SUCCESS;
}

static NTSTATUS list_volumes(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(size);
    struct StandInVolumes* list = (struct StandInVolumes*)record;
    if (room < sizeof *list)
        return STATUS_BUFFER_TOO_SMALL;
    RtlZeroMemory(list, sizeof *list);
    for (int place = 0; place < LETTERS; ++place)
        if (volumes[place].storage) {
            list->numbers[list->count] = (uint16_t)(place + 1);
            list->letters[list->count++] = (char)('A' + place);
        }
    *answered = sizeof *list;
    return STATUS_SUCCESS;
}

/* --- The device */

static const struct {
    uint32_t code;
    NTSTATUS (*answer)(uint8_t* record, uint32_t size, uint32_t room, ULONG_PTR* answered);
} requests[] = {
    {ATTACH, attach},
    {DETACH, detach},
    {QUERY, query},
    {LIST_CIPHERS, list_ciphers},
    {BRASK_STANDIN_ANSWER, set_answer},
    {BRASK_STANDIN_LAST_ATTACH, give_last_attach},
    {BRASK_STANDIN_CONVERSION, set_conversion},
    {BRASK_STANDIN_CIPHERS, set_ciphers},
    {BRASK_STANDIN_VOLUMES, list_volumes},
};

/* A told success answers zeros: an attach gives volume number 0. */
static NTSTATUS answer_as_told(IRP* request, const IO_STACK_LOCATION* place, NTSTATUS status)
{
    const uint32_t room = place->Parameters.DeviceIoControl.OutputBufferLength;
    if (!NT_SUCCESS(status) || room == 0)
        return complete(request, status, 0);
    RtlZeroMemory(request->AssociatedIrp.SystemBuffer, room);
    return complete(request, status, room);
}

static NTSTATUS WINAPI on_control(DEVICE_OBJECT* device, IRP* request)
{
    UNREFERENCED_PARAMETER(device);
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    const uint32_t code = place->Parameters.DeviceIoControl.IoControlCode;
    for (unsigned i = 0; i < ARRAYSIZE(answers); ++i)
        if (answers[i].code == code && answers[i].times > 0) {
            --answers[i].times;
            return answer_as_told(request, place, (NTSTATUS)answers[i].status);
        }
    for (unsigned i = 0; i < ARRAYSIZE(requests); ++i)
        if (requests[i].code == code) {
            ULONG_PTR answered = 0;
            const NTSTATUS status = requests[i].answer(request->AssociatedIrp.SystemBuffer,
                                                       place->Parameters.DeviceIoControl.InputBufferLength,
                                                       place->Parameters.DeviceIoControl.OutputBufferLength, &answered);
            return complete(request, status, answered);
        }
    return complete(request, STATUS_INVALID_DEVICE_REQUEST, 0);
}

static UNICODE_STRING device_name = RTL_CONSTANT_STRING(L"\\Device\\BRASK_Driver-ctl");
static UNICODE_STRING device_link = RTL_CONSTANT_STRING(L"\\DosDevices\\BRASK_Driver-ctl");

static void WINAPI on_unload(DRIVER_OBJECT* driver)
{
    for (int place = 0; place < LETTERS; ++place)
        if (volumes[place].storage) {
            remove_drive(place);
            ZwClose(volumes[place].storage);
        }
    IoDeleteSymbolicLink(&device_link);
    IoDeleteDevice(driver->DeviceObject);
}

NTSTATUS WINAPI DriverEntry(DRIVER_OBJECT* driver, UNICODE_STRING* registry_path)
{
    UNREFERENCED_PARAMETER(registry_path);
    DEVICE_OBJECT* device;
    const NTSTATUS result = make_control_device(driver, &device_name, &device_link, on_control, &device);
    if (!NT_SUCCESS(result))
        return result;
    driver->DriverUnload = on_unload;
    remove_forgotten_drives();
    return STATUS_SUCCESS;
}
