#include "storage/driver/FilterDriverControl.h"

#include "storage/driver/ControlDevice.h"

#include <windows.h>

namespace {

constexpr uint32_t StartConversion = 0x22E404;
constexpr uint32_t FinishConversion = 0x22E40B;
constexpr uint32_t QueryConversion = 0x22E410;

struct ConversionAnswer {
    uint64_t total;
    uint64_t position;
};

constexpr DriverError DriverErrors[] = {
    {ERROR_ACCESS_DENIED, Error::AccessDenied},
    {ERROR_BUSY, Error::Busy},
    {ERROR_PATH_NOT_FOUND, Error::NoDevice},
};

}

ErrorCode FilterDriverControl::ioctl(uint32_t code, const void* input, uint32_t input_size, void* output, uint64_t* output_size)
{
    return control_driver(DriverName, DriverErrors, code, input, input_size, output, output_size);
}

ErrorCode FilterDriverControl::start_conversion(Direction direction)
{
    return ioctl(StartConversion, &direction, sizeof direction, nullptr, nullptr);
}

ErrorCode FilterDriverControl::finish_conversion()
{
    return ioctl(FinishConversion, nullptr, 0, nullptr, nullptr);
}

ErrorCode FilterDriverControl::query_conversion(uint64_t& total, uint64_t& position)
{
    ConversionAnswer answer{};
    uint64_t size = sizeof answer;
    const ErrorCode result = ioctl(QueryConversion, nullptr, 0, &answer, &size);
    if (result != Error::Success)
        return result;
    total = answer.total;
    position = answer.position;
    return Error::Success;
}
