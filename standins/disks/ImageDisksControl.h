/* ImageDisksControl.h
   What only the driver of image files understands, beside the requests of every disk. Shared by the driver
   and the fill, in C, and by those who show images. */
#pragma once

#include <stdint.h>
#include <stddef.h>

#define IMAGE_DISKS_CODE(function) (0x222000u | ((function) << 2))

/* --- At \\.\ImageDisks */

/* Input: ImageDrive, ImageVolume. Numbers in use are refused. */
#define IMAGE_DISKS_ADD_DRIVE IMAGE_DISKS_CODE(0x800)
#define IMAGE_DISKS_ADD_VOLUME IMAGE_DISKS_CODE(0x801)
/* Input: the 32-bit number. What is open ends as if it were pulled out. */
#define IMAGE_DISKS_REMOVE_DRIVE IMAGE_DISKS_CODE(0x802)
#define IMAGE_DISKS_REMOVE_VOLUME IMAGE_DISKS_CODE(0x803)
/* Input: ImageMount. A letter in use is refused. */
#define IMAGE_DISKS_MOUNT IMAGE_DISKS_CODE(0x804)
#define IMAGE_DISKS_UNMOUNT IMAGE_DISKS_CODE(0x805)

/* The paths of a drive's and a volume's device interface, behind \\?\ . */
#define IMAGE_DRIVE_INTERFACE L"ROOT#IMAGEDRIVE#%u#{53f56307-b6bf-11d0-94f2-00a0c91efb8b}"
#define IMAGE_VOLUME_INTERFACE L"ROOT#IMAGEVOLUME#%u#{53f5630d-b6bf-11d0-94f2-00a0c91efb8b}"

/* --- At a volume or a drive */

/* Input and output: the handle's 64-bit position; a negative one only asks. */
#define IMAGE_DISK_POSITION IMAGE_DISKS_CODE(0x810)
#define IMAGE_DISK_LOCK IMAGE_DISKS_CODE(0x811)
#define IMAGE_DISK_UNLOCK IMAGE_DISKS_CODE(0x812)
/* Fails as the open itself should have failed. */
#define IMAGE_DISK_WAS_OPENED IMAGE_DISKS_CODE(0x813)
/* Output: ImageVolumeState. Input: ImageVolumeBehaviour. Input: a text of at most 32 characters with its end. */
#define IMAGE_DISK_STATE IMAGE_DISKS_CODE(0x814)
#define IMAGE_DISK_BEHAVIOUR IMAGE_DISKS_CODE(0x815)
#define IMAGE_DISK_LABEL IMAGE_DISKS_CODE(0x816)
/* From the stand-in that encrypts nothing: the volume's first sector counts as enciphered from now on, as long as it
   stays as it is. As on Windows, the file system there is remembered until the volume is dismounted. */
#define IMAGE_DISK_ENCIPHERED IMAGE_DISKS_CODE(0x817)

enum { IMAGE_PATH_SIZE = 300, IMAGE_EXTENTS = 4, IMAGE_LABEL_SIZE = 33, GUID_TEXT_SIZE = 39 };

struct ImageDrive {
    uint32_t number; /* the n of \\.\PhysicalDrive<n> */
    uint32_t removable;
    wchar_t path[IMAGE_PATH_SIZE]; /* \??\C:\disk.img */
};

struct ImageExtent {
    uint32_t drive;
    uint32_t reserved;
    uint64_t offset; /* bytes on the drive */
    uint64_t length;
};

struct ImageVolume {
    uint32_t number; /* the n of \Device\HarddiskVolume<n>; the system's own end before 32 */
    wchar_t guid[GUID_TEXT_SIZE]; /* with braces */
    char folder[IMAGE_PATH_SIZE]; /* host path: the files that its letter shows */
    uint32_t extent_count;
    struct ImageExtent extents[IMAGE_EXTENTS];
};

struct ImageMount {
    wchar_t guid[GUID_TEXT_SIZE];
    wchar_t letter; /* upper case */
};

/* REFUSE_SMALL_SECTORS: its sectors have 4096 bytes, and nothing less is taken or given. */
enum ImageRefusals { REFUSE_LOCK = 1, REFUSE_DISMOUNT = 2, REFUSE_WRITES = 4, REFUSE_UNMOUNT = 8, REFUSE_SMALL_SECTORS = 16 };

struct ImageVolumeBehaviour {
    uint32_t refusals;
    /* 0: every write succeeds. n: the n-th one arrives in part, and from then on none, as if the power had failed. */
    uint32_t last_write;
    uint64_t used_space; /* what its file system is said to need */
};

struct ImageVolumeState {
    struct ImageVolumeBehaviour behaviour;
    struct ImageVolume volume;
    wchar_t image[IMAGE_PATH_SIZE]; /* of the first extent */
};
