/* HostDrive.h
   Wine's mount manager shows a folder of the host as a drive: the record that defines one and asks for it. */
#pragma once

#include <stdint.h>

#ifndef IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE
#define IOCTL_MOUNTMGR_DEFINE_UNIX_DRIVE CTL_CODE('m', 32, METHOD_BUFFERED, FILE_READ_ACCESS | FILE_WRITE_ACCESS)
#define IOCTL_MOUNTMGR_QUERY_UNIX_DRIVE CTL_CODE('m', 33, METHOD_BUFFERED, FILE_READ_ACCESS)
#endif

enum { NO_DRIVE = 1, REMOVABLE_DRIVE = 2, FIXED_DRIVE = 3 }; /* `type` */

struct HostDrive {
    uint32_t size;
    uint32_t type;
    uint32_t fs_type;
    uint32_t serial;
    uint64_t device;
    uint16_t letter; /* lower case */
    uint16_t folder_offset; /* of texts from the start of the record; 0 for none */
    uint16_t device_offset;
    uint16_t label_offset;
    char text[1024];
};

static inline const char* folder_of(const struct HostDrive* drive)
{
    return drive->folder_offset ? (const char*)drive + drive->folder_offset : "";
}
