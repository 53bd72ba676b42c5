// FilterDriverStandIn.h
// The filter driver's stand-in, for tests: puts it into the current Windows and starts it. "zelt.sys" lies beside the
// program.
#pragma once

#include "standins/zelt/ZeltControl.h"

#include <string>

class FilterDriverStandIn {
public:
    // As its installer leaves it: not running yet. Failures raise std::runtime_error.
    FilterDriverStandIn();
    ~FilterDriverStandIn(); // unloads it
    FilterDriverStandIn(const FilterDriverStandIn&) = delete;
    FilterDriverStandIn& operator=(const FilterDriverStandIn&) = delete;

    void load(); // nothing to convert yet

    // As after a start of Windows from the drive: `memory` is a picture of the first 640 KB of the computer, in which the
    // boot code has left the key. From then on it converts `step` bytes each time when it is asked for its position.
    void start(const std::wstring& drive, const std::wstring& memory, uint64_t step);

    // The next `times` requests with the control code end with the status and nothing else happens.
    void answer(uint32_t request, uint32_t status, uint32_t times = 1);

private:
    std::string m_path;
    bool m_loaded = false;
};
