/* Shows image files as physical drives and as volumes at the system's own disk interface: sectors,
   geometry, partition table, extents, locks, file-system names, drive letters and the mount manager's
   answers. It lives in the mount manager's process (a service of the group "System Bus Extender") and
   answers for its volumes in the manager's place; letters are the manager's own.

   Some requests of programs never reach a driver here. The fill (disk_fill.c) sends them as codes of ours. */
#include <ntifs.h>
#include <ntdddisk.h>
#include <ntddvol.h>
#include <wchar.h>

#include "../ControlDevice.h"
#include "../HostDrive.h"
#include "ImageDisksControl.h"

#define QUERY_POINTS 0x6D0008u /* IOCTL_MOUNTMGR_QUERY_POINTS */
#define SECTOR 512u
#define SLOTS 16

#ifndef STATUS_UNRECOGNIZED_VOLUME
#define STATUS_UNRECOGNIZED_VOLUME ((NTSTATUS)0xC000014F)
#endif
#ifndef FSCTL_ALLOW_EXTENDED_DASD_IO
#define FSCTL_ALLOW_EXTENDED_DASD_IO 0x90083u
#endif

struct Drive {
    DEVICE_OBJECT* device; /* none: the slot is free */
    struct ImageDrive told;
    HANDLE image;
    uint64_t length;
};

struct Volume {
    DEVICE_OBJECT* device;
    struct ImageVolume told;
    struct ImageVolumeBehaviour behaviour;
    uint64_t length;
    wchar_t label[IMAGE_LABEL_SIZE]; /* set since the image was shown */
    wchar_t letter; /* 0: none */
    FILE_OBJECT* locker;
    uint32_t mount; /* counts the times that a dismount has ended what was open */
    uint32_t opens; /* since the last of them */
    uint32_t older_opens;
    int remembers; /* a file system whose first sector was enciphered since */
};

/* What a device object stands for: one of the two. */
struct Disk {
    struct Drive* drive;
    struct Volume* volume;
};

/* Requests arrive one at a time. */
static struct Drive drives[SLOTS];
static struct Volume volumes[SLOTS];
static uint8_t enciphered[SLOTS][SECTOR];
static uint32_t enciphered_count;
static DRIVER_OBJECT* self;
static DEVICE_OBJECT* control;
static DRIVER_OBJECT* manager;
static PDRIVER_DISPATCH manager_control;

/* --- Names */

struct Name {
    UNICODE_STRING text;
    wchar_t room[120];
};

static UNICODE_STRING* name_of(struct Name* name, const wchar_t* format, const wchar_t* text, unsigned number)
{
    if (text)
        _snwprintf(name->room, ARRAYSIZE(name->room), format, text);
    else
        _snwprintf(name->room, ARRAYSIZE(name->room), format, number);
    RtlInitUnicodeString(&name->text, name->room);
    return &name->text;
}

static UNICODE_STRING* device_name(struct Name* name, const struct Volume* volume)
{
    return name_of(name, L"\\Device\\HarddiskVolume%u", NULL, volume->told.number);
}

static UNICODE_STRING* guid_link(struct Name* name, const struct Volume* volume)
{
    return name_of(name, L"\\??\\Volume%ls", volume->told.guid, 0);
}

static UNICODE_STRING* interface_link(struct Name* name, const struct Volume* volume)
{
    return name_of(name, L"\\??\\" IMAGE_VOLUME_INTERFACE, NULL, volume->told.number);
}

static UNICODE_STRING* drive_interface_link(struct Name* name, const struct Drive* drive)
{
    return name_of(name, L"\\??\\" IMAGE_DRIVE_INTERFACE, NULL, drive->told.number);
}

static UNICODE_STRING* letter_link(struct Name* name, const struct Volume* volume)
{
    return name_of(name, L"\\DosDevices\\%c:", NULL, volume->letter);
}

/* --- Sectors */

static struct Drive* drive_with(uint32_t number)
{
    for (int i = 0; i < SLOTS; ++i)
        if (drives[i].device && drives[i].told.number == number)
            return &drives[i];
    return NULL;
}

static NTSTATUS transfer_image(struct Drive* drive, int writes, uint64_t offset, uint8_t* data, uint32_t size)
{
    IO_STATUS_BLOCK status;
    LARGE_INTEGER position;
    position.QuadPart = offset;
    if (offset + size > drive->length)
        return STATUS_END_OF_FILE;
    return writes ? ZwWriteFile(drive->image, NULL, NULL, NULL, &status, data, size, &position, NULL)
                  : ZwReadFile(drive->image, NULL, NULL, NULL, &status, data, size, &position, NULL);
}

static NTSTATUS transfer(struct Disk* disk, int writes, uint64_t offset, uint8_t* data, uint32_t size)
{
    if (disk->drive)
        return transfer_image(disk->drive, writes, offset, data, size);
    const struct ImageVolume* told = &disk->volume->told;
    for (uint32_t i = 0; i < told->extent_count && size > 0; ++i) {
        const struct ImageExtent* extent = &told->extents[i];
        if (offset >= extent->length) {
            offset -= extent->length;
            continue;
        }
        const uint32_t piece = size < extent->length - offset ? size : (uint32_t)(extent->length - offset);
        struct Drive* drive = drive_with(extent->drive);
        const NTSTATUS result = drive ? transfer_image(drive, writes, extent->offset + offset, data, piece) : STATUS_NO_SUCH_DEVICE;
        if (!NT_SUCCESS(result))
            return result;
        data += piece;
        size -= piece;
        offset = 0;
    }
    return STATUS_SUCCESS;
}

static uint32_t sector_of(const struct Disk* disk)
{
    return disk->volume && (disk->volume->behaviour.refusals & REFUSE_SMALL_SECTORS) ? 4096 : SECTOR;
}

