#include "storage/volumes/PhysicalDrive.h"

#include <cstddef>
#include <vector>
#include <windows.h>
#include <winioctl.h>

namespace {

// Descriptions of the partitions and the detection data may follow the size.
bool read_drive_length(HANDLE drive, uint64_t& length)
{
    std::vector<uint8_t> answer(sizeof(DISK_GEOMETRY_EX));
    DWORD size = 0;
    if (!DeviceIoControl(drive, IOCTL_DISK_GET_DRIVE_GEOMETRY_EX, nullptr, 0, answer.data(), answer.size(), &size, nullptr)) {
        if (GetLastError() != ERROR_MORE_DATA || size <= answer.size())
            return false;
        answer.assign(size, 0);
        if (!DeviceIoControl(drive, IOCTL_DISK_GET_DRIVE_GEOMETRY_EX, nullptr, 0, answer.data(), answer.size(), &size, nullptr))
            return false;
    }
    length = reinterpret_cast<const DISK_GEOMETRY_EX*>(answer.data())->DiskSize.QuadPart;
    return true;
}

}

ErrorCode PhysicalDrive::open(const std::wstring& path)
{
    close();
    m_handle = ScopedHandle(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, FILE_SHARE_READ | FILE_SHARE_WRITE, nullptr,
                                        OPEN_EXISTING, 0, nullptr));
    if (!m_handle) {
        switch (GetLastError()) {
        case ERROR_PATH_NOT_FOUND: return Error::NoDevice;
        case ERROR_ACCESS_DENIED:
        case ERROR_SHARING_VIOLATION: return Error::Busy;
        default: return Error::Failure;
        }
    }
    if (read_drive_length(m_handle.get(), m_length))
        return Error::Success;
    close();
    return Error::Failure;
}

ErrorCode PhysicalDrive::close()
{
    m_handle.close();
    return Error::Success;
}
