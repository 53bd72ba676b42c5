// PiDigits.h
// The binary digits of pi behind the point: what Blowfish's tables hold before a key changes them.
// make-pi-digits computes them for the build.
#pragma once

#include <stdint.h>

extern const uint32_t pi_digits[18 + 4 * 256];
