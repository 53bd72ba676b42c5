// PhysicalDrive.h
// The sectors of a whole drive.
#pragma once

#include "storage/volumes/HandleDevice.h"

#include <string>

class PhysicalDrive final : public HandleDevice {
public:
    // \\.\PhysicalDrive0
    ErrorCode open(const std::wstring& path);
    ErrorCode close();
};