static uint64_t length_of(const struct Disk* disk) { return disk->drive ? disk->drive->length : disk->volume->length; }

/* --- The file system of a volume, as far as its boot sector tells */

static const struct {
    uint16_t magic_offset;
    const char* magic;
    const wchar_t* name;
    uint16_t serial_offset;
    uint16_t label_offset; /* 11 characters; 0: none here */
    uint8_t partition_type;
} file_systems[] = {
    {3, "NTFS    ", L"NTFS", 0x48, 0, 7},
    {0x52, "FAT32   ", L"FAT32", 0x43, 0x47, 0x0C},
    {0x36, "FAT1", L"FAT", 0x27, 0x2B, 6},
};

static int file_system_in(const uint8_t* boot)
{
    for (unsigned i = 0; i < ARRAYSIZE(file_systems); ++i)
        if (memcmp(boot + file_systems[i].magic_offset, file_systems[i].magic, strlen(file_systems[i].magic)) == 0)
            return (int)i;
    return -1;
}

static int is_enciphered(const uint8_t* boot)
{
    for (uint32_t i = 0; i < SLOTS; ++i)
        if (memcmp(enciphered[i], boot, SECTOR) == 0)
            return 1;
    return 0;
}

static int mounted_file_system(struct Disk* disk, uint8_t* boot)
{
    if (!NT_SUCCESS(transfer(disk, 0, 0, boot, SECTOR)) || (is_enciphered(boot) && !disk->volume->remembers))
        return -1;
    return file_system_in(boot);
}

static uint32_t label_of(const struct Volume* volume, const uint8_t* boot, int kind, wchar_t* label)
{
    uint32_t length = 0;
    if (volume->label[0]) {
        wcscpy(label, volume->label);
        return (uint32_t)wcslen(label);
    }
    if (!file_systems[kind].label_offset || memcmp(boot + file_systems[kind].label_offset, "NO NAME", 7) == 0)
        return 0;
    for (uint32_t i = 0; i < 11; ++i) {
        label[i] = boot[file_systems[kind].label_offset + i];
        if (label[i] != ' ')
            length = i + 1;
    }
    return length;
}

static NTSTATUS WINAPI on_volume_query(DEVICE_OBJECT* device, IRP* request)
{
    struct Disk* disk = device->DeviceExtension;
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    const uint32_t room = place->Parameters.QueryVolume.Length;
    void* answer = request->AssociatedIrp.SystemBuffer;
    uint8_t boot[SECTOR];
    if (device == control || !disk->volume || room < 128)
        return complete(request, STATUS_INVALID_PARAMETER, 0);
    const int kind = mounted_file_system(disk, boot);
    if (kind < 0)
        return complete(request, STATUS_UNRECOGNIZED_VOLUME, 0);
    RtlZeroMemory(answer, room);
    switch (place->Parameters.QueryVolume.FsInformationClass) {
    case FileFsVolumeInformation: {
        FILE_FS_VOLUME_INFORMATION* information = answer;
        information->VolumeSerialNumber = *(const UNALIGNED ULONG*)(boot + file_systems[kind].serial_offset);
        information->VolumeLabelLength = sizeof(wchar_t) * label_of(disk->volume, boot, kind, information->VolumeLabel);
        return complete(request, STATUS_SUCCESS,
                        FIELD_OFFSET(FILE_FS_VOLUME_INFORMATION, VolumeLabel) + information->VolumeLabelLength);
    }
    case FileFsAttributeInformation: {
        FILE_FS_ATTRIBUTE_INFORMATION* information = answer;
        information->MaximumComponentNameLength = 255;
        information->FileSystemNameLength = sizeof(wchar_t) * (ULONG)wcslen(file_systems[kind].name);
        memcpy(information->FileSystemName, file_systems[kind].name, information->FileSystemNameLength);
        return complete(request, STATUS_SUCCESS,
                        FIELD_OFFSET(FILE_FS_ATTRIBUTE_INFORMATION, FileSystemName) + information->FileSystemNameLength);
    }
    default:
        return complete(request, STATUS_INVALID_PARAMETER, 0);
    }
}

/* --- Reading and writing, as Windows guards a file system that it has mounted */

#define BOOT_AREA 8192u /* may be written at any time */

/* An open handle's FsContext2: the count of mounts at its opening, and whether it may go past the file system's end. */
static uint32_t mount_of(const FILE_OBJECT* file) { return (uint32_t)((uintptr_t)file->FsContext2 >> 1); }
static int is_extended(const FILE_OBJECT* file) { return (uintptr_t)file->FsContext2 & 1; }
static void set_context(FILE_OBJECT* file, uint32_t mount, int extended)
{
    file->FsContext2 = (void*)((uintptr_t)mount << 1 | extended);
}

/* 0: there is none. */
static uint64_t end_of_file_system(struct Disk* disk)
{
    uint8_t boot[SECTOR];
    const int kind = mounted_file_system(disk, boot);
    if (kind < 0)
        return 0;
    uint64_t sectors = *(const UNALIGNED uint16_t*)(boot + 19); /* small FAT */
    if (wcscmp(file_systems[kind].name, L"NTFS") == 0)
        sectors = *(const UNALIGNED uint64_t*)(boot + 40);
    else if (sectors == 0)
        sectors = *(const UNALIGNED uint32_t*)(boot + 32);
    return sectors * *(const UNALIGNED uint16_t*)(boot + 11);
}

/* Only who has locked or dismounted the volume may write among its files. */
static NTSTATUS check_access(struct Disk* disk, const FILE_OBJECT* file, int writes, uint64_t offset, uint32_t size)
{
    if (!disk->volume || disk->volume->locker == file || mount_of(file) != disk->volume->mount)
        return STATUS_SUCCESS;
    const uint64_t end = end_of_file_system(disk);
    if (writes && offset < end && offset + size > BOOT_AREA)
        return STATUS_ACCESS_DENIED;
    return end && offset + size > end && !is_extended(file) ? STATUS_END_OF_FILE : STATUS_SUCCESS;
}

