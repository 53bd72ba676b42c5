// DriverService.h
// Installs and removes the service of a kernel driver.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// Registers the driver for every start of Windows and starts it now. When it doesn't start, nothing stays installed.
ErrorCode install_driver_service(const std::string& driver_path, const std::string& service_name);
ErrorCode remove_driver_service(const std::string& service_name);
