#include "service/objects/backends/TakenVolume.h"

#include "storage/volumes/MountPoints.h"

TakenVolume::~TakenVolume()
{
    volume.close();
    for (const std::wstring& path : m_mount_paths)
        set_mount_point(path, m_device);
}

ErrorCode TakenVolume::take()
{
    ErrorCode result = volume.open_device(m_device);
    if (result == Error::Success)
        result = volume.lock();
    if (result == Error::Success)
        result = list_mount_paths(m_device, m_mount_paths);
    return result == Error::Success ? volume.unmount() : result;
}