static NTSTATUS WINAPI on_transfer(DEVICE_OBJECT* device, IRP* request)
{
    struct Disk* disk = device->DeviceExtension;
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    const int writes = place->MajorFunction == IRP_MJ_WRITE;
    uint64_t offset = writes ? place->Parameters.Write.ByteOffset.QuadPart : place->Parameters.Read.ByteOffset.QuadPart;
    uint32_t size = writes ? place->Parameters.Write.Length : place->Parameters.Read.Length;
    if (device == control)
        return complete(request, STATUS_INVALID_DEVICE_REQUEST, 0);
    if (offset == 0) /* also what arrives without an offset */
        offset = place->FileObject->CurrentByteOffset.QuadPart;
    if (offset % sector_of(disk) || size % sector_of(disk))
        return complete(request, STATUS_INVALID_PARAMETER, 0);
    if (writes && disk->volume && (disk->volume->behaviour.refusals & REFUSE_WRITES))
        return complete(request, STATUS_MEDIA_WRITE_PROTECTED, 0);
    NTSTATUS result = check_access(disk, place->FileObject, writes, offset, size);
    if (!NT_SUCCESS(result))
        return complete(request, result, 0);
    if (offset >= length_of(disk))
        return complete(request, writes ? STATUS_INVALID_PARAMETER : STATUS_END_OF_FILE, 0);
    if (size > length_of(disk) - offset)
        size = (uint32_t)(length_of(disk) - offset);
    if (writes && disk->volume && disk->volume->behaviour.last_write && --disk->volume->behaviour.last_write == 0) {
        transfer(disk, writes, offset, request->AssociatedIrp.SystemBuffer, size / SECTOR / 2 * SECTOR);
        disk->volume->behaviour.refusals |= REFUSE_WRITES;
        return complete(request, STATUS_IO_DEVICE_ERROR, 0);
    }
    result = transfer(disk, writes, offset, request->AssociatedIrp.SystemBuffer, size);
    if (!NT_SUCCESS(result))
        return complete(request, result, 0);
    place->FileObject->CurrentByteOffset.QuadPart = offset + size;
    return complete(request, result, size);
}

/* --- Requests of disks and volumes */

static int is_removable(const struct Disk* disk)
{
    const struct Drive* drive = disk->drive ? disk->drive : drive_with(disk->volume->told.extents[0].drive);
    return drive && drive->told.removable;
}

static NTSTATUS geometry(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    DISK_GEOMETRY* answer = buffer;
    UNREFERENCED_PARAMETER(size);
    if (room < sizeof *answer)
        return STATUS_BUFFER_TOO_SMALL;
    answer->Cylinders.QuadPart = length_of(disk) / (255 * 63 * SECTOR);
    answer->MediaType = is_removable(disk) ? RemovableMedia : FixedMedia;
    answer->TracksPerCylinder = 255;
    answer->SectorsPerTrack = 63;
    answer->BytesPerSector = sector_of(disk);
    *answered = sizeof *answer;
    return STATUS_SUCCESS;
}

/* The geometry, the size and two descriptions of 72 bytes. */
static NTSTATUS geometry_ex(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    if (room < 32)
        return STATUS_BUFFER_TOO_SMALL;
    RtlZeroMemory(buffer, room);
    geometry(disk, buffer, size, room, answered);
    const uint64_t length = length_of(disk);
    memcpy((uint8_t*)buffer + sizeof(DISK_GEOMETRY), &length, sizeof length);
    *answered = room < 104 ? room : 104;
    return STATUS_SUCCESS;
}

static NTSTATUS extents(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    VOLUME_DISK_EXTENTS* answer = buffer;
    UNREFERENCED_PARAMETER(size);
    if (!disk->volume && !is_removable(disk)) /* a removable drive answers for its whole medium */
        return STATUS_INVALID_DEVICE_REQUEST;
    if (room < sizeof *answer)
        return STATUS_INVALID_PARAMETER;
    if (!disk->volume) {
        *answer = (VOLUME_DISK_EXTENTS){1, {{.DiskNumber = disk->drive->told.number, .ExtentLength.QuadPart = disk->drive->length}}};
        *answered = sizeof *answer;
        return STATUS_SUCCESS;
    }
    const struct ImageVolume* told = &disk->volume->told;
    answer->NumberOfDiskExtents = told->extent_count;
    if (room < FIELD_OFFSET(VOLUME_DISK_EXTENTS, Extents) + told->extent_count * sizeof *answer->Extents) {
        *answered = FIELD_OFFSET(VOLUME_DISK_EXTENTS, Extents);
        return STATUS_BUFFER_OVERFLOW;
    }
    for (uint32_t i = 0; i < told->extent_count; ++i) {
        answer->Extents[i].DiskNumber = told->extents[i].drive;
        answer->Extents[i].StartingOffset.QuadPart = told->extents[i].offset;
        answer->Extents[i].ExtentLength.QuadPart = told->extents[i].length;
    }
    *answered = FIELD_OFFSET(VOLUME_DISK_EXTENTS, Extents) + told->extent_count * sizeof *answer->Extents;
    return STATUS_SUCCESS;
}

static NTSTATUS device_number(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    STORAGE_DEVICE_NUMBER* answer = buffer;
    UNREFERENCED_PARAMETER(size);
    if (!disk->drive)
        return STATUS_INVALID_DEVICE_REQUEST;
    if (room < sizeof *answer)
        return STATUS_BUFFER_TOO_SMALL;
    *answer = (STORAGE_DEVICE_NUMBER){FILE_DEVICE_DISK, disk->drive->told.number, 0};
    *answered = sizeof *answer;
    return STATUS_SUCCESS;
}

