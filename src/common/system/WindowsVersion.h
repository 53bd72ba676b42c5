// WindowsVersion.h
// The version that Windows reports to programs without a list of supported systems: 6.2 for all newer ones.
#pragma once

#include "common/results/ErrorCode.h"

// 0 for 5.1, 1 for 5.2, 2 for 6.0 and so on up to 6 for 6.4; 7 for any other. The pre-boot loader reads it.
uint16_t os_version_class();

ErrorCode check_windows_8(); // Success when version 6.2 is reported
