#include "storage/volumes/HandleDevice.h"

#include <windows.h>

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

ErrorCode HandleDevice::read(void* buffer, uint32_t size)
{
    DWORD count = 0;
    if (!ReadFile(m_handle.get(), buffer, size, &count, nullptr))
        return Error::InputOutput;
    return count < size ? Error::MalformedData : Error::Success;
}

ErrorCode HandleDevice::write(const void* data, uint32_t size)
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