/* Removable drives are those at USB. */
static NTSTATUS description(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    static const char product[] = "Image";
    const STORAGE_PROPERTY_QUERY* query = buffer;
    STORAGE_DEVICE_DESCRIPTOR* answer = buffer;
    if (!disk->drive || size < sizeof *query || query->PropertyId != StorageDeviceProperty || query->QueryType != PropertyStandardQuery)
        return STATUS_INVALID_DEVICE_REQUEST;
    if (room < sizeof *answer + sizeof product)
        return STATUS_BUFFER_TOO_SMALL;
    RtlZeroMemory(answer, sizeof *answer);
    answer->Version = sizeof *answer;
    answer->Size = *answered = sizeof *answer + sizeof product;
    answer->RemovableMedia = is_removable(disk);
    answer->BusType = is_removable(disk) ? BusTypeUsb : BusTypeSata;
    answer->ProductIdOffset = sizeof *answer;
    memcpy(answer + 1, product, sizeof product);
    return STATUS_SUCCESS;
}

/* A medium without a partition table, as most removable ones once were, shows as one partition. */
static int covers_its_drive(const struct Drive* drive)
{
    for (int i = 0; i < SLOTS; ++i)
        if (volumes[i].device && volumes[i].told.extents[0].drive == drive->told.number
            && volumes[i].told.extents[0].offset == 0 && volumes[i].told.extents[0].length == drive->length)
            return 1;
    return 0;
}

static int has_guid_table(const uint8_t* first_sector) { return first_sector[446 + 4] == 0xEE; }

static NTSTATUS drive_layout(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    DRIVE_LAYOUT_INFORMATION* answer = buffer;
    const uint32_t used = FIELD_OFFSET(DRIVE_LAYOUT_INFORMATION, PartitionEntry) + 4 * sizeof *answer->PartitionEntry;
    uint8_t sector[SECTOR];
    UNREFERENCED_PARAMETER(size);
    if (!disk->drive)
        return STATUS_INVALID_DEVICE_REQUEST;
    if (room < used)
        return STATUS_BUFFER_TOO_SMALL;
    const NTSTATUS result = transfer(disk, 0, 0, sector, sizeof sector);
    if (!NT_SUCCESS(result))
        return result;
    const int is_one_volume = covers_its_drive(disk->drive); /* its first sector holds data, enciphered ones too */
    if (!is_one_volume && has_guid_table(sector))
        return STATUS_INVALID_DEVICE_REQUEST;
    RtlZeroMemory(buffer, used);
    *answered = used;
    if (is_one_volume) {
        const int kind = file_system_in(sector);
        answer->PartitionCount = 1;
        answer->PartitionEntry[0].PartitionLength.QuadPart = disk->drive->length;
        answer->PartitionEntry[0].PartitionType = kind < 0 ? 6 : file_systems[kind].partition_type;
        answer->PartitionEntry[0].RecognizedPartition = TRUE;
        return STATUS_SUCCESS;
    }
    answer->PartitionCount = 4;
    memcpy(&answer->Signature, sector + 440, sizeof answer->Signature);
    for (int i = 0; i < 4; ++i) {
        const uint8_t* entry = sector + 446 + 16 * i;
        PARTITION_INFORMATION* partition = &answer->PartitionEntry[i];
        partition->StartingOffset.QuadPart = (uint64_t)SECTOR * *(const UNALIGNED uint32_t*)(entry + 8);
        partition->PartitionLength.QuadPart = (uint64_t)SECTOR * *(const UNALIGNED uint32_t*)(entry + 12);
        partition->PartitionNumber = entry[4] ? i + 1 : 0;
        partition->PartitionType = entry[4];
        partition->BootIndicator = entry[0] == 0x80;
        partition->RecognizedPartition = entry[4] != 0;
    }
    return STATUS_SUCCESS;
}

/* Only for GUID tables; the older request serves the others. */
static NTSTATUS drive_layout_ex(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    DRIVE_LAYOUT_INFORMATION_EX* answer = buffer;
    uint8_t head[2 * SECTOR], entries[SECTOR];
    UNREFERENCED_PARAMETER(size);
    if (!disk->drive)
        return STATUS_INVALID_DEVICE_REQUEST;
    const NTSTATUS result = transfer(disk, 0, 0, head, sizeof head);
    if (!NT_SUCCESS(result))
        return result;
    if (!has_guid_table(head) || memcmp(head + SECTOR, "EFI PART", 8) != 0)
        return STATUS_NOT_SUPPORTED;
    const uint64_t table = SECTOR * *(const uint64_t*)(head + SECTOR + 72);
    const uint32_t count = *(const uint32_t*)(head + SECTOR + 80), entry_size = *(const uint32_t*)(head + SECTOR + 84);
    if (room < FIELD_OFFSET(DRIVE_LAYOUT_INFORMATION_EX, PartitionEntry))
        return STATUS_BUFFER_TOO_SMALL;
    RtlZeroMemory(buffer, room);
    answer->PartitionStyle = PARTITION_STYLE_GPT;
    for (uint32_t i = 0; i < count; ++i) {
        static const GUID unused;
        const uint8_t* entry = entries + i * entry_size % SECTOR;
        if (entry == entries && !NT_SUCCESS(transfer(disk, 0, table + i * entry_size, entries, sizeof entries)))
            return STATUS_IO_DEVICE_ERROR;
        if (memcmp(entry, &unused, sizeof unused) == 0)
            continue;
        PARTITION_INFORMATION_EX* partition = &answer->PartitionEntry[answer->PartitionCount++];
        *answered = (uint8_t*)(partition + 1) - (uint8_t*)buffer;
        if (*answered > room) {
            *answered = 0;
            return STATUS_BUFFER_TOO_SMALL;
        }
        const uint64_t first = *(const uint64_t*)(entry + 32), last = *(const uint64_t*)(entry + 40);
        partition->PartitionStyle = PARTITION_STYLE_GPT;
        partition->StartingOffset.QuadPart = first * SECTOR;
        partition->PartitionLength.QuadPart = (last + 1 - first) * SECTOR;
        partition->PartitionNumber = i + 1;
        memcpy(&partition->Gpt, entry, 32); /* its type and its own GUID */
    }
    return STATUS_SUCCESS;
}

