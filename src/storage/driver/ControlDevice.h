// ControlDevice.h
// One request to a driver, at its control device \\.\NAME-ctl.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>
#include <span>
#include <string>

// What a driver's refusal means to the service. It arrives as a last-error value.
struct DriverError {
    uint32_t system_error;
    ErrorCode result;
};

// DriverNotFound when the device does not exist, Failure for an error that is not in the list. `output_size` is the room
// on entry and the number of bytes answered on success; null without output.
ErrorCode control_driver(const std::wstring& name, std::span<const DriverError> errors, uint32_t code, const void* input,
                         uint32_t input_size, void* output, uint64_t* output_size);
