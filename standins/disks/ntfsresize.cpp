// Plays the outside program that makes an NTFS volume smaller, with Debian's own one on the volume's image:
//   ntfsresize.exe -d<volume> -s<bytes to give up>
// The exit code is the real program's.
#include "standins/disks/ImageDisksControl.h"
#include "standins/host/HostProgram.h"

#include <cstring>
#include <iostream>
#include <sstream>
#include <windows.h>

namespace {

enum { Failed = 1, WrongUse = 2 };

bool read_volume(const char* path, ImageVolumeState& state, uint8_t (&boot)[512])
{
    const HANDLE volume = CreateFileA(path, GENERIC_READ, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr, OPEN_EXISTING, 0, nullptr);
    DWORD size = 0;
    const bool done = ReadFile(volume, boot, sizeof boot, &size, nullptr)
                      && DeviceIoControl(volume, IMAGE_DISK_STATE, nullptr, 0, &state, sizeof state, &size, nullptr);
    CloseHandle(volume);
    return done && state.volume.extent_count == 1;
}

}

int main(int count, char** arguments)
{
    if (count != 3 || std::strncmp(arguments[1], "-d", 2) != 0 || std::strncmp(arguments[2], "-s", 2) != 0)
        return WrongUse;
    ImageVolumeState state{};
    uint8_t boot[512];
    if (!read_volume(arguments[1] + 2, state, boot))
        return Failed;

    uint16_t sector_size;
    uint64_t sectors; // without the last one, a copy of the first
    std::memcpy(&sector_size, boot + 11, sizeof sector_size);
    std::memcpy(&sectors, boot + 40, sizeof sectors);
    const uint64_t new_size = (sectors + 1) * sector_size - std::stoull(arguments[2] + 2);
    const ImageExtent& part = state.volume.extents[0];
    std::ostringstream line;
    line << "set -e; image='" << host_path(state.image + 4) << "'\n" // without \??\ .
         << "dd if=\"$image\" of=part bs=1M iflag=skip_bytes,count_bytes skip=" << part.offset << " count=" << part.length << "\n"
         << "/usr/sbin/ntfsresize -ff -s " << new_size << " part\n"
         << "dd if=part of=\"$image\" bs=1M oflag=seek_bytes conv=notrunc seek=" << part.offset;
    std::string output;
    const int code = run_on_host(line.str(), &output);
    std::cout << output;
    return code;
}