static NTSTATUS tell_state(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    struct ImageVolumeState* answer = buffer;
    UNREFERENCED_PARAMETER(size);
    if (!disk->volume || room < sizeof *answer)
        return STATUS_INVALID_PARAMETER;
    const struct Drive* drive = drive_with(disk->volume->told.extents[0].drive);
    if (!drive)
        return STATUS_NO_SUCH_DEVICE;
    answer->behaviour = disk->volume->behaviour;
    answer->volume = disk->volume->told;
    memcpy(answer->image, drive->told.path, sizeof answer->image);
    *answered = sizeof *answer;
    return STATUS_SUCCESS;
}

static NTSTATUS set_behaviour(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    if (!disk->volume || size != sizeof disk->volume->behaviour)
        return STATUS_INVALID_PARAMETER;
    memcpy(&disk->volume->behaviour, buffer, size);
    return STATUS_SUCCESS;
}

static NTSTATUS set_label(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered)
{
    UNREFERENCED_PARAMETER(room);
    UNREFERENCED_PARAMETER(answered);
    if (!disk->volume || size == 0 || size > sizeof disk->volume->label)
        return STATUS_INVALID_PARAMETER;
    memcpy(disk->volume->label, buffer, size);
    return STATUS_SUCCESS;
}

static const struct {
    uint32_t code;
    NTSTATUS (*answer)(struct Disk* disk, void* buffer, uint32_t size, uint32_t room, ULONG_PTR* answered);
} disk_requests[] = {
    {IOCTL_DISK_GET_DRIVE_GEOMETRY, geometry},
    {IOCTL_DISK_GET_DRIVE_GEOMETRY_EX, geometry_ex},
    {IOCTL_DISK_GET_DRIVE_LAYOUT, drive_layout},
    {IOCTL_DISK_GET_DRIVE_LAYOUT_EX, drive_layout_ex},
    {IOCTL_VOLUME_GET_VOLUME_DISK_EXTENTS, extents},
    {IOCTL_STORAGE_GET_DEVICE_NUMBER, device_number},
    {IOCTL_STORAGE_QUERY_PROPERTY, description},
    {IMAGE_DISK_STATE, tell_state},
    {IMAGE_DISK_BEHAVIOUR, set_behaviour},
    {IMAGE_DISK_LABEL, set_label},
};

/* Requests that concern the open handle. A refused open leaves its mark in FsContext. */
static NTSTATUS handle_request(struct Disk* disk, FILE_OBJECT* file, uint32_t code, int64_t* position, ULONG_PTR* answered)
{
    struct Volume* volume = disk->volume;
    switch (code) {
    case IMAGE_DISK_WAS_OPENED:
        return file->FsContext ? STATUS_ACCESS_DENIED : STATUS_SUCCESS;
    case IMAGE_DISK_POSITION:
        if (*position >= 0)
            file->CurrentByteOffset.QuadPart = *position;
        *position = file->CurrentByteOffset.QuadPart;
        *answered = sizeof *position;
        return STATUS_SUCCESS;
    case FSCTL_ALLOW_EXTENDED_DASD_IO:
        set_context(file, mount_of(file), 1);
        return STATUS_SUCCESS;
    case FSCTL_DISMOUNT_VOLUME:
        if (!volume || (volume->behaviour.refusals & REFUSE_DISMOUNT))
            return STATUS_ACCESS_DENIED;
        volume->older_opens += volume->opens;
        volume->opens = 0;
        ++volume->mount;
        volume->remembers = 0;
        return (NTSTATUS)1; /* a success too; 0 would be followed by an attempt to unmount a folder of the host */
    case IMAGE_DISK_ENCIPHERED: {
        uint8_t boot[SECTOR];
        if (!volume || mounted_file_system(disk, boot) < 0 || is_enciphered(boot))
            return STATUS_SUCCESS;
        memcpy(enciphered[enciphered_count++ % SLOTS], boot, SECTOR);
        volume->remembers = 1;
        return STATUS_SUCCESS;
    }
    case IMAGE_DISK_LOCK:
        if (!volume || (volume->behaviour.refusals & REFUSE_LOCK)
            || (mount_of(file) == volume->mount ? volume->opens : volume->older_opens) > 1)
            return STATUS_ACCESS_DENIED;
        volume->locker = file;
        return STATUS_SUCCESS;
    case IMAGE_DISK_UNLOCK:
        if (!volume || volume->locker != file)
            return STATUS_NOT_LOCKED;
        volume->locker = NULL;
        return STATUS_SUCCESS;
    default:
        return STATUS_INVALID_DEVICE_REQUEST;
    }
}

/* --- The mount manager */

static NTSTATUS ask_manager(uint32_t code, struct HostDrive* drive)
{
    IO_STATUS_BLOCK status;
    drive->size = sizeof *drive;
    IRP* request = IoBuildDeviceIoControlRequest(code, manager->DeviceObject, drive, sizeof *drive, drive, sizeof *drive,
                                                 FALSE, NULL, &status);
    return request ? IoCallDriver(manager->DeviceObject, request) : STATUS_INSUFFICIENT_RESOURCES;
}

