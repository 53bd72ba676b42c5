// ZeltControl.h
// What only the stand-in of the filter driver understands, beside the driver's own control codes.
#pragma once

#include <stdint.h>

// Input: ZeltStart. As if Windows had just started from the drive.
inline constexpr uint32_t ZeltStartCode = 0x22E000 | 0x8F0 << 2;
// Input: ZeltAnswer.
inline constexpr uint32_t ZeltAnswerCode = 0x22E000 | 0x8F1 << 2;

struct ZeltStart {
    wchar_t drive[300];  // \??\C:\drive.img
    wchar_t memory[300]; // a picture of the first 640 KB, where the boot code has left the key
    uint64_t step;       // how many bytes are converted each time when the driver is asked for its position
};

// The next `times` requests with `code` end with `status` and nothing else happens.
struct ZeltAnswer {
    uint32_t code;
    uint32_t status;
    uint32_t times;
};
