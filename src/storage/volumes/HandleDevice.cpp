#include "storage/volumes/HandleDevice.h"

#include <algorithm>
#include <windows.h>
#include <winioctl.h>

namespace {

constexpr DWORD NoSuchDevice = 433; // as ERROR_NO_SUCH_DEVICE, which the compiler does not know

// Also of a drive that was pulled out in the middle.
ErrorCode result_of_refusal()
{
    switch (GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND:
    case ERROR_BAD_UNIT:
    case ERROR_NOT_READY:
    case ERROR_DEV_NOT_EXIST:
    case NoSuchDevice:
    case ERROR_DEVICE_NOT_CONNECTED:
    case ERROR_DEVICE_REMOVED: return Error::NoDevice;
    case ERROR_WRITE_PROTECT:
    case ERROR_IO_DEVICE: return Error::WriteProtected;
    case ERROR_WRITE_FAULT: return Error::InputOutput;
    default: return Error::Failure;
    }
}

}

void HandleDevice::allow_for_large_sectors()
{
    DISK_GEOMETRY geometry{};
    DWORD answered = 0;
    const bool is_known = DeviceIoControl(m_handle.get(), IOCTL_DISK_GET_DRIVE_GEOMETRY, nullptr, 0, &geometry, sizeof geometry,
                                          &answered, nullptr);
    m_large_sector = is_known && geometry.BytesPerSector > sector_size() ? geometry.BytesPerSector : 0;
}

bool HandleDevice::is_whole(uint32_t size)
{
    uint64_t position = 0;
    return m_large_sector == 0
        || (size % m_large_sector == 0 && tell(position) == Error::Success && position % m_large_sector == 0);
}

ErrorCode HandleDevice::read_around(uint32_t size, Surroundings& around)
{
    ErrorCode result = tell(around.position);
    if (result != Error::Success)
        return result;
    around.start = around.position / m_large_sector * m_large_sector;
    const uint64_t end = (around.position + size + m_large_sector - 1) / m_large_sector * m_large_sector;
    around.sectors.resize(end - around.start);
    result = seek(around.start);
    return result == Error::Success ? read_sectors(around.sectors.data(), uint32_t(around.sectors.size())) : result;
}

ErrorCode HandleDevice::read(void* buffer, uint32_t size)
{
    if (is_whole(size))
        return read_sectors(buffer, size);
    Surroundings around;
    const ErrorCode result = read_around(size, around);
    if (result != Error::Success)
        return result;
    std::copy_n(around.sectors.data() + (around.position - around.start), size, static_cast<uint8_t*>(buffer));
    return seek(around.position + size);
}

ErrorCode HandleDevice::write(const void* data, uint32_t size)
{
    if (is_whole(size))
        return write_sectors(data, size);
    Surroundings around;
    ErrorCode result = read_around(size, around);
    if (result == Error::Success)
        result = seek(around.start);
    if (result != Error::Success)
        return result;
    std::copy_n(static_cast<const uint8_t*>(data), size, around.sectors.data() + (around.position - around.start));
    result = write_sectors(around.sectors.data(), uint32_t(around.sectors.size()));
    return result == Error::Success ? seek(around.position + size) : result;
}

ErrorCode HandleDevice::read_sectors(void* buffer, uint32_t size)
{
    DWORD count = 0;
    if (!ReadFile(m_handle.get(), buffer, size, &count, nullptr))
        return Error::InputOutput;
    return count < size ? Error::MalformedData : Error::Success;
}

ErrorCode HandleDevice::write_sectors(const void* data, uint32_t size)
{
    DWORD count = 0;
    if (WriteFile(m_handle.get(), data, size, &count, nullptr))
        return count < size ? Error::InputOutput : Error::Success;
    return result_of_refusal();
}

ErrorCode HandleDevice::seek(uint64_t offset, uint64_t* previous)
{
    if (previous && tell(*previous) != Error::Success)
        return Error::Failure;
    LARGE_INTEGER target;
    target.QuadPart = offset;
    return SetFilePointerEx(m_handle.get(), target, nullptr, FILE_BEGIN) ? Error::Success : result_of_refusal();
}

ErrorCode HandleDevice::length(uint64_t& bytes)
{
    bytes = m_length;
    return Error::Success;
}

ErrorCode HandleDevice::flush()
{
    if (FlushFileBuffers(m_handle.get()))
        return Error::Success;
    // Whatever else refuses the call has nothing to flush: ERROR_NOT_READY, for one, means a dismounted volume.
    switch (GetLastError()) {
    case ERROR_CRC:
    case ERROR_WRITE_FAULT:
    case ERROR_IO_DEVICE: return Error::InputOutput;
    case NoSuchDevice:
    case ERROR_DEVICE_NOT_CONNECTED:
    case ERROR_DEVICE_REMOVED: return Error::NoDevice;
    default: return Error::Success;
    }
}

ErrorCode HandleDevice::tell(uint64_t& position)
{
    LARGE_INTEGER current;
    if (!SetFilePointerEx(m_handle.get(), {}, &current, FILE_CURRENT))
        return Error::Failure;
    position = current.QuadPart;
    return Error::Success;
}