static void unmount(struct Volume* volume)
{
    static struct HostDrive drive;
    if (!volume->letter)
        return;
    RtlZeroMemory(&drive, sizeof drive);
    drive.letter = volume->letter | 0x20;
    drive.type = NO_DRIVE;
    ask_manager(IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE, &drive); /* its link goes with it */
    volume->letter = 0;
}

/* The manager makes the letter with its folder; then the letter leads to our device instead of the manager's.
   An older session of Windows may have left the same letter. */
static NTSTATUS mount(struct Volume* volume, wchar_t letter)
{
    static struct HostDrive drive;
    struct Name link, target;
    RtlZeroMemory(&drive, sizeof drive);
    drive.letter = letter | 0x20;
    if (NT_SUCCESS(ask_manager(IOCTL_MOUNTMGR_QUERY_UNIX_DRIVE, &drive)) && strcmp(folder_of(&drive), volume->told.folder) != 0)
        return STATUS_OBJECT_NAME_COLLISION;
    RtlZeroMemory(&drive, sizeof drive);
    drive.letter = letter | 0x20;
    const struct Disk disk = {NULL, volume};
    drive.type = is_removable(&disk) ? REMOVABLE_DRIVE : FIXED_DRIVE;
    drive.folder_offset = FIELD_OFFSET(struct HostDrive, text);
    strcpy(drive.text, volume->told.folder);
    const NTSTATUS result = ask_manager(IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE, &drive);
    if (!NT_SUCCESS(result))
        return result;
    volume->letter = letter;
    IoDeleteSymbolicLink(letter_link(&link, volume));
    return IoCreateSymbolicLink(&link.text, device_name(&target, volume));
}

struct Field {
    uint32_t offset;
    uint16_t size;
};
struct Point {
    struct Field link;
    struct Field id;
    struct Field device;
};
struct Points {
    uint32_t size;
    uint32_t count;
    struct Point points[2];
};

static int asks_for(const uint8_t* query, uint32_t size, const struct Field* field, const UNICODE_STRING* name)
{
    return field->offset + field->size <= size && field->size == name->Length
        && _wcsnicmp((const wchar_t*)(query + field->offset), name->Buffer, name->Length / sizeof(wchar_t)) == 0;
}

static void add_text(uint8_t* answer, uint32_t* end, struct Field* field, const UNICODE_STRING* text)
{
    field->offset = *end;
    field->size = text->Length;
    memcpy(answer + *end, text->Buffer, text->Length);
    *end += text->Length;
}

/* The letter's point and the GUID's, those of the two that the query names. False for none. */
static int answer_points(const struct Volume* volume, IRP* request, NTSTATUS* status)
{
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    const uint32_t size = place->Parameters.DeviceIoControl.InputBufferLength;
    uint8_t* buffer = request->AssociatedIrp.SystemBuffer;
    const struct Point query = *(const struct Point*)buffer; /* its texts still stand in the buffer */
    struct Name name, links[2];
    int wanted[2];
    struct Points head = {0};
    device_name(&name, volume);
    letter_link(&links[0], volume);
    guid_link(&links[1], volume);
    for (int i = 0; i < 2; ++i) {
        wanted[i] = (i > 0 || volume->letter)
            && ((query.device.size && asks_for(buffer, size, &query.device, &name.text))
                || (query.link.size && asks_for(buffer, size, &query.link, &links[i].text)));
        head.count += wanted[i];
    }
    if (head.count == 0)
        return 0;

    head.size = sizeof head + 2 * (name.text.Length + links[0].text.Length + links[1].text.Length); /* at most */
    if (place->Parameters.DeviceIoControl.OutputBufferLength < head.size) {
        memcpy(buffer, &head.size, sizeof head.size);
        *status = complete(request, STATUS_BUFFER_OVERFLOW, sizeof head.size);
        return 1;
    }
    struct Point* next = head.points;
    head.size = sizeof head;
    for (int i = 0; i < 2; ++i)
        if (wanted[i]) {
            add_text(buffer, &head.size, &next->device, &name.text);
            add_text(buffer, &head.size, &next++->link, &links[i].text);
        }
    memcpy(buffer, &head, sizeof head);
    *status = complete(request, STATUS_SUCCESS, head.size);
    return 1;
}

/* A query names a link or a device. Lists of everything are left to the manager, without our volumes. */
static NTSTATUS WINAPI on_manager_control(DEVICE_OBJECT* device, IRP* request)
{
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    NTSTATUS status;
    if (place->Parameters.DeviceIoControl.IoControlCode == QUERY_POINTS
        && place->Parameters.DeviceIoControl.InputBufferLength >= sizeof(struct Point))
        for (const struct Volume* volume = volumes; volume < volumes + SLOTS; ++volume)
            if (volume->device && answer_points(volume, request, &status))
                return status;
    return manager_control(device, request);
}

/* --- Showing and removing */

static NTSTATUS open_image(wchar_t* path, HANDLE* image, uint64_t* length)
{
    UNICODE_STRING name;
    OBJECT_ATTRIBUTES attributes;
    IO_STATUS_BLOCK status;
    FILE_STANDARD_INFORMATION information;
    RtlInitUnicodeString(&name, path);
    InitializeObjectAttributes(&attributes, &name, OBJ_CASE_INSENSITIVE | OBJ_KERNEL_HANDLE, NULL, NULL);
    NTSTATUS result = ZwCreateFile(image, GENERIC_READ | GENERIC_WRITE | SYNCHRONIZE, &attributes, &status, NULL,
                                   FILE_ATTRIBUTE_NORMAL, FILE_SHARE_READ | FILE_SHARE_WRITE | FILE_SHARE_DELETE, FILE_OPEN,
                                   FILE_SYNCHRONOUS_IO_NONALERT, NULL, 0);
    if (!NT_SUCCESS(result))
        return result;
    result = ZwQueryInformationFile(*image, &status, &information, sizeof information, FileStandardInformation);
    *length = information.EndOfFile.QuadPart / SECTOR * SECTOR;
    if (!NT_SUCCESS(result))
        ZwClose(*image);
    return result;
}

