#include "common/files/OpenFile.h"

bool identify_file(ScopedHandle::Handle file, FileIdentity& identity)
{
    BY_HANDLE_FILE_INFORMATION information{};
    if (!GetFileInformationByHandle(file, &information))
        return false;
    identity = {information.dwVolumeSerialNumber, uint64_t(information.nFileIndexHigh) << 32 | information.nFileIndexLow};
    return true;
}

bool delete_open_file(ScopedHandle::Handle file)
{
    FILE_DISPOSITION_INFO deletion{TRUE};
    return SetFileInformationByHandle(file, FileDispositionInfo, &deletion, sizeof deletion);
}
