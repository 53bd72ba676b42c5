// DeviceIdentification.h
// From the system's number of a disk to the device behind it.
#pragma once

#include "common/results/ErrorCode.h"
#include "service/devices/Device.h"

class PresentDisks;

// NotFound when no disk that is present has the number, Failure for one that is no removable USB disk.
ErrorCode identify_device(const PresentDisks& disks, uint32_t number, Device& device);
