// ImageDisks.h
// Shows image files as physical drives and as volumes with drive letters, for tests and the demonstration.
// The programs of this system find real sectors, locks, extents and file systems there. Beside the program lie
// "imagedisks.sys" and "netapi32.dll", which brings what the system here lacks into every program that loads it.
#pragma once

#include "standins/disks/ImageDisksControl.h"

#include <cstdint>
#include <string>
#include <vector>

struct ImageVolumeName {
    uint32_t number = 0;
    std::wstring device;    // \Device\HarddiskVolume40
    std::wstring guid_path; // \\?\Volume{...}\ .
    std::wstring files;     // the folder that its letter shows, on whatever letter
};

// A failure raises std::runtime_error. All that was shown goes away with the object.
class ImageDisks {
public:
    ImageDisks();
    ~ImageDisks();
    ImageDisks(const ImageDisks&) = delete;
    ImageDisks& operator=(const ImageDisks&) = delete;

    // The image's size is the drive's. Answers the number in \\.\PhysicalDrive<number>.
    uint32_t add_drive(const std::wstring& image, bool removable = false);

    // A volume of parts of drives, behind one another. Letter 0: none. An empty GUID: a new one.
    ImageVolumeName add_volume(const std::vector<ImageExtent>& extents, char letter = 0, const std::wstring& guid = L"");

    // The whole image as a drive with one volume.
    ImageVolumeName show(const std::wstring& image, char letter = 0, bool removable = false);

    // As if it were pulled out.
    void remove(const ImageVolumeName& volume);

    // From now on: what it refuses, a sum of ImageRefusals, how much of it is in use, and which write is cut short
    // and refuses all later ones.
    void behave(const ImageVolumeName& volume, uint32_t refusals, uint64_t used_space = 0, uint32_t last_write = 0);

private:
    std::vector<uint32_t> m_drives;
    std::vector<ImageVolumeName> m_volumes;
};
