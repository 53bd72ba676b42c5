#include "common/files/FileIdentity.h"

#include <windows.h>

bool identify_file(ScopedHandle::Handle file, FileIdentity& identity)
{
    BY_HANDLE_FILE_INFORMATION information{};
    if (!GetFileInformationByHandle(file, &information))
        return false;
    identity = {information.dwVolumeSerialNumber, uint64_t(information.nFileIndexHigh) << 32 | information.nFileIndexLow};
    return true;
}
