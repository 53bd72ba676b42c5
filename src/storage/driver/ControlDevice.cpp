#include "storage/driver/ControlDevice.h"

#include "common/threads/ScopedHandle.h"
#include "common/users/UserToken.h"

#include <windows.h>

namespace {

ErrorCode result_of(uint32_t system_error, std::span<const DriverError> errors)
{
    for (const DriverError& error : errors)
        if (error.system_error == system_error)
            return error.result;
    return Error::Failure;
}

}

ErrorCode control_driver(const std::wstring& name, std::span<const DriverError> errors, uint32_t code, const void* input,
                         uint32_t input_size, void* output, uint64_t* output_size)
{
    const std::wstring path = L"\\\\.\\" + name + L"-ctl";
    // As the service: whoever can open it may close everybody's drives. The request itself is made as the thread's user.
    SavedThreadToken user;
    user.save();
    const ScopedHandle device(CreateFileW(path.c_str(), GENERIC_READ | GENERIC_WRITE, 0, nullptr, OPEN_EXISTING,
                                          FILE_ATTRIBUTE_NORMAL, nullptr));
    if (!device)
        return GetLastError() == ERROR_FILE_NOT_FOUND ? Error::DriverNotFound : Error::Failure;
    if (user.restore() != Error::Success)
        return Error::Failure;
    const DWORD room = output_size ? static_cast<DWORD>(*output_size) : 0;
    DWORD answered = 0;
    if (!DeviceIoControl(device.get(), code, const_cast<void*>(input), input_size, output, room, &answered, nullptr))
        return result_of(GetLastError(), errors);
    if (output_size)
        *output_size = answered;
    return Error::Success;
}