static NTSTATUS add_drive(const struct ImageDrive* told)
{
    struct Drive* drive = drives;
    struct Name name, link;
    DEVICE_OBJECT* device;
    if (drive_with(told->number))
        return STATUS_OBJECT_NAME_COLLISION;
    while (drive < drives + SLOTS && drive->device)
        ++drive;
    if (drive == drives + SLOTS)
        return STATUS_INSUFFICIENT_RESOURCES;
    drive->told = *told;
    NTSTATUS result = open_image(drive->told.path, &drive->image, &drive->length);
    if (!NT_SUCCESS(result))
        return result;
    name_of(&name, L"\\Device\\ImageDisk%u", NULL, drive->told.number);
    result = IoCreateDevice(self, sizeof(struct Disk), &name.text, FILE_DEVICE_DISK, 0, FALSE, &device);
    if (!NT_SUCCESS(result)) {
        ZwClose(drive->image);
        return result;
    }
    ((struct Disk*)device->DeviceExtension)->drive = drive;
    ((struct Disk*)device->DeviceExtension)->volume = NULL;
    drive->device = device;
    IoCreateSymbolicLink(drive_interface_link(&link, drive), &name.text);
    return IoCreateSymbolicLink(name_of(&link, L"\\??\\PhysicalDrive%u", NULL, drive->told.number), &name.text);
}

static void remove_drive(struct Drive* drive)
{
    struct Name link;
    IoDeleteSymbolicLink(name_of(&link, L"\\??\\PhysicalDrive%u", NULL, drive->told.number));
    IoDeleteSymbolicLink(drive_interface_link(&link, drive));
    IoDeleteDevice(drive->device);
    ZwClose(drive->image);
    drive->device = NULL;
}

static struct Volume* volume_with(uint32_t number)
{
    for (int i = 0; i < SLOTS; ++i)
        if (volumes[i].device && volumes[i].told.number == number)
            return &volumes[i];
    return NULL;
}

static struct Volume* volume_for(const struct ImageMount* wanted)
{
    for (int i = 0; i < SLOTS; ++i)
        if (volumes[i].device
            && (wanted->guid[0] ? _wcsnicmp(volumes[i].told.guid, wanted->guid, GUID_TEXT_SIZE) == 0
                                : volumes[i].letter == wanted->letter))
            return &volumes[i];
    return NULL;
}

static NTSTATUS add_volume(const struct ImageVolume* told)
{
    struct Volume* volume = volumes;
    struct Name name, link;
    DEVICE_OBJECT* device;
    if (volume_with(told->number))
        return STATUS_OBJECT_NAME_COLLISION;
    while (volume < volumes + SLOTS && volume->device)
        ++volume;
    if (volume == volumes + SLOTS)
        return STATUS_INSUFFICIENT_RESOURCES;
    RtlZeroMemory(volume, sizeof *volume);
    volume->told = *told;
    if (volume->told.extent_count == 0 || volume->told.extent_count > IMAGE_EXTENTS)
        return STATUS_INVALID_PARAMETER;
    for (uint32_t i = 0; i < volume->told.extent_count; ++i) {
        const struct Drive* drive = drive_with(volume->told.extents[i].drive);
        if (!drive || volume->told.extents[i].offset + volume->told.extents[i].length > drive->length)
            return STATUS_INVALID_PARAMETER;
        volume->length += volume->told.extents[i].length;
    }
    const NTSTATUS result = IoCreateDevice(self, sizeof(struct Disk), device_name(&name, volume), FILE_DEVICE_DISK, 0, FALSE, &device);
    if (!NT_SUCCESS(result))
        return result;
    ((struct Disk*)device->DeviceExtension)->drive = NULL;
    ((struct Disk*)device->DeviceExtension)->volume = volume;
    volume->device = device;
    IoCreateSymbolicLink(interface_link(&link, volume), &name.text);
    return IoCreateSymbolicLink(guid_link(&link, volume), &name.text);
}

static void remove_volume(struct Volume* volume)
{
    struct Name link;
    unmount(volume);
    IoDeleteSymbolicLink(interface_link(&link, volume));
    IoDeleteSymbolicLink(guid_link(&link, volume));
    IoDeleteDevice(volume->device);
    volume->device = NULL;
}

static NTSTATUS remove(uint32_t code, uint32_t number)
{
    struct Drive* drive = code == IMAGE_DISKS_REMOVE_DRIVE ? drive_with(number) : NULL;
    struct Volume* volume = code == IMAGE_DISKS_REMOVE_VOLUME ? volume_with(number) : NULL;
    if (drive)
        remove_drive(drive);
    if (volume)
        remove_volume(volume);
    return drive || volume ? STATUS_SUCCESS : STATUS_NOT_FOUND;
}

static NTSTATUS change_letter(uint32_t code, const struct ImageMount* wanted)
{
    struct Volume* volume = volume_for(wanted);
    if (!volume)
        return STATUS_NOT_FOUND;
    if (code == IMAGE_DISKS_MOUNT)
        return volume->letter ? STATUS_OBJECT_NAME_COLLISION : mount(volume, wanted->letter);
    if (volume->behaviour.refusals & REFUSE_UNMOUNT)
        return STATUS_ACCESS_DENIED;
    unmount(volume);
    return STATUS_SUCCESS;
}

