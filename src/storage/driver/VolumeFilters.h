// VolumeFilters.h
// The list of drivers that sit above a volume's own device. A volume is named by the name of its device object, such as
// \Device\HarddiskVolume3. Names are in ANSI, as the system keeps the list.
#pragma once

#include "common/results/ErrorCode.h"

#include <string>

// Puts the filter in front of the others and restarts the device, so that the filter sits on it from now on, or, when
// the volume is in use, from the next start of Windows. A failure leaves the other filters as they were.
ErrorCode add_volume_upper_filter(const std::string& filter, const std::string& device);

// Takes the filter from whatever volume has it: Windows may number them anew at every start, and does not start from one
// whose filter was uninstalled. It leaves the device at its next start. Success too when no volume has it.
ErrorCode remove_volume_upper_filter(const std::string& filter);

// Whether any volume has the filter. Also true when that cannot be told, since Windows may need it to start.
bool may_be_volume_upper_filter(const std::string& filter);

// A list of texts, each closed by a zero byte, and a last zero byte behind them all.
// How much of `size` bytes the list takes; 0 when it has no end there.
size_t multisz_length(const char* list, size_t size);
size_t multisz_remove(const std::string& name, std::string& list); // in any letter case; how many there were
void multisz_prepend(const std::string& name, std::string& list);
