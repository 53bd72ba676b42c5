// ConversionWatch.h
// Keeps the computer awake while the disk-encryption driver converts an open disk, until that is done.
#pragma once

#include <cstdint>
#include <thread>

class ConversionWatch {
public:
    // The driver's number of the disk's volume.
    explicit ConversionWatch(uint16_t volume);

private:
    std::jthread m_thread;
};