static NTSTATUS control_request(uint32_t code, const void* buffer, uint32_t size)
{
    if (code == IMAGE_DISKS_ADD_DRIVE && size == sizeof(struct ImageDrive))
        return add_drive(buffer);
    if (code == IMAGE_DISKS_ADD_VOLUME && size == sizeof(struct ImageVolume))
        return add_volume(buffer);
    if ((code == IMAGE_DISKS_REMOVE_DRIVE || code == IMAGE_DISKS_REMOVE_VOLUME) && size == sizeof(uint32_t))
        return remove(code, *(const uint32_t*)buffer);
    if ((code == IMAGE_DISKS_MOUNT || code == IMAGE_DISKS_UNMOUNT) && size == sizeof(struct ImageMount))
        return change_letter(code, buffer);
    return STATUS_INVALID_DEVICE_REQUEST;
}

/* --- The devices */

static NTSTATUS WINAPI on_control(DEVICE_OBJECT* device, IRP* request)
{
    struct Disk* disk = device->DeviceExtension;
    const IO_STACK_LOCATION* place = IoGetCurrentIrpStackLocation(request);
    const uint32_t code = place->Parameters.DeviceIoControl.IoControlCode;
    const uint32_t size = place->Parameters.DeviceIoControl.InputBufferLength;
    void* buffer = request->AssociatedIrp.SystemBuffer;
    ULONG_PTR answered = 0;
    if (device == control)
        return complete(request, control_request(code, buffer, size), 0);
    for (unsigned i = 0; i < ARRAYSIZE(disk_requests); ++i)
        if (disk_requests[i].code == code) {
            const NTSTATUS status = disk_requests[i].answer(disk, buffer, size, place->Parameters.DeviceIoControl.OutputBufferLength, &answered);
            return complete(request, status, answered);
        }
    const NTSTATUS status = handle_request(disk, place->FileObject, code, buffer, &answered);
    return complete(request, status, answered);
}

/* The system forgets that an open was refused; the fill asks again. */
static NTSTATUS WINAPI on_open(DEVICE_OBJECT* device, IRP* request)
{
    const struct Disk* disk = device->DeviceExtension;
    FILE_OBJECT* file = IoGetCurrentIrpStackLocation(request)->FileObject;
    if (device == control || !disk->volume)
        return complete(request, STATUS_SUCCESS, 0);
    if (disk->volume->locker) {
        file->FsContext = disk->volume;
        return complete(request, STATUS_ACCESS_DENIED, 0);
    }
    ++disk->volume->opens;
    set_context(file, disk->volume->mount, 0);
    return complete(request, STATUS_SUCCESS, 0);
}

/* Writes are on their way at once, but whoever has dismounted a volume is told that there is none to flush. */
static NTSTATUS WINAPI on_flush(DEVICE_OBJECT* device, IRP* request)
{
    const struct Disk* disk = device->DeviceExtension;
    const int is_dismounted =
        device != control && disk->volume && mount_of(IoGetCurrentIrpStackLocation(request)->FileObject) != disk->volume->mount;
    return complete(request, is_dismounted ? STATUS_VOLUME_DISMOUNTED : STATUS_SUCCESS, 0);
}

static NTSTATUS WINAPI on_close(DEVICE_OBJECT* device, IRP* request)
{
    const struct Disk* disk = device->DeviceExtension;
    const FILE_OBJECT* file = IoGetCurrentIrpStackLocation(request)->FileObject;
    if (device != control && disk->volume && !file->FsContext) {
        --*(mount_of(file) == disk->volume->mount ? &disk->volume->opens : &disk->volume->older_opens);
        if (disk->volume->locker == file)
            disk->volume->locker = NULL;
    }
    return complete(request, STATUS_SUCCESS, 0);
}

static UNICODE_STRING control_name = RTL_CONSTANT_STRING(L"\\Device\\ImageDisks");
static UNICODE_STRING control_link = RTL_CONSTANT_STRING(L"\\??\\ImageDisks");

static void WINAPI on_unload(DRIVER_OBJECT* driver)
{
    UNREFERENCED_PARAMETER(driver);
    for (int i = 0; i < SLOTS; ++i)
        if (volumes[i].device)
            remove_volume(&volumes[i]);
    for (int i = 0; i < SLOTS; ++i)
        if (drives[i].device)
            remove_drive(&drives[i]);
    manager->MajorFunction[IRP_MJ_DEVICE_CONTROL] = manager_control;
    ObDereferenceObject(manager);
    IoDeleteSymbolicLink(&control_link);
    IoDeleteDevice(control);
}

NTSTATUS WINAPI DriverEntry(DRIVER_OBJECT* driver, UNICODE_STRING* registry_path)
{
    UNICODE_STRING manager_name = RTL_CONSTANT_STRING(L"\\Driver\\MountMgr");
    UNREFERENCED_PARAMETER(registry_path);
    self = driver;
    NTSTATUS result = ObReferenceObjectByName(&manager_name, 0, NULL, 0, NULL, KernelMode, NULL, (void**)&manager);
    if (!NT_SUCCESS(result))
        return result;
    result = make_control_device(driver, &control_name, &control_link, on_control, &control);
    if (!NT_SUCCESS(result))
        return result;
    driver->MajorFunction[IRP_MJ_CREATE] = on_open;
    driver->MajorFunction[IRP_MJ_CLOSE] = on_close;
    driver->MajorFunction[IRP_MJ_READ] = on_transfer;
    driver->MajorFunction[IRP_MJ_WRITE] = on_transfer;
    driver->MajorFunction[IRP_MJ_FLUSH_BUFFERS] = on_flush;
    driver->MajorFunction[IRP_MJ_QUERY_VOLUME_INFORMATION] = on_volume_query;
    driver->DriverUnload = on_unload;
    manager_control = manager->MajorFunction[IRP_MJ_DEVICE_CONTROL];
    manager->MajorFunction[IRP_MJ_DEVICE_CONTROL] = on_manager_control;
    return STATUS_SUCCESS;
}
