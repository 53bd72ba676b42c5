// FilterDriverControl.h
// The road to the filter driver, which enciphers and deciphers the system partition in place while Windows runs.
// Every call opens the driver's control device, sends one request and closes it again, from any thread.
#pragma once

#include "common/results/ErrorCode.h"

#include <cstdint>

namespace FilterDriverControl {

// The driver's service and its control device are named after it, and so is its place in a volume's filter list.
inline constexpr wchar_t DriverName[] = L"ZELT_Driver";
inline constexpr char FilterName[] = "ZELT_Driver";

enum class Direction : uint32_t { Encrypt = 1, Decrypt = 2 };

// DriverNotFound when the driver is not loaded. `output_size` is the room on entry and the number of bytes answered on
// success; null without output.
ErrorCode ioctl(uint32_t code, const void* input, uint32_t input_size, void* output, uint64_t* output_size);

ErrorCode start_conversion(Direction direction); // or goes on with it
ErrorCode finish_conversion(); // or stops it until the next start
// Bytes. When deciphering, the position comes back to 0.
ErrorCode query_conversion(uint64_t& total, uint64_t& position);

}
