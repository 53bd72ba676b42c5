#include "storage/volumes/HandleDevice.h"

#include <windows.h>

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
    switch (GetLastError()) {
    case ERROR_FILE_NOT_FOUND:
    case ERROR_PATH_NOT_FOUND: return Error::NoDevice;
    case ERROR_WRITE_PROTECT:
    case ERROR_IO_DEVICE: return Error::WriteProtected;
    case ERROR_WRITE_FAULT: return Error::InputOutput;
    default: return Error::Failure;
    }
}

ErrorCode HandleDevice::seek(uint64_t offset, uint64_t* previous)
{
    if (previous && tell(*previous) != Error::Success)
        return Error::Failure;
    LARGE_INTEGER target;
    target.QuadPart = offset;
    return SetFilePointerEx(m_handle.get(), target, nullptr, FILE_BEGIN) ? Error::Success : Error::Failure;
}

ErrorCode HandleDevice::length(uint64_t& bytes)
{
    bytes = m_length;
    return Error::Success;
}

void HandleDevice::flush()
{
    FlushFileBuffers(m_handle.get());
}

ErrorCode HandleDevice::tell(uint64_t& position)
{
    LARGE_INTEGER current;
    if (!SetFilePointerEx(m_handle.get(), {}, &current, FILE_CURRENT))
        return Error::Failure;
    position = current.QuadPart;
    return Error::Success;
}
