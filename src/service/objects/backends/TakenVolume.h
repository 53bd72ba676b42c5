// TakenVolume.h
// A volume that is taken from Windows, to become an encrypted one. Unless it does, it gets its drive letters and
// folders back at the end.
#pragma once

#include "storage/volumes/Volume.h"

#include <string>
#include <vector>

class TakenVolume {
public:
    explicit TakenVolume(const std::wstring& device) : m_device(device) {}
    ~TakenVolume();
    TakenVolume(const TakenVolume&) = delete;
    TakenVolume& operator=(const TakenVolume&) = delete;

    // Opens, locks and dismounts it. Busy while somebody uses it.
    ErrorCode take();
    void keep() { m_mount_paths.clear(); }

    Volume volume;

private:
    const std::wstring m_device;
    std::vector<std::wstring> m_mount_paths;
};
